/*
 * Gathers the state of one exchange event for the views: its quest pools, timers, store pages and
 * the badge of the exchange tab. Phases and currency are asked from the model's rules on each
 * call, while timers and store pages sit in cached children. The badge needs two answers, the
 * phase from IsBadgePhase and the means from HasCurrencyForBadge.
 */
#include "Screens/ExchangeEvents/ExchangeEventViewModel.h"

#include <ranges>

namespace Kvd::ExchangeEvents::Presentation {

DESCRIBE(ExchangeEventViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(isActive, isLastCall, completeTimer, lastCallTimer, canClaimAnyTask,
        canClaimAnyChest, hasOpenChests, canClaimAnyTaskOrChest, canBuyAnyExchange, canClaimOrBuyAny, firstQuestPool,
        showTasksTimer, isAnyQuestInPoolHighlighted, isOffersTabVisible, exchangeEventRef, visualRef, orderedQuestPools,
        chestsQuestPool) IMMUTABLE(exchangeEventRef, visualRef) VOLATILE(isAnyQuestInPoolHighlighted))

static auto OrderOfEventPools() {
    // False sorts before true, so Descending puts pools with a completed quest first and Ascending
    // puts fully claimed ones last. Take order 1 all claimed, order 2 with nothing ready and order
    // 3 with a completed quest: the result is 3, 2, 1.
    return Mvvm::ComparisonBuilder<std::shared_ptr<QuestPoolViewModel>>()
        .Descending(&QuestPoolViewModel::isAnyQuestCompleted)
        .Ascending(&QuestPoolViewModel::isEverythingClaimedInPool)
        .Ascending([](const auto& pool) {
        return pool->questPoolRef->order;
    }).Build();
}

// Members are initialized in the order of their declaration. The pools use the model parameter
// before it is moved into _model, and the timers after that must use the member. Likewise
// questPools has to exist before it is sorted into orderedQuestPools.
ExchangeEventViewModel::ExchangeEventViewModel(ExchangeEventId id, std::shared_ptr<ExchangeEventsModel> model,
    const QuestPoolViewModelFactory& makePool, TaskViewModelFactory makeTask,
    std::shared_ptr<IStoreViewModelsFactory> store)
    : exchangeEventId(id), exchangeEventRef(model->rules.GetExchangeEventRef(id)),
      visualRef(exchangeEventRef->visualRef),
      questPools(MakeViewModels<QuestPoolViewModel>(
          [event = exchangeEventRef] { return std::views::all(event->questPoolRefs); }, makePool, model)),
      orderedQuestPools(ToSorted(questPools, OrderOfEventPools())),
      chestsQuestPool(makePool(exchangeEventRef->chestsQuestPoolRef)), _model(std::move(model)),
      _makeTask(std::move(makeTask)), _store(std::move(store)),
      _completeTimer([this] { return MakeTimer(completeStatusTaskProgress()); }, _model),
      _lastCallTimer([this] { return MakeTimer(lastCallStatusTaskProgress()); }, _model),
      _exchangeStorePage([this] { return _store->GetPage(exchangeEventRef->exchangeProductsCategoryRef); }, nullptr),
      _offersStorePage([this] { return _store->GetPage(exchangeEventRef->offersCategoryRef); }, nullptr) {}

bool ExchangeEventViewModel::IsBadgePhase() const {
    switch (exchangeEventRef->exchangeTabBadgeActivityMode) {
        using enum Reference::ExchangeTabBadgeActivityMode;
    case Never: return false;
    case Always: return true;
    case WhileActive: return isActive();
    case WhileLastCall: return isLastCall();
    // Either phase is enough here; they need not hold together.
    case WhileActiveAndLastCall: return isActive() || isLastCall();
    }
    // Reached only when the record holds a value outside the enum.
    throw ArgumentOutOfRangeException("exchangeTabBadgeActivityMode");
}

bool ExchangeEventViewModel::HasCurrencyForBadge() const {
    // A minimum other than zero replaces the look at the products: with 50, a count of 49 gives no
    // badge and 50 does, whatever is for sale.
    if (const int64_t least = exchangeEventRef->exchangeTabBadgeActivityMinCurrencyCount)
        return exchangeCurrencyCount() >= least;
    // With a minimum of zero, at least one product must be buyable right now. An empty page gives
    // no badge.
    return std::ranges::any_of(*exchangeStorePage()->products, [this](const auto& product) {
        return _store->storeModel->CanBuy(product->productId()) == CanBuyErrorCode::None;
    });
}

} // namespace Kvd::ExchangeEvents::Presentation
