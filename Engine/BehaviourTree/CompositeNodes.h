#pragma once
#include "BehaviourTree/BehaviourNode.h"
#include "Types/List.h"

// The nodes that give a behaviour tree its structure.
namespace Engine {

class CompositeNode : public BehaviourNode {
public:
    List<std::unique_ptr<BehaviourNode>> children;

protected:
    std::span<const std::unique_ptr<BehaviourNode>> Children() const final {
        return {children.begin(), children.end()};
    }
    // Resets the children, so that the next execution starts afresh, and returns the result.
    NodeStatus FinishWith(NodeStatus result);
};
DESCRIBED(CompositeNode)

// Runs its children in order until one fails.
class SequenceNode : public CompositeNode {
public:
    // Runs the earlier children again in each tick; one that now ends the sequence interrupts the running one. A
    // dynamic sequence of conditions and an action is a guard.
    bool dynamic = false;

protected:
    // Runs children for as long as they give this result.
    NodeStatus RunWhile(NodeStatus result);

private:
    NodeStatus OnExecute() override { return RunWhile(NodeStatus::Success); }
    void OnReset() final { _current = 0; }

    int32_t _current = 0;
};
DESCRIBED(SequenceNode)

// Runs its children in order until one succeeds.
class SelectorNode final : public SequenceNode {
    NodeStatus OnExecute() override { return RunWhile(NodeStatus::Failure); }
};
DESCRIBED(SelectorNode)

// Runs all its children in each tick. The first one that ends decides, and interrupts the others.
class ParallelNode final : public CompositeNode {
    NodeStatus OnExecute() override;
};
DESCRIBED(ParallelNode)

// A sequence that never ends: whatever its result, it starts again in the next tick.
class RepeatNode final : public SequenceNode {
    NodeStatus OnExecute() override {
        RunWhile(NodeStatus::Success);
        return NodeStatus::Running;
    }
};
DESCRIBED(RepeatNode)

// A sequence that succeeds even when a child fails.
class OptionalNode final : public SequenceNode {
    NodeStatus OnExecute() override {
        return RunWhile(NodeStatus::Success) == NodeStatus::Running ? NodeStatus::Running : NodeStatus::Success;
    }
};
DESCRIBED(OptionalNode)

// Is met when its bound value is true.
struct CheckFlag final : ConditionTask {
    bool value = false;

    bool OnCheck() override { return value; }
};
DESCRIBED(CheckFlag)

// Sets its bound value.
struct SetFlag final : ActionTask {
    bool value = false;

    void OnStart() override {
        value = true;
        EndAction(true);
    }
};
DESCRIBED(SetFlag)

} // namespace Engine
