#include "Hud/Dialogs/Revive/ReviveCommonViewModel.h"

#include "Core/Components/Singleton.h"
#include "Core/Events/RoomEvents.h"
#include "Core/GameplayScopeEntry.h"
#include "Core/ISubscriptionInteractor.h"
#include "Core/MatchState.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Hero/Revive/IReviveAvailability.h"
#include "Records/Currencies.h"
#include "Records/Prices.h"
#include "Revive/ReviveModel.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Scene/Application.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Gameplay {

DESCRIBE(ReviveOfferViewModel, PROPERTIES(healthPercentage, icon, count, price, isFree, canTake))
DESCRIBE(ReviveCommonViewModel,
    PROPERTIES(haveTimeLimit, timeLeft, secondsLeft, timeLeftFraction, commonRevive, superRevive, haveCommonRevive,
        haveSuperRevive, commonRevivePrice, superRevivePrice, reviveForStoreProductPrice,
        healthPercentage) PROPERTIES(isReviveForAdsAvailable, haveInactiveSubscription, secretPageLauncher,
        haveReviveForActiveSubscription) PROPERTIES(showsCommonRevive, showsReviveForAds, showsSuperRevive,
        showsSubscriptionOffer, hasOtherWays) ACTIONS(ShowOtherWays)
        ACTIONS(UseCommonRevive, UseSuperRevive, UseSubscriptionRevive, UseReviveForAds, ShowSubscriptionWindowAsync))

namespace {

struct ReviveAvailability final : IReviveAvailability {
    bool IsReviveAvailable(Contexts& contexts) override {
        const ReviveCommonViewModel offers(contexts, nullptr);
        return offers.commonRevive || offers.superRevive || offers.isReviveForAdsAvailable() ||
               offers.haveReviveForActiveSubscription() || offers.haveInactiveSubscription;
    }
};
const GameplayScopeEntry reviveRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<IReviveAvailability, ReviveAvailability>(); });

} // namespace

ReviveCommonViewModel::ReviveCommonViewModel(Contexts& contexts, const std::shared_ptr<BarItems>& barItems)
    : _contexts(contexts), _roomEnd(contexts.singleton.services().cts.Token()),
      _duration(contexts.singleton.services().gameplayCommonRef->reviveDialogDurationSeconds),
      _countdown(Application::Get().Frames().Subscribe([this] { CountDown(); })) {
    using enum ISubscriptionInteractor::State;
    secretPageLauncher = contexts.singleton.services().TryResolve<SecretPageLauncherViewModel>();
    const ReviveData& data = contexts.singleton.options().reviveData;
    const auto subscription = data.subscriptionRevive ? GetSubscriptionState(contexts.singleton) : Unavailable;
    haveInactiveSubscription = subscription == NotActive;
    if (subscription == Active) _subscriptionRevive = FindOffer(data.subscriptionRevive);
    if (_subscriptionRevive) return;
    commonRevive = FindOffer(data.commonRevive);
    superRevive = FindOffer(data.superRevive);
    if (data.adsRevive) { // counts its own uses only
        _adsProduct = StoreProductInteractor::FindOffer(
            contexts.singleton, ReviveRules::GetReviveProduct(data.adsRevive, CountUses(data.adsRevive)));
        healthPercentage = int32_t(data.adsRevive->healthPercentage);
    }
    if (!barItems) return;
    AddToBar(*barItems);
    _barItems = Disposable([barItems] { barItems->Clear(); });
}

void ReviveCommonViewModel::AddToBar(BarItems& barItems) {
    using namespace Kvd::Ibo::UI::Root;
    const Ref<InventoryRef> superItem = superRevive ? superRevive->item : nullptr;
    if (commonRevive && commonRevive->item && commonRevive->item != superItem)
        barItems.AddWithoutRedirect(commonRevive->item);
    if (!superItem) return;
    barItems.Add(superItem, std::make_shared<InventoryBarRedirectAvailable>([offer = superRevive](Ref<InventoryRef>) {
        return !offer->canTake();
    }),
        std::make_shared<InventoryBarRedirectDelegate>(
            [this](Ref<InventoryRef> item) { OfferCurrency(item, 0).Detach(); }));
}

// The time of the match stands still meanwhile.
void ReviveCommonViewModel::CountDown() {
    if (_roomEnd.IsCancellationRequested() || _contexts.singleton.uniqueEntity().Has<PausedComponent>()) return;
    const Time& time = Application::Get().GetTime();
    _secondsLeft = std::max(0.f, _secondsLeft - std::min<float>(time.unscaledDelta, time.longestDelta));
}

bool ReviveCommonViewModel::IsOffered(Way way) const {
    switch (way) {
    case Way::Common: return haveCommonRevive();
    case Way::Advert: return isReviveForAdsAvailable();
    case Way::Super: return haveSuperRevive();
    case Way::Subscribe: return haveInactiveSubscription;
    }
    return false;
}

