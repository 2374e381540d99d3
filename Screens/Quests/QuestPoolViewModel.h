#pragma once
#include "ExchangeEvents/ExchangeEventsModel.h"
#include "Screens/Quests/QuestViewModel.h"
#include "Shell/Common/ViewModelLists.h"

namespace Kvd::Quests::Presentation {

// A pool of quests, such as those of today or of one week.
class QuestPoolViewModel final : public Mvvm::IVersioned {
public:
    QuestPoolViewModel(Ref<QuestPoolRef> pool, std::shared_ptr<ExchangeEventsModel> exchangeEvents,
        std::shared_ptr<QuestsModel> quests, QuestViewModelFactory makeQuest);

    int32_t version() const override { return _quests->version(); }

    int32_t questCount() const { return orderedQuests->Count(); }
    std::shared_ptr<QuestViewModel> pinnedQuest() const;
    // In a pool that is played in sequence, the first quest that is running, expired or completed, or else the last
    // one. None for an empty pool.
    std::shared_ptr<QuestViewModel> currentSequenceQuest() const;
    // Counted from 1; 0 for an empty pool.
    int32_t currentSequenceQuestNumber() const;

    // The primary pool of a group is the last one of its first run of started pools: the current week.
    bool isStartedPrimaryPool() const;
    bool isStartedNotPrimaryPool() const { return hasAnyStartedQuest() && !isStartedPrimaryPool(); }
    bool hasAnyStartedQuest() const { return _quests->HasAnyStartedQuest(questPoolRef); }
    bool isAnyQuestCompleted() const { return _quests->IsAnyQuestCompleted(questPoolRef); }
    bool isEverythingClaimedInPool() const { return _quests->IsEverythingClaimedInPool(questPoolRef); }
    bool isAnyHighlighted() const {
        return std::ranges::any_of(*sortedQuestsInPool, &QuestViewModel::isClaimHighlighted);
    }
    bool isExchangeEventQuestPool() const { return _exchangeEvents->rules.IsExchangeEventQuestPool(questPoolRef); }

    std::optional<DateTime> poolStartTime() const { return _quests->rules.GetPoolStartTime(questPoolRef); }
    std::optional<DateTime> poolExpireTime() const { return _quests->rules.GetPoolExpireTime(questPoolRef); }
    std::optional<DateTime> poolRemoveTime() const { return _quests->rules.GetPoolRemoveTime(questPoolRef); }
    std::optional<TimeSpan> timeLeftUntilPoolStart() const {
        return _quests->rules.GetTimeLeftUntilPoolStart(questPoolRef);
    }
    std::optional<TimeSpan> timeLeftUntilPoolExpire() const {
        return _quests->rules.GetTimeLeftUntilPoolExpire(questPoolRef);
    }
    std::optional<TimeSpan> timeLeftUntilPoolRemove() const {
        return _quests->rules.GetTimeLeftUntilPoolRemove(questPoolRef);
    }

    const Ref<QuestPoolRef> questPoolRef;
    const ViewModels<QuestViewModel> questsOfPool;
    // The quests in the order of their records.
    const ViewModels<QuestViewModel> orderedQuests;
    // The quests without the pinned ones; claimable ones come first and claimed ones last.
    const ViewModels<QuestViewModel> sortedQuestsInPool;

private:
    std::shared_ptr<ExchangeEventsModel> _exchangeEvents;
    std::shared_ptr<QuestsModel> _quests;
};
DESCRIBED(QuestPoolViewModel)

using QuestPoolViewModelFactory = ViewModelFactory<QuestPoolViewModel, Ref<QuestPoolRef>>;

} // namespace Kvd::Quests::Presentation

using Kvd::Quests::Presentation::QuestPoolViewModel;
using Kvd::Quests::Presentation::QuestPoolViewModelFactory;
