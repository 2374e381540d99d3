#pragma once
#include "Types/Any.h"
#include "Types/Map.h"

namespace Engine {

class BehaviourTreeOwner;

enum class NodeStatus { Failure, Success, Running, Resting, Error, Optional };

// A node of a behaviour tree. Each field that its class describes is a parameter: a constant, or bound to a variable of
// the blackboard, which it then reads and writes. A variable that doesn't exist yet starts with the field's value.
//
//     { "@type": "CheckFlag", "bind": { "value": "isNear" } }
class BehaviourNode {
public:
    virtual ~BehaviourNode() = default;

    Map<String, String> bind; // variables by the names of fields

    // Joins it and all below it to the owner. Throws when a binding names no field, or a variable of another type.
    void Attach(BehaviourTreeOwner& owner);
    // Notifies it, and all below it, that the tree starts from its root.
    void StartGraph();
    NodeStatus Execute();
    // Interrupts it, and all below it, if it is running.
    void Reset();
    NodeStatus status() const { return _status; }
    // Returns the classes of the running nodes from here on: "SelectorNode > SequenceNode > Wait".
    String DescribeRunning() const;

protected:
    BehaviourTreeOwner& owner() const { return *_owner; }
    // Writes the bound fields that have changed to the blackboard, and reads the others from it.
    void SyncParameters();

    // Reports an error of this node with the name of its tree, and goes on.
    void ReportError(const String& message) const;

    // May throw an InvalidDataException for a faulty setting.
    virtual void OnAttach() {}
    virtual void OnGraphStarted() {}
    virtual NodeStatus OnExecute() = 0;
    virtual void OnReset() {}
    virtual std::span<const std::unique_ptr<BehaviourNode>> Children() const { return {}; }

private:
    struct Binding {
        String variable;
        const Type* type;
        void* field;
        Any lastSeen;
    };

    BehaviourTreeOwner* _owner = nullptr;
    std::vector<Binding> _bindings;
    NodeStatus _status = NodeStatus::Resting;
};
DESCRIBED(BehaviourNode)

// A leaf that checks a condition at each execution.
class ConditionTask : public BehaviourNode {
public:
    bool invert = false;

protected:
    virtual bool OnCheck() = 0;

private:
    NodeStatus OnExecute() final { return OnCheck() != invert ? NodeStatus::Success : NodeStatus::Failure; }
};
DESCRIBED(ConditionTask)

// A leaf that runs until it ends itself or the tree leaves it.
class ActionTask : public BehaviourNode {
protected:
    virtual void OnStart() {}
    // Called in each tick after the first.
    virtual void OnUpdate() {}
    virtual void OnStop(bool /*interrupted*/) {}
    // May be called at any time, also between ticks. It does nothing when the task is not running.
    void EndAction(bool success);

private:
    NodeStatus OnExecute() final;
    void OnReset() final;

    NodeStatus _progress = NodeStatus::Resting;
};
DESCRIBED(ActionTask)

} // namespace Engine
