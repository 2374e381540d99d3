#include "BehaviourTree/CompositeNodes.h"
#include "Screens/Tutorial/TutorialBehaviorTreeAgent.h"
#include "Types/Describe.h"

namespace Kvd::Tutorial::BehaviourTree {

namespace {

// A sequence whose first child is its gate. When that fails, the sequence does; a later child that fails is tried again
// in the next tick.
class GatedSequence : public CompositeNode {
public:
    bool dynamic = false; // each tick starts at the first child

protected:
    // Returns Success when every child has been passed.
    NodeStatus RunChildren() {
        for (int32_t i = dynamic ? 0 : std::max(lastRunningNodeIndex, 0); i < children.Count(); i++) {
            const NodeStatus status = children[i]->Execute();
            if (status != NodeStatus::Failure && status != NodeStatus::Running) continue;
            ResetChildrenAfter(i);
            return status == NodeStatus::Failure && i == 0 ? NodeStatus::Failure : NodeStatus::Running;
        }
        lastRunningNodeIndex = -1;
        return NodeStatus::Success;
    }

    void ResetChildrenAfter(int32_t index) {
        for (int32_t i = index + 1; i <= lastRunningNodeIndex; i++) children[i]->Reset();
        lastRunningNodeIndex = index;
    }

    void OnReset() override { lastRunningNodeIndex = -1; }

private:
    int32_t lastRunningNodeIndex = -1;
};
DESCRIBE(GatedSequence, BASE(CompositeNode) FIELDS(dynamic))

// Runs one step of the meta tutorial while that is due, and records it as finished when all children have succeeded. It
// never succeeds, so a selector goes on to the next step.
class TutorialSequencer final : public GatedSequence {
public:
    EntityRefId tutorialName; // of a TutorialMetaStepRef

private:
    void OnGraphStarted() override {
        _stepRef = nullptr;
        try {
            _tutorialAgent = FindAgent();
            if (tutorialName.IsEmpty()) throw InvalidDataException("tutorialName is empty");
            _stepRef = _tutorialAgent->services().GetEntityRef<TutorialMetaStepRef>(tutorialName);
        } catch (const std::exception& error) {
            ReportError(error.what());
        }
    }

    Handle<TutorialBehaviorTreeAgent> FindAgent() const {
        const Any* variable = owner().blackboard.TryFindVariable(TutorialBehaviorTreeAgent::VariableName);
        if (!variable) throw InvalidDataException("bbTutorialAgent is empty");
        const auto* agent = variable->As<Handle<TutorialBehaviorTreeAgent>>();
        if (!agent || !*agent) throw InvalidDataException("bbTutorialAgent value is empty");
        return *agent;
    }

    NodeStatus OnExecute() override {
        if (!_stepRef) return NodeStatus::Error;
        TutorialModel& tutorial = *_tutorialAgent->services().tutorialModel;
        if (tutorial.rules.HasFinishedTutorialStep(_stepRef) || !tutorial.rules.IsTutorialConditionMet(_stepRef)) {
            ResetChildrenAfter(-1);
            return NodeStatus::Failure;
        }
        const NodeStatus status = RunChildren();
        if (status != NodeStatus::Success) return status;
        // The last child may have finished the step itself.
        if (!tutorial.rules.HasFinishedTutorialStep(_stepRef)) tutorial.FinishMetaStep(_stepRef);
        return NodeStatus::Failure;
    }

    Handle<TutorialBehaviorTreeAgent> _tutorialAgent;
    Ref<TutorialMetaStepRef> _stepRef; // none after an error at the start
};
DESCRIBE(TutorialSequencer, BASE(GatedSequence) FIELDS(tutorialName))

// Keeps its action running for as long as it runs itself, whatever the action's result. Not used by the game.
class UsingSequencer final : public GatedSequence {
public:
    std::unique_ptr<ActionTask> action;

private:
    void OnAttach() override {
        if (action) action->Attach(owner());
    }

    NodeStatus OnExecute() override {
        const NodeStatus status = RunChildren();
        if (action && status == NodeStatus::Running)
            action->Execute();
        else if (action)
            action->Reset();
        return status;
    }

    void OnReset() override {
        GatedSequence::OnReset();
        if (action) action->Reset();
    }
};
DESCRIBE(UsingSequencer, BASE(GatedSequence) FIELDS(action))

} // namespace

} // namespace Kvd::Tutorial::BehaviourTree