ReviveCommonViewModel::Way ReviveCommonViewModel::BestWay() const {
    if (commonRevive && commonRevive->canTake()) return Way::Common;
    for (const Way way : {Way::Advert, Way::Super, Way::Common})
        if (IsOffered(way)) return way;
    return Way::Subscribe;
}

bool ReviveCommonViewModel::hasOtherWays() const {
    return !_showsAllWays && std::ranges::count_if(std::array{Way::Common, Way::Advert, Way::Super, Way::Subscribe},
                                 [this](Way way) { return IsOffered(way); }) > 1;
}

Disposable ReviveCommonViewModel::Hold() {
    _isBusy = true;
    HoldPause(_contexts.singleton, this);
    return Disposable([this] {
        _isBusy = false;
        if (!_roomEnd.IsCancellationRequested()) ReleasePause(_contexts.singleton, this);
    });
}

int32_t ReviveCommonViewModel::CountUses(Ref<ReviveRef> revive) const {
    return std::ranges::count(_contexts.singleton.runData().revivesUsed, revive, &ReviveUsed::reviveRef);
}

std::shared_ptr<ReviveOfferViewModel> ReviveCommonViewModel::FindOffer(Ref<ReviveRef> revive) const {
    if (!revive) return nullptr;
    const int32_t ownUses = CountUses(revive), allUses = _contexts.singleton.runData().revivesUsed.Count();
    const auto offer = std::make_shared<ReviveOfferViewModel>(ReviveOfferViewModel{
        revive, revive->useOwnRevivesCount ? ownUses : allUses, int32_t(revive->healthPercentage)});
    const auto makePrice = _contexts.singleton.services().TryResolve<InventoryPriceViewModelFactory>();
    if (!makePrice) return offer;
    const auto price = ReviveRules::GetRevivePrice(revive, offer->usedCount);
    if (ownUses >= revive->useLimitForMatch || !price) return nullptr;
    offer->price = (*makePrice)(price->inventoryPrice);
    for (const auto& [item, count] : price->inventoryPrice.items) {
        if (const auto currency = item.As<CurrencyRef>()) offer->icon = currency->icon;
        offer->item = item;
        offer->count = count;
    }
    return offer->canTake() || StoreProductInteractor::SellsCurrency(_contexts.singleton, offer->item) ? offer
                                                                                                       : nullptr;
}

void ReviveCommonViewModel::TryRevive(const std::shared_ptr<ReviveOfferViewModel>& offer) {
    if (!offer || !CanAct()) return;
    if (!offer->canTake()) return OfferCurrency(offer->item, offer->count).Detach();
    if (offer->price)
        _contexts.singleton.services().Resolve<ReviveModel>()->PurchaseRevive(offer->revive, offer->usedCount);
    Revive(offer->revive);
}

void ReviveCommonViewModel::Revive(Ref<ReviveRef> revive) {
    if (std::exchange(_isAnswered, true)) return;
    _isReviveUsed = true;
    CreateEvent<ProcessReviveEventComponent>(_contexts.events, revive);
}

void ReviveCommonViewModel::Finish() {
    if (!std::exchange(_isAnswered, true)) CreateEvent<PlayerReviveCancelledEventComponent>(_contexts.events);
}

Async<> ReviveCommonViewModel::OfferCurrency(Ref<InventoryRef> item, int64_t count) {
    if (!CanAct()) co_return;
    const Disposable hold = Hold();
    const auto rules = _contexts.singleton.services().Resolve<PlayRules>();
    const auto owned = [&] { return rules->Get<CurrencyRules>().GetQuantity(item.As<CurrencyRef>()); };
    const int64_t before = owned();
    co_await StoreProductInteractor::ShowCurrencyOffers(_contexts.singleton, item, count);
    if (_roomEnd.IsCancellationRequested()) co_return;
    // A player who has bought something has the whole time again to use it.
    if (owned() > before) _secondsLeft = _duration;
}

Async<> ReviveCommonViewModel::WatchAdvert() {
    if (!_adsProduct || !CanAct()) co_return;
    const Disposable hold = Hold();
    if (co_await StoreProductInteractor::PurchaseAsync(_contexts.singleton, _adsProduct->productId))
        Revive(_contexts.singleton.options().reviveData.adsRevive);
}

Async<> ReviveCommonViewModel::OfferSubscription() {
    if (!haveInactiveSubscription || !CanAct()) co_return;
    {
        const Disposable hold = Hold();
        const auto subscription = _contexts.singleton.services().Resolve<ISubscriptionInteractor>();
        co_await subscription->ShowSubscriptionWindowAsync(_contexts);
    }
    if (_roomEnd.IsCancellationRequested()) co_return;
    if (GetSubscriptionState(_contexts.singleton) != ISubscriptionInteractor::State::Active) co_return;
    haveInactiveSubscription = false;
    TryRevive(FindOffer(_contexts.singleton.options().reviveData.subscriptionRevive));
}

} // namespace Gameplay
