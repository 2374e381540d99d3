#pragma once
#include "Screens/Quests/QuestPoolViewModel.h"
#include "Screens/Store/StoreViewModelsFactory.h"
#include "Shell/Items/TaskViewModel.h"

namespace Kvd::ExchangeEvents::Presentation {

// One running exchange event, for its landing button, its popup and its window.
class ExchangeEventViewModel final : public Mvvm::IVersioned {
public:
    ExchangeEventViewModel(ExchangeEventId id, std::shared_ptr<ExchangeEventsModel> model,
        const QuestPoolViewModelFactory& makePool, TaskViewModelFactory makeTask,
        std::shared_ptr<IStoreViewModelsFactory> store);

    int32_t version() const override { return _model->version(); }

    ExchangeEventStatus status() const { return _model->rules.GetStatus(exchangeEventId); }
    bool isActive() const { return _model->rules.IsActive(exchangeEventId); }
    bool isLastCall() const { return _model->rules.IsLastCall(exchangeEventId); }
    bool isInactive() const { return _model->rules.IsInactive(exchangeEventId); }
    bool canShowPopup() const { return _model->rules.CanShowPopup(exchangeEventId); }
    // Properties of a running event; they throw for one that has ended.
    bool isStatusShown() const { return _model->rules.IsStatusShown(exchangeEventId); }
    int64_t exchangeCurrencyCount() const { return _model->rules.GetExchangeCurrencyCount(exchangeEventId); }

    // Each is none outside its phase.
    std::optional<TaskProgress> completeStatusTaskProgress() const {
        return _model->rules.GetCompleteStatusTaskProgress(exchangeEventId);
    }
    std::optional<TaskProgress> lastCallStatusTaskProgress() const {
        return _model->rules.GetLastCallStatusTaskProgress(exchangeEventId);
    }
    std::shared_ptr<TaskViewModel> completeTimer() const { return _completeTimer.value(); }
    std::shared_ptr<TaskViewModel> lastCallTimer() const { return _lastCallTimer.value(); }

    bool canClaimAnyTask() const { return std::ranges::any_of(*questPools, &QuestPoolViewModel::isAnyQuestCompleted); }
    bool canClaimAnyChest() const { return chestsQuestPool->isAnyQuestCompleted(); }
    // Returns whether a chest can still be earned or claimed.
    bool hasOpenChests() const { return isActive() || canClaimAnyChest(); }
    bool canClaimAnyTaskOrChest() const { return canClaimAnyTask() || canClaimAnyChest(); }
    // Returns whether the exchange tab shows a badge: in the phases that the record names, with enough currency.
    bool canBuyAnyExchange() const { return IsBadgePhase() && HasCurrencyForBadge(); }
    bool canClaimOrBuyAny() const { return canClaimAnyTaskOrChest() || canBuyAnyExchange(); }

    // Returns none for an event without pools.
    std::shared_ptr<QuestPoolViewModel> firstQuestPool() const {
        return questPools->Count() > 0 ? (*questPools)[0] : nullptr;
    }
    bool showTasksTimer() const {
        return isActive() && firstQuestPool() && !firstQuestPool()->questPoolRef->isSequental;
    }
    bool isAnyQuestInPoolHighlighted() const {
        return std::ranges::any_of(*questPools, &QuestPoolViewModel::isAnyHighlighted);
    }

    std::shared_ptr<IStorePageViewModel> exchangeStorePage() const { return _exchangeStorePage.value(); }
    std::shared_ptr<IStorePageViewModel> offersStorePage() const { return _offersStorePage.value(); }
    bool isOffersTabVisible() const {
        return !exchangeEventRef->offersCategoryRef->hideEmpty || !offersStorePage()->isEmpty();
    }

    const ExchangeEventId exchangeEventId;
    const Ref<ExchangeEventRef> exchangeEventRef;
    const Ref<ExchangeEventVisualRef> visualRef;
    const ViewModels<QuestPoolViewModel> questPools;
    // Pools with a quest to claim come first, and pools in which all is claimed last.
    const ViewModels<QuestPoolViewModel> orderedQuestPools;
    const std::shared_ptr<QuestPoolViewModel> chestsQuestPool;

private:
    bool IsBadgePhase() const;
    bool HasCurrencyForBadge() const;
    std::shared_ptr<TaskViewModel> MakeTimer(const std::optional<TaskProgress>& progress) const {
        return progress ? _makeTask(*progress) : nullptr;
    }

    std::shared_ptr<ExchangeEventsModel> _model;
    TaskViewModelFactory _makeTask;
    std::shared_ptr<IStoreViewModelsFactory> _store;
    const CachedChild<TaskViewModel> _completeTimer, _lastCallTimer;
    const CachedChild<IStorePageViewModel> _exchangeStorePage, _offersStorePage;
};
DESCRIBED(ExchangeEventViewModel)

using ExchangeEventViewModelFactory = ViewModelFactory<ExchangeEventViewModel, ExchangeEventId>;

} // namespace Kvd::ExchangeEvents::Presentation
