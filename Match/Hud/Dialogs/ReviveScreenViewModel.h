#pragma once
#include "Hud/Dialogs/StoreProductInteractor.h"
#include "Records/GameplayConfig.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Gameplay {

// A revive that the player can pay now.
struct ReviveOfferViewModel {
    Ref<ReviveRef> revive;
    int32_t usedCount = 0; // picks the price
    int32_t healthPercentage = 0;
    String icon = ""; // of the currency
    int64_t price = 0;
};
DESCRIBED(ReviveOfferViewModel)

// Offers the revives of the run. It ends in exactly one ProcessReviveEvent or PlayerReviveCancelledEvent, the latter
// through Finish. In a run without the meta game, revives are free and unlimited.
class ReviveScreenViewModel final : public Kvd::Ibo::UI::RootDialog<> {
public:
    explicit ReviveScreenViewModel(Contexts& contexts);

    Kvd::Ibo::UI::DialogsStack dialogsStack() const override { return Kvd::Ibo::UI::DialogsStack::dialogsWithTopBar; }
    bool closeRequested() const override { return RootDialog::closeRequested() || _isAnswered || isExpired(); }

    bool haveTimeLimit() const { return _duration > 0; }
    int32_t secondsLeft() const;
    float timeLeftFraction() const;
    bool isReviveForAdsAvailable() const { return _adsProduct.has_value(); }
    bool haveReviveForActiveSubscription() const { return bool(_subscriptionRevive); }
    bool haveCommonRevive() const { return bool(commonRevive); }
    bool haveSuperRevive() const { return bool(superRevive); }

    void UseCommonRevive() { TryRevive(commonRevive); }
    void UseSuperRevive() { TryRevive(superRevive); }
    void UseSubscriptionRevive() { TryRevive(_subscriptionRevive); }
    void UseReviveForAds() { WatchAdvert().Detach(); }
    void ShowSubscriptionWindowAsync() { OfferSubscription().Detach(); }
    // Gives up, unless the player has revived. Call it when the screen is gone.
    void Finish();

    TaskScope& GetTaskScope() const { return _tasks; }

    std::shared_ptr<ReviveOfferViewModel> commonRevive, superRevive; // none when not offered
    bool haveInactiveSubscription = false;

private:
    bool isExpired() const { return haveTimeLimit() && !_isBuying && timeLeftFraction() == 0; }
    std::shared_ptr<ReviveOfferViewModel> FindOffer(Ref<ReviveRef> revive) const;
    void TryRevive(const std::shared_ptr<ReviveOfferViewModel>& offer);
    void Revive(Ref<ReviveRef> revive);
    Async<> WatchAdvert();
    Async<> OfferSubscription();

    Contexts& _contexts;
    const float _duration; // seconds; 0 for no limit
    const double _endTime; // unscaled
    std::shared_ptr<ReviveOfferViewModel> _subscriptionRevive;
    std::optional<StoreProductId> _adsProduct;
    bool _isAnswered = false, _isBuying = false;
    mutable TaskScope _tasks;
};
DESCRIBED(ReviveScreenViewModel)

} // namespace Gameplay
