#pragma once
#include "Hud/Dialogs/StoreProductInteractor.h"
#include "Records/GameplayConfig.h"
#include "Shell/Common/SecretPageLauncherViewModel.h"
#include "Shell/Dialogs/AdditionalInventoryBarItems.h"
#include "Shell/Items/InventoryPriceViewModel.h"

namespace Gameplay {

// A revive that the player can pay now, or whose currency he can buy.
struct ReviveOfferViewModel {
    Ref<ReviveRef> revive;
    int32_t usedCount = 0; // picks the price
    int32_t healthPercentage = 0;
    Ref<InventoryRef> item;
    int64_t count = 0;
    String icon = "";                               // of the item
    std::shared_ptr<InventoryPriceViewModel> price; // none when it is free

    bool isFree() const { return !price; }
    bool canTake() const { return !price || price->canTake(); }
};
DESCRIBED(ReviveOfferViewModel)

// Offers the revives of the run. It ends in exactly one ProcessReviveEvent or PlayerReviveCancelledEvent, the latter
// through Finish. In a run without the meta game, revives are free and unlimited.
class ReviveCommonViewModel final {
public:
    using BarItems = Kvd::Ibo::UI::Root::IAdditionalInventoryBarItemsViewModel;

    // The currencies of the offers are added to `barItems`, if there are any.
    ReviveCommonViewModel(Contexts& contexts, const std::shared_ptr<BarItems>& barItems);

    bool haveTimeLimit() const { return _duration > 0; }
    // The countdown stands still while a window lies over it.
    TimeSpan timeLeft() const { return std::llround(SecondsLeft() * 1000) * TimeSpan::Millisecond; }
    int32_t secondsLeft() const { return static_cast<int32_t>(std::ceil(SecondsLeft())); }
    float timeLeftFraction() const { return haveTimeLimit() ? SecondsLeft() / _duration : 0; }
    bool isExpired() const { return haveTimeLimit() && SecondsLeft() == 0; }
    bool isReviveUsed() const { return _isReviveUsed; }

    bool isReviveForAdsAvailable() const { return _adsProduct.has_value(); }
    bool haveReviveForActiveSubscription() const { return bool(_subscriptionRevive); }
    bool haveCommonRevive() const { return bool(commonRevive); }
    bool haveSuperRevive() const { return bool(superRevive); }
    auto commonRevivePrice() const { return commonRevive ? commonRevive->price : nullptr; }
    auto reviveForStoreProductPrice() const { return _adsProduct ? _adsProduct->price : nullptr; }
    auto superRevivePrice() const { return superRevive ? superRevive->price : nullptr; }

    // The screen asks one question: it shows the best way only, until the player asks for the others.
    bool showsCommonRevive() const { return Shows(Way::Common); }
    bool showsReviveForAds() const { return Shows(Way::Advert); }
    bool showsSuperRevive() const { return Shows(Way::Super); }
    bool showsSubscriptionOffer() const { return Shows(Way::Subscribe); }
    bool hasOtherWays() const;
    void ShowOtherWays() { _showsAllWays = true; }

    void UseCommonRevive() { TryRevive(commonRevive); }
    void UseSuperRevive() { TryRevive(superRevive); }
    void UseSubscriptionRevive() { TryRevive(_subscriptionRevive); }
    void UseReviveForAds() { WatchAdvert().Detach(); }
    void ShowSubscriptionWindowAsync() { OfferSubscription().Detach(); }
    // Gives up, unless the player has revived.
    void Finish();

    TaskScope& GetTaskScope() const { return _tasks; }

    std::shared_ptr<ReviveOfferViewModel> commonRevive, superRevive; // none when not offered
    int32_t healthPercentage = 0;                                    // after an advert
    bool haveInactiveSubscription = false;
    std::shared_ptr<SecretPageLauncherViewModel> secretPageLauncher; // none without the meta game

private:
    enum class Way { Common, Advert, Super, Subscribe };

    float SecondsLeft() const { return _roomEnd.IsCancellationRequested() ? 0 : _secondsLeft; }
    void CountDown();
    bool IsOffered(Way way) const;
    // What he has comes first, then what costs nothing.
    Way BestWay() const;
    bool Shows(Way way) const { return IsOffered(way) && (_showsAllWays || way == BestWay()); }
    bool CanAct() const { return !_isAnswered && !_isBusy && !isExpired(); }
    // Pauses the match, and blocks all actions, until the result is disposed.
    Disposable Hold();
    int32_t CountUses(Ref<ReviveRef> revive) const; // in this run
    std::shared_ptr<ReviveOfferViewModel> FindOffer(Ref<ReviveRef> revive) const;
    void AddToBar(BarItems& barItems);
    void TryRevive(const std::shared_ptr<ReviveOfferViewModel>& offer);
    void Revive(Ref<ReviveRef> revive);
    Async<> OfferCurrency(Ref<InventoryRef> item, int64_t count);
    Async<> WatchAdvert();
    Async<> OfferSubscription();

    Contexts& _contexts;
    const CancellationToken _roomEnd; // the contexts are gone after it
    const float _duration;            // seconds; 0 for no limit
    float _secondsLeft = _duration;
    Disposable _countdown;
    std::shared_ptr<ReviveOfferViewModel> _subscriptionRevive;
    std::optional<StoreProductInteractor::Offer> _adsProduct;
    bool _isBusy = false, _isAnswered = false, _isReviveUsed = false, _showsAllWays = false;
    Disposable _barItems; // their redirects point to this
    mutable TaskScope _tasks;
};
DESCRIBED(ReviveCommonViewModel)
using IReviveCommonViewModel = ReviveCommonViewModel;

} // namespace Gameplay
