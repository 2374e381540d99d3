#include "Tutorial/TutorialRules.h"

#include "Records/FeatureConditions.h"
#include "Records/GameConfig.h"
#include "Records/Rooms.h"
#include "Records/Scenarios.h"
#include "Records/Tutorials.h"
#include "Rules/MetaFeature.h"
#include "Text/Format.h"
#include "Tutorial/TutorialModel.h"

namespace Kvd::Tutorial::Rules {

static const MetaFeature<TutorialRules, TutorialModel> tutorialFeature;

TutorialRules::TutorialRules(PlayRules& rules) : _rules(rules), _steps(rules.state), _scenarios(rules.state) {
    rules.conditionRules.Add<TutorialMetaStepFinishedConditionRef>(
        [this](const auto& condition) { return HasFinishedTutorialStep(condition.tutorialMetaStepRef); });
}

Ref<TutorialConfigRef> TutorialRules::configRef() const { return _rules.configRef.tutorialConfigRef; }

bool TutorialRules::IsTutorialScenarioCompleted(Ref<BaseScenarioRef> scenario) const {
    return bool(_scenarios.Find(&CompletedTutorialScenarioState::scenarioRef, scenario));
}

bool TutorialRules::HasFinishedTutorialStep(Ref<TutorialStepBaseRef> step) const {
    return bool(_steps.Find(&FinishedTutorialStepState::stepRef, step));
}

bool TutorialRules::IsTutorialConditionMet(Ref<TutorialMetaStepRef> step) const {
    return _rules.conditionRules.IsMet(step->condition);
}

void TutorialRules::FinishGameplayStep(Ref<GameplayTutorialStepRef> step) {
    if (HasFinishedTutorialStep(step))
        throw InvalidOperationException(Format("Tutorial gameplay step '{0}' is already finished", step->id));
    _rules.inventory.Give(step->rewards);
    _rules.inventory.Give(step->hiddenRewards);
    _steps.GetOrAdd(&FinishedTutorialStepState::stepRef, step);
}

void TutorialRules::FinishMetaStep(Ref<TutorialMetaStepRef> step) {
    if (!step) throw ArgumentNullException("stepRef");
    if (HasFinishedTutorialStep(step))
        throw InvalidOperationException(Format("Tutorial meta step '{0}' is already finished", step->id));
    _steps.GetOrAdd(&FinishedTutorialStepState::stepRef, step);
}

void TutorialRules::UpdateCompletedTutorialScenarios(const List<Ref<BaseScenarioRef>>& scenarios) {
    const auto& rooms = _rules.reference->GetAll<RoomRef>();
    for (const Ref<BaseScenarioRef> scenario : scenarios)
        if (scenario &&
            std::ranges::any_of(rooms, [&](Ref<RoomRef> room) { return room->tutorialScenario == scenario; }))
            _scenarios.GetOrAdd(&CompletedTutorialScenarioState::scenarioRef, scenario);
}

} // namespace Kvd::Tutorial::Rules
