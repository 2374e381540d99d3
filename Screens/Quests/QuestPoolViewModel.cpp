#include "Screens/Quests/QuestPoolViewModel.h"

namespace Kvd::Quests::Presentation {

DESCRIBE(QuestPoolViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(questCount, pinnedQuest, currentSequenceQuest, currentSequenceQuestNumber,
        isStartedPrimaryPool, isStartedNotPrimaryPool, hasAnyStartedQuest, isAnyQuestCompleted,
        isEverythingClaimedInPool, timeLeftUntilPoolStart, timeLeftUntilPoolExpire, timeLeftUntilPoolRemove,
        questPoolRef, orderedQuests, sortedQuestsInPool) IMMUTABLE(questPoolRef, orderedQuests, sortedQuestsInPool)
        VOLATILE(timeLeftUntilPoolStart, timeLeftUntilPoolExpire, timeLeftUntilPoolRemove))

using SharedQuest = std::shared_ptr<QuestViewModel>;

static int32_t OrderOfQuest(const SharedQuest& quest) { return quest->questRef->order; }

static int32_t SortValueOfQuest(const SharedQuest& quest) {
    constexpr int32_t StatusOffset = 100000;
    return OrderOfQuest(quest) + (quest->isCompleted() ? -StatusOffset : quest->isClaimed() ? StatusOffset : 0);
}

QuestPoolViewModel::QuestPoolViewModel(Ref<QuestPoolRef> pool, std::shared_ptr<ExchangeEventsModel> exchangeEvents,
    std::shared_ptr<QuestsModel> quests, QuestViewModelFactory makeQuest)
    : questPoolRef(pool), questsOfPool(MakeViewModels<QuestViewModel>(
                              [=] { return quests->rules.GetQuestsOfPool(pool); }, std::move(makeQuest), quests)),
      orderedQuests(ToSorted(questsOfPool, Mvvm::ComparisonBuilder<SharedQuest>().Ascending(OrderOfQuest).Build())),
      sortedQuestsInPool(
          ToSorted(questsOfPool, Mvvm::ComparisonBuilder<SharedQuest>().Ascending(SortValueOfQuest).Build())),
      _exchangeEvents(std::move(exchangeEvents)), _quests(std::move(quests)) {
    sortedQuestsInPool->filter([](const SharedQuest& quest) { return !quest->questRef->pinned; });
}

SharedQuest QuestPoolViewModel::pinnedQuest() const {
    return FindViewModel(*questsOfPool, [](const SharedQuest& quest) { return quest->questRef->pinned; });
}

SharedQuest QuestPoolViewModel::currentSequenceQuest() const {
    SharedQuest last;
    for (const SharedQuest& quest : *orderedQuests) {
        if (quest->isCompleted() || quest->isInProgressOrExpired()) return quest;
        last = quest;
    }
    return last;
}

int32_t QuestPoolViewModel::currentSequenceQuestNumber() const {
    return orderedQuests->IndexOf(currentSequenceQuest()) + 1;
}

bool QuestPoolViewModel::isStartedPrimaryPool() const {
    Ref<QuestPoolRef> primary;
    for (const Ref<QuestPoolRef> pool : QuestRules::GetPoolsOfGroup(questPoolRef->poolGroupRef)) {
        if (_quests->HasAnyStartedQuest(pool))
            primary = pool;
        else if (primary)
            break;
    }
    return primary == questPoolRef;
}

} // namespace Kvd::Quests::Presentation
