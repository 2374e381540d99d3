#pragma once
#include "Adverts/AdShowModel.h"
#include "Adverts/IdfaTrackingService.h"
#include "Store/StorePricePlugin.h"

namespace Kvd::Advertising {

// Locks the screens during a purchase for an advert, and tells the player when the advert was not completed.
struct IRewardedAdEventsNotifier {
    virtual ~IRewardedAdEventsNotifier() = default;

    virtual void NotifyPurchaseForAdStarted() = 0;
    virtual void NotifyPurchaseForAdEnded() = 0;
    virtual void NotifyIncompleteAdShow() = 0;
};

} // namespace Kvd::Advertising

namespace Kvd::Store::Model {

// Sells for a rewarded advert. The pending reward is saved before the advert starts, and validated or cancelled when
// it ends.
class StoreAdPricePlugin final : public AbstractStorePricePlugin<AdsPriceRef>, public IDisposable {
public:
    StoreAdPricePlugin(std::shared_ptr<MetaModel> meta, std::shared_ptr<IClientGameAnalytics> analytics,
        std::shared_ptr<IAdShowModel> ads, std::shared_ptr<Advertising::IRewardedAdEventsNotifier> notifier,
        std::shared_ptr<IIdfaTrackingService> tracking);
    void Dispose() override;

    bool CanPurchaseInGamePlay() const override { return _ads->IsGameplayPurchaseEnabled(); }

private:
    CanBuyErrorCode CanTakePrice(const AdsPriceRef& price) const override;
    Async<bool> StartBuyTransaction(StoreProductId productId) override;
    void OnAdEnded(const Advertising::Model::AdShowEndInfo& end) const;

    const std::shared_ptr<IAdShowModel> _ads;
    const std::shared_ptr<Advertising::IRewardedAdEventsNotifier> _notifier;
    const std::shared_ptr<IIdfaTrackingService> _tracking;
    CancellationSource _lifetime;
    Disposable _ends;
};

} // namespace Kvd::Store::Model
