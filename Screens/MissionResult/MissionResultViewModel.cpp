#include "Screens/MissionResult/MissionResultViewModel.h"

#include "GameFlow/GameFlowRules.h"
#include "PlayerLevel/PlayerLevelRules.h"
#include "Records/GameplayConfig.h"
#include "Regions/RegionsRules.h"
#include "Rules/MetaRegistration.h"
#include "Shell/Dialogs/BindWindow.h"

namespace Kvd::Features::Gameplay::MissionResult::Presentation {

DESCRIBE(MissionResultConditionViewModel, PROPERTIES(name, isFinished))
DESCRIBE(MissionResultViewModel::Page, VALUES(RegionProgress, Rewards))
DESCRIBE(MissionResultViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(page, win, isBestRun, caption, regionText, roomsPassed,
        roomsTotal, progress, oldLevel, newLevel, levelProgress, isLevelUp, conditions, rewards) ACTIONS(TapToContinue))

static const MetaRegistration missionResultRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindWindow<ShowMissionResultScreen, MissionResultViewModel>(scope, Ibo::UI::Root::Background::Blurred);
});

MissionResultViewModel::MissionResultViewModel(MissionOutcome outcome, std::shared_ptr<MetaModel> meta,
    std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem)
    : win(outcome.status == GameResultStatus::Win), isBestRun(outcome.isBestRun), regionText(outcome.region->nameLid),
      roomsPassed(outcome.roomsPassed), roomsTotal(outcome.region->rooms.Count()) {
    const Ref<GameplayCommonRef> common = meta->rules.configRef.gameplayCommonRef;
    if (win)
        caption = common->missionResultCaptionWin;
    else
        caption = outcome.status == GameResultStatus::Saved ? common->missionResultCaptionSaved
                                                            : common->missionResultCaptionLoose;

    const auto& levels = meta->rules.Get<PlayerLevelRules>();
    oldLevel = levels.CalculateLevelIndex(static_cast<int32_t>(outcome.startingXP)) + 1;
    newLevel = levels.GetLevelIndex() + 1;
    levelProgress = levels.GetLevelProgressByExp(levels.GetExp());

    const auto& finished = meta->rules.Get<RegionsRules>().finished;
    for (const Ref<RegionConditionRef> condition : outcome.region->conditions)
        conditions.Add(
            std::make_shared<MissionResultConditionViewModel>(condition->lidName, finished.IsFinished(condition)));
    if (const auto given = meta->rules.Get<GameFlowRules>().GetLastMissionReward())
        for (const auto& [record, count] : given->AsDictionary())
            if (const auto item = record.As<InventoryRef>(); item && count > 0) rewards.Add((*makeItem)({item, count}));
}

void MissionResultViewModel::TapToContinue() {
    if (page == Page::Rewards || rewards.IsEmpty()) return Close();
    page = Page::Rewards;
}

} // namespace Kvd::Features::Gameplay::MissionResult::Presentation
