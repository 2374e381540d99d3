#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "HordeEvent/HordeEventModel.h"
#include "Hud/Dialogs/Revive/ReviveScreenViewModel.h"
#include "Records/Equipment.h"
#include "Records/Scenarios.h"
#include "Rules/Inventory/InventoryUtils.h"
#include "Rules/MetaScopeEntry.h"
#include "Screens/HordeEvent/HordeEventPointsRewardViewModel.h"
#include "Shell/Items/InventoryItemViewModels.h"

namespace Gameplay {

// The revive offer of a horde run, which also shows what giving up would cost.
class HordeEventReviveScreenViewModel final : public ReviveScreenViewModel {
public:
    HordeEventReviveScreenViewModel(
        Contexts& contexts, const HordeEventRules& rules, const InventoryItemCountPairViewModelFactory& makeItem)
        : ReviveScreenViewModel(contexts) {
        const RunDataManager& run = contexts.singleton.runData();
        for (const auto& [item, count] : run.rewardForWin.AsDictionary())
            if (const int64_t lost = count - run.rewardForLose.GetAmount(item); lost > 0)
                rewards.Add(makeItem(InventoryItemCountPair{item, lost}));
        std::ranges::stable_sort(
            rewards, std::greater(), [](const auto& reward) { return GetRank(reward->item->inventoryRef()); });

        const HordeEventDifficultyId difficulty = run.hordeEventDifficultyId.value();
        if (rules.GetTimeToEventFinish(difficulty.eventId) == TimeSpan()) return;
        IHordeEventPointsCalculator::KilledBots killed;
        for (const auto& [enemy, count] : run.enemiesKilledCount)
            if (const auto bot = enemy.As<BotAssemblyRef>()) killed.Add(bot, count);
        hordeEventPointsViewModel =
            std::make_shared<HordeEventPointsRewardViewModel>(rules.GetEventPointsRef(difficulty.eventId),
                rules.GetMissionSuccessPoints(difficulty, run.scenarioRef->botCountInAllWaves, run.hordeEventWinStreak)
                        .totalPoints -
                    rules.GetMissionFailPoints(difficulty, killed).totalPoints);
    }

    List<std::shared_ptr<InventoryItemCountPairViewModel>> rewards;
    std::shared_ptr<HordeEventPointsRewardViewModel> hordeEventPointsViewModel; // none once the event has ended

private:
    static std::pair<int32_t, bool> GetRank(Ref<InventoryRef> item) {
        const auto grade =
            Kvd::Inventory::Presentation::InventoryPresentationUtils::EvaluateEquipmentItemGradeRef(item);
        return {InventoryUtils::EvaluateRarityStars(item), grade && grade->isSuperiorGrade};
    }
};
DESCRIBED(HordeEventReviveScreenViewModel)
DESCRIBE(HordeEventReviveScreenViewModel, BASE(ReviveScreenViewModel) PROPERTIES(rewards, hordeEventPointsViewModel))

// After the event's last call a run has nothing more to lose, and gets the ordinary screen.
static std::shared_ptr<ReviveScreenViewModel> MakeHordeReviveScreen(Contexts& contexts) {
    const auto& services = contexts.singleton.services();
    const HordeEventRules& rules = services.Resolve<HordeEventModel>()->rules;
    const auto& difficulty = contexts.singleton.runData().hordeEventDifficultyId;
    if (!difficulty || !rules.GetActiveEvents().Contains(difficulty->eventId))
        return std::make_shared<ReviveScreenViewModel>(contexts);
    return std::make_shared<HordeEventReviveScreenViewModel>(
        contexts, rules, *services.Resolve<InventoryItemCountPairViewModelFactory>());
}

static const MetaScopeEntry hordeReviveRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Register<HordeEventReviveScreenViewModelFactoryDelegate>(
        [](Jub::DI::IScope&) { return HordeEventReviveScreenViewModelFactoryDelegate(MakeHordeReviveScreen); });
});

} // namespace Gameplay
