#include "BehaviourTree/BehaviourNode.h"

#include "BehaviourTree/BehaviourTreeLog.h"
#include "BehaviourTree/BehaviourTreeOwner.h"
#include "Scene/Instantiate.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(BehaviourNode, FIELDS(bind))
DESCRIBE(ConditionTask, BASE(BehaviourNode) FIELDS(invert))
DESCRIBE(ActionTask, BASE(BehaviourNode))

void BehaviourNode::Attach(BehaviourTreeOwner& owner) {
    _owner = &owner;
    for (const auto& [name, variable] : bind) {
        const Member* member = FindType(typeid(*this))->FindMember(name.View());
        void* field = member ? member->Find(dynamic_cast<void*>(this)) : nullptr;
        if (!field) throw InvalidDataException("The node has no field " + name + " to bind.");
        const Type& type = member->type();
        if (!owner.blackboard.TryFindVariable(variable)) owner.blackboard.variables.Add(variable, Any(type, field));
        if (!owner.blackboard.TryFindVariable(variable, &type))
            throw InvalidDataException("The variable " + variable + " has another type than the field " + name + ".");
        _bindings.push_back({variable, &type, field, Any(type, field)});
    }
    for (const auto& child : Children()) {
        if (!child) throw InvalidDataException("A node is missing.");
        child->Attach(owner);
    }
    OnAttach();
}

void BehaviourNode::StartGraph() {
    OnGraphStarted();
    for (const auto& child : Children()) child->StartGraph();
}

void BehaviourNode::ReportError(const String& message) const {
    BehaviourTreeLog::Report({BehaviourTreeLog::MessageType::Error, FindType(typeid(*this))->name,
        "The behaviour tree " + _owner->tree + " has failed: " + message});
}

void BehaviourNode::SyncParameters() {
    for (Binding& binding : _bindings) {
        Any* variable = _owner->blackboard.TryFindVariable(binding.variable, binding.type);
        if (!variable) continue;
        if (binding.lastSeen.Change(*binding.type, binding.field))
            *variable = binding.lastSeen;
        else if (binding.lastSeen.Change(*binding.type, variable->Data()))
            CopyValue(*binding.type, variable->Data(), binding.field);
    }
}

NodeStatus BehaviourNode::Execute() {
    SyncParameters();
    _status = NodeStatus::Running; // so that a reset after an exception reaches it
    _status = OnExecute();
    SyncParameters();
    return _status;
}

void BehaviourNode::Reset() {
    if (std::exchange(_status, NodeStatus::Resting) == NodeStatus::Resting) return;
    OnReset();
    for (const auto& child : Children()) child->Reset();
}

String BehaviourNode::DescribeRunning() const {
    if (_status != NodeStatus::Running) return "";
    List<String> below;
    for (const auto& child : Children())
        if (child->_status == NodeStatus::Running) below.Add(child->DescribeRunning());
    const String& name = FindType(typeid(*this))->name;
    return below.IsEmpty() ? name : name + " > " + String::Join(" + ", below);
}

NodeStatus ActionTask::OnExecute() {
    if (_progress == NodeStatus::Resting) {
        _progress = NodeStatus::Running;
        OnStart();
    } else if (_progress == NodeStatus::Running) {
        OnUpdate();
    }
    return _progress == NodeStatus::Running ? _progress : std::exchange(_progress, NodeStatus::Resting);
}

void ActionTask::EndAction(bool success) {
    if (_progress != NodeStatus::Running) return;
    _progress = success ? NodeStatus::Success : NodeStatus::Failure;
    OnStop(false);
    SyncParameters();
}

void ActionTask::OnReset() {
    if (std::exchange(_progress, NodeStatus::Resting) == NodeStatus::Running) OnStop(true);
}

} // namespace Engine
