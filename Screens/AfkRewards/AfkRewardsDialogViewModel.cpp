/*
 * Backs two dialogs: one shows and collects the rewards gathered while away, the other offers
 * products that boost them. The first computes its values from the rules, and its version also
 * follows the clock, so that bound values keep up with passing time. The second picks its products
 * through FindBoost, which tests the price and purchase code of each boost in turn. _product and
 * _freeProduct turn the id found into a store view model, or into nullptr if there is none.
 */
#include "Screens/AfkRewards/AfkRewardsDialogViewModel.h"

#include "Records/Currencies.h"
#include "Records/GameConfig.h"
#include "Records/Player.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Shell/Common/Hints.h"
#include "Shell/Common/TextFormatUtils.h"

namespace Kvd::AfkRewards::Presentation {

DESCRIBE(AfkRewardsDialogViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(itemsPerHour, rewards, timePassedStr,
        canConsume, haveCollectBadge, haveFreeBoost, isConsumeHighlighted) ACTIONS(Consume, ShowBoost, Close))
DESCRIBE(AfkRewardsBoostDialogViewModel, INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned)
                                             PROPERTIES(rewards, product, freeProduct, hasProducts) ACTIONS(Close))

AfkRewardsDialogViewModel::AfkRewardsDialogViewModel(std::shared_ptr<AfkRewardsModel> model,
    std::shared_ptr<MetaNavigator> uiModel, std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem,
    OwnScope scope)
    : itemsPerHour(ItemCollection::Create([this] { return GetItemsPerHour(); }, *makeItem, model)),
      rewards(ItemCollection::Create(
          [this] { return _model->rules.CalculateRewards().GetItems(); }, *makeItem, Mvvm::Versioned::By(*this))),
      _model(std::move(model)), _uiModel(std::move(uiModel)), _scope(scope) {}

int32_t AfkRewardsDialogViewModel::version() const {
    // The remainder keeps the seconds below 2^24, so the cast cannot overflow and room is left for
    // the two versions added to it. For example, 1700000000 becomes 5501184.
    const int64_t second = _scope->Resolve<ITimeContext>()->utcTime().UnixSeconds() % (1 << 24);
    return _model->version() + _uiModel->version() + static_cast<int32_t>(second);
}

List<InventoryItemCountPair> AfkRewardsDialogViewModel::GetItemsPerHour() const {
    const GameConfigRef& config = _scope->Resolve<MetaModel>()->rules.configRef;
    const InventoryRewards hour = _model->rules.GetRewardsPerInterval(TimeSpan::Hour);
    List<InventoryItemCountPair> items;
    // This list fixes both which items can appear and their order. An item that an hour does not
    // yield is left out.
    for (const Ref<InventoryRef> item : {Ref<InventoryRef>(config.currencySc), Ref<InventoryRef>(config.playerExpRef)})
        if (hour.Contains(item)) items.Add({item, hour.GetAmount(item)});
    return items;
}

String AfkRewardsDialogViewModel::timePassedStr() const {
    return TextFormatUtils::FormatTimeLeftLong(_model->rules.clampedAfkTime(), *_scope->Resolve<ILocalization>());
}

void AfkRewardsDialogViewModel::Consume() {
    const Ref<AfkRewardConfigRef> config = _model->rules.afkRewardConfigRef();
    // Checked before anything is consumed: with nothing to collect, the player gets a hint and the
    // dialog stays open.
    if (!canConsume()) return (*_scope->Resolve<ShowLocalizedTextHint>())(config->lidAfkNoRewards);
    (*_scope->Resolve<ShowGenericReward>())(config->lidAfkRewardsCollected, _model->Consume()).Detach();
    // The reward window was detached above, so this dialog closes without waiting for it.
    Close();
}

void AfkRewardsDialogViewModel::ShowBoost() const { (*_scope->Resolve<ShowBoostAfkRewards>())({}).Detach(); }

using Boost = AfkRewardsBoostDialogViewModel;

// Returns the first match, so the order of GetBoostItems decides when several products pass the
// test.
template<class Test> std::optional<StoreProductId> Boost::FindBoost(Test test) const {
    for (const StoreProductId id : _model->rules.GetBoostItems())
        if (test(_store->catalog().GetPrice(id), _store->storeModel->CanBuy(id))) return id;
    return std::nullopt;
}

Boost::AfkRewardsBoostDialogViewModel(std::shared_ptr<AfkRewardsModel> model,
    std::shared_ptr<IStoreViewModelsFactory> store, std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem)
    : rewards(ItemCollection::Create(
          [this] {
              const List<StoreProductId> boosts = _model->rules.GetBoostItems();
              // Without this check, boosts[0] below would read from an empty list.
              if (boosts.IsEmpty()) return List<InventoryItemCountPair>();
              return _store->EvaluateReward(*_store->catalog().GetProductRef(boosts[0])).GetItems();
          }, *makeItem, model)),
      _model(std::move(model)), _store(std::move(store)),
      _product([this] { return FindPaidBoost(); }, std::bind_front(&Boost::MakeProduct, this), _model),
      _freeProduct([this] { return FindFreeBoost(); }, std::bind_front(&Boost::MakeProduct, this), _model) {}

// A boost that the player cannot afford still counts as a product; one refused for any other
// reason does not.
bool Boost::hasProducts() const {
    return FindBoost([](Ref<PriceBaseRef>, CanBuyErrorCode code) {
        return code == CanBuyErrorCode::None || code == CanBuyErrorCode::InsufficientFunds;
    }).has_value();
}

// Paid means neither free nor paid for with an advert. The purchase code is ignored, so a boost
// that the player cannot afford is found too.
std::optional<StoreProductId> Boost::FindPaidBoost() const {
    return FindBoost(
        [](Ref<PriceBaseRef> price, auto) { return !price.As<AdsPriceRef>() && !price.As<FreePriceRef>(); });
}

// An advert is offered also while it is still loading.
std::optional<StoreProductId> Boost::FindFreeBoost() const {
    // Free products are searched first over the whole list: if an advert boost comes first and a
    // free one second, the free one is chosen. Adverts get their turn only when no free product
    // can be taken now.
    const auto free = FindBoost(
        [](Ref<PriceBaseRef> price, auto code) { return price.As<FreePriceRef>() && code == CanBuyErrorCode::None; });
    return free ? free : FindBoost([](Ref<PriceBaseRef> price, auto code) {
        return price.As<AdsPriceRef>() && code != CanBuyErrorCode::InvalidProduct;
    });
}

} // namespace Kvd::AfkRewards::Presentation
