#include "BehaviourTree/CompositeNodes.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(CompositeNode, BASE(BehaviourNode) FIELDS(children))
DESCRIBE(SequenceNode, BASE(CompositeNode) FIELDS(dynamic))
DESCRIBE(SelectorNode, BASE(SequenceNode))
DESCRIBE(ParallelNode, BASE(CompositeNode))
DESCRIBE(RepeatNode, BASE(SequenceNode))
DESCRIBE(OptionalNode, BASE(SequenceNode))
DESCRIBE(CheckFlag, BASE(ConditionTask) FIELDS(value))
DESCRIBE(SetFlag, BASE(ActionTask) FIELDS(value))

NodeStatus CompositeNode::FinishWith(NodeStatus result) {
    for (const auto& child : children) child->Reset();
    return result;
}

NodeStatus SequenceNode::RunWhile(NodeStatus result) {
    for (int32_t i = dynamic ? 0 : _current; i < children.Count(); i++) {
        const NodeStatus status = children[i]->Execute();
        if (status == result) continue;
        if (status != NodeStatus::Running) {
            result = status;
            break;
        }
        if (i < _current) children[_current]->Reset();
        _current = i;
        return status;
    }
    _current = 0;
    return FinishWith(result);
}

NodeStatus ParallelNode::OnExecute() {
    for (const auto& child : children)
        if (const NodeStatus status = child->Execute(); status != NodeStatus::Running) return FinishWith(status);
    return NodeStatus::Running;
}

} // namespace Engine
