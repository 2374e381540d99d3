#include "Hud/Dialogs/ReviveScreenViewModel.h"

#include "Core/Events/RoomEvents.h"
#include "Core/GameplayRegistration.h"
#include "Core/ISubscriptionInteractor.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Hero/Revive/IReviveAvailability.h"
#include "Inventory/InventoryModel.h"
#include "Records/Currencies.h"
#include "Records/Prices.h"
#include "Revive/ReviveModel.h"

namespace Gameplay {

DESCRIBE(ReviveOfferViewModel, PROPERTIES(healthPercentage, icon, price))
DESCRIBE(ReviveScreenViewModel,
    INTERFACES(Kvd::Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(
        haveTimeLimit, secondsLeft, timeLeftFraction, commonRevive, superRevive, haveCommonRevive, haveSuperRevive)
        PROPERTIES(isReviveForAdsAvailable, haveInactiveSubscription, haveReviveForActiveSubscription) ACTIONS(Close,
            UseCommonRevive, UseSuperRevive, UseSubscriptionRevive, UseReviveForAds, ShowSubscriptionWindowAsync))

namespace {

struct ReviveAvailability final : IReviveAvailability {
    bool IsReviveAvailable(Contexts& contexts) override {
        const ReviveScreenViewModel offers(contexts);
        return offers.commonRevive || offers.superRevive || offers.haveReviveForActiveSubscription() ||
               offers.haveInactiveSubscription;
    }
};
const GameplayRegistration reviveRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<IReviveAvailability, ReviveAvailability>(); });

} // namespace

ReviveScreenViewModel::ReviveScreenViewModel(Contexts& contexts)
    : _contexts(contexts), _duration(contexts.singleton.services().gameplayCommonRef->reviveDialogDurationSeconds),
      _endTime(Application::Get().GetTime().unscaled + _duration) {
    using enum ISubscriptionInteractor::State;
    const ReviveData& data = contexts.singleton.options().reviveData;
    const auto subscription = data.subscriptionRevive ? GetSubscriptionState(contexts.singleton) : Unavailable;
    haveInactiveSubscription = subscription == NotActive;
    if (subscription == Active) _subscriptionRevive = FindOffer(data.subscriptionRevive);
    if (_subscriptionRevive) return;
    commonRevive = FindOffer(data.commonRevive);
    superRevive = FindOffer(data.superRevive);
    if (data.adsRevive)
        _adsProduct = StoreProductInteractor::FindOffer(contexts.singleton,
            ReviveRules::GetReviveProduct(data.adsRevive, contexts.singleton.runData().revivesUsed.Count()));
}

float ReviveScreenViewModel::timeLeftFraction() const {
    return Clamp01(float(_endTime - Application::Get().GetTime().unscaled) / _duration);
}

int32_t ReviveScreenViewModel::secondsLeft() const {
    return static_cast<int32_t>(std::ceil(timeLeftFraction() * _duration));
}

std::shared_ptr<ReviveOfferViewModel> ReviveScreenViewModel::FindOffer(Ref<ReviveRef> revive) const {
    if (!revive) return nullptr;
    const auto& used = _contexts.singleton.runData().revivesUsed;
    const auto ownUses = static_cast<int32_t>(std::ranges::count(used, revive, &ReviveUsed::reviveRef));
    const auto offer = std::make_shared<ReviveOfferViewModel>(ReviveOfferViewModel{
        revive, revive->useOwnRevivesCount ? ownUses : used.Count(), int32_t(revive->healthPercentage)});
    const auto inventory = _contexts.singleton.services().TryResolve<InventoryModel>();
    if (!inventory) return offer;
    const auto price = ReviveRules::GetRevivePrice(revive, offer->usedCount);
    if (ownUses >= revive->useLimitForMatch || !price || !inventory->CanTake(price->inventoryPrice)) return nullptr;
    for (const auto& [item, count] : price->inventoryPrice.items) {
        if (const auto currency = item.As<CurrencyRef>()) offer->icon = currency->icon;
        offer->price = count;
    }
    return offer;
}

void ReviveScreenViewModel::TryRevive(const std::shared_ptr<ReviveOfferViewModel>& offer) {
    if (!offer || _isBuying || closeRequested()) return;
    if (const auto model = _contexts.singleton.services().TryResolve<ReviveModel>())
        model->PurchaseRevive(offer->revive, offer->usedCount);
    Revive(offer->revive);
}

void ReviveScreenViewModel::Revive(Ref<ReviveRef> revive) {
    if (!std::exchange(_isAnswered, true)) CreateEvent<ProcessReviveEventComponent>(_contexts.events, revive);
}

void ReviveScreenViewModel::Finish() {
    if (!std::exchange(_isAnswered, true)) CreateEvent<PlayerReviveCancelledEventComponent>(_contexts.events);
}

Async<> ReviveScreenViewModel::WatchAdvert() {
    if (!_adsProduct || closeRequested() || std::exchange(_isBuying, true)) co_return;
    const Disposable done([this] { _isBuying = false; });
    if (co_await StoreProductInteractor::PurchaseAsync(_contexts.singleton, *_adsProduct))
        Revive(_contexts.singleton.options().reviveData.adsRevive);
}

Async<> ReviveScreenViewModel::OfferSubscription() {
    if (!haveInactiveSubscription || closeRequested() || std::exchange(_isBuying, true)) co_return;
    const Disposable done([this] { _isBuying = false; });
    co_await _contexts.singleton.services().Resolve<ISubscriptionInteractor>()->ShowSubscriptionWindowAsync(_contexts);
    if (GetSubscriptionState(_contexts.singleton) != ISubscriptionInteractor::State::Active) co_return;
    if (const auto offer = FindOffer(_contexts.singleton.options().reviveData.subscriptionRevive)) {
        _contexts.singleton.services().Resolve<ReviveModel>()->PurchaseRevive(offer->revive, offer->usedCount);
        Revive(offer->revive);
    }
}

} // namespace Gameplay
