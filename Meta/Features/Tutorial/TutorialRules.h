#pragma once
#include "Current/Tutorials.h"
#include "Rules/PlayRules.h"

namespace Kvd::Tutorial::Rules {

// Which tutorial steps are finished, and which tutorial scenarios of campaign rooms were completed.
class TutorialRules {
public:
    explicit TutorialRules(PlayRules& rules);

    Ref<TutorialConfigRef> configRef() const;
    bool IsTutorialScenarioCompleted(Ref<BaseScenarioRef> scenario) const;
    bool HasFinishedTutorialStep(Ref<TutorialStepBaseRef> step) const;
    bool IsTutorialConditionMet(Ref<TutorialMetaStepRef> step) const;

    // Finishes a step; throws when it is already finished.
    void FinishGameplayStep(Ref<GameplayTutorialStepRef> step);
    void FinishMetaStep(Ref<TutorialMetaStepRef> step);
    // Ignores scenarios that are no room's tutorial scenario.
    void UpdateCompletedTutorialScenarios(const List<Ref<BaseScenarioRef>>& scenarios);

private:
    PlayRules& _rules;
    TrackedTable<FinishedTutorialStepState> _steps;
    TrackedTable<CompletedTutorialScenarioState> _scenarios;
};

} // namespace Kvd::Tutorial::Rules

using Kvd::Tutorial::Rules::TutorialRules;
