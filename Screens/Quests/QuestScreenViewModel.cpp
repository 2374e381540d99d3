#include "Screens/Quests/QuestScreenViewModel.h"

#include <ranges>

namespace Kvd::Quests::Presentation {

DESCRIBE(QuestScreenViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(battlePassViewModel, singlePools, poolGroups, selectedPool)
        ACTIONS(ShowBattlePassPurchaseLevels) IMMUTABLE(singlePools, poolGroups))

QuestScreenViewModel::QuestScreenViewModel(BattlePassId id, const std::shared_ptr<QuestsModel>& quests,
    const QuestPoolViewModelFactory& makePool, const BattlePassViewModelFactory& makePass,
    const QuestPoolGroupViewModelFactory& makeGroup, ShowBattlePassBoostLevelsWindowViewModel boostLevelsWindow)
    : battlePassViewModel(makePass(id)), _boostLevelsWindow(std::move(boostLevelsWindow)) {
    const BattlePassRef& pass = *battlePassViewModel->battlePassRef;
    const auto isListed = [&](Ref<QuestPoolRef> pool) {
        return (pool == pass.dailyQuestPool || pass.weeklyQuestPools.Contains(pool)) &&
               !quests->rules.GetQuestsOfPool(pool).IsEmpty();
    };
    for (const Ref<QuestPoolsGroupRef> group : quests->rules.GetPoolGroups()) {
        if (!group->grouped)
            for (const Ref<QuestPoolRef> pool : group->pools | std::views::filter(isListed))
                singlePools.Add(makePool(pool));
        else if (std::ranges::any_of(group->pools, isListed))
            poolGroups.Add(makeGroup(group));
    }
    std::ranges::stable_sort(singlePools, {}, [](const auto& pool) { return pool->questPoolRef->order; });
    std::ranges::stable_sort(poolGroups, {}, [](const auto& group) { return group->questPoolsGroupRef->order; });
    selectedPool = FindInitialPool();
}

std::shared_ptr<QuestPoolViewModel> QuestScreenViewModel::FindInitialPool() const {
    constexpr auto canClaim = &QuestPoolViewModel::isAnyQuestCompleted;
    if (auto pool = FindViewModel(singlePools, canClaim)) return pool;
    for (const auto& group : poolGroups)
        if (auto pool = FindViewModel(*group->poolsOfGroupSorted, canClaim)) return pool;
    return singlePools.IsEmpty() ? nullptr : singlePools[0];
}

void QuestScreenViewModel::SelectPrimaryWeeklyPool(const QuestPoolGroupViewModel& group) {
    for (const auto test : {&QuestPoolViewModel::isAnyQuestCompleted, &QuestPoolViewModel::isStartedPrimaryPool})
        if (auto pool = FindViewModel(*group.poolsOfGroupSorted, test)) return SelectPool(std::move(pool));
}

void QuestScreenViewModel::SetClosed() {
    RootDialog::SetClosed();
    _cts.Cancel();
}

} // namespace Kvd::Quests::Presentation
