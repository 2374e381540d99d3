/*
 * Carries out a store purchase that is paid for by watching a rewarded advert. StartBuyTransaction
 * begins the purchase in the store, asks for tracking permission, starts the show and waits for
 * its end. The subscription made in the constructor settles the purchase in OnAdEnded, so the
 * waiting transaction only reports the outcome to its caller.
 */
#include "Adverts/StoreAdPricePlugin.h"

#include "Files/Guid.h"
#include "Streams/Tasks.h"

namespace Kvd::Store::Model {

using Advertising::Model::AdShowEndInfo;

StoreAdPricePlugin::StoreAdPricePlugin(std::shared_ptr<MetaModel> meta, std::shared_ptr<IClientGameAnalytics> analytics,
    std::shared_ptr<IAdShowModel> ads, std::shared_ptr<Advertising::IRewardedAdEventsNotifier> notifier,
    std::shared_ptr<IIdfaTrackingService> tracking)
    : AbstractStorePricePlugin(std::move(meta), std::move(analytics)), _ads(std::move(ads)),
      _notifier(std::move(notifier)), _tracking(std::move(tracking)),
      _ends(_ads->adShowEnded().Subscribe([this](const AdShowEndInfo& end) { OnAdEnded(end); })) {}

void StoreAdPricePlugin::Dispose() {
    _ends.Dispose();
    tasks.End();
    _lifetime.Cancel();
}

CanBuyErrorCode StoreAdPricePlugin::CanTakePrice(const AdsPriceRef& price) const {
    const bool isReady = _ads->GetAdStatus(price.placementRef) == Advertising::Model::AdStatus::Ready &&
                         !meta->rules.Get<AdShowRules>().HasCurrentAdShow();
    return isReady ? CanBuyErrorCode::None : CanBuyErrorCode::AdNotReady;
}

Async<bool> StoreAdPricePlugin::StartBuyTransaction(StoreProductId productId) {
    const Ref<AdsPriceRef> price = catalogRules.GetPrice(productId).As<AdsPriceRef>();
    if (!price) throw ArgumentException("The product must have AdsPriceRef price.", "productId");
    // With skipping enabled the purchase completes at once: no show is begun, no notifier is
    // called and no tracking permission is asked.
    if (_ads->IsSkipEnabled()) {
        store.BuyForAdsWithSkip(productId, AnalyticsDataOf(productId, NewGuid()));
        co_return true;
    }

    _notifier->NotifyPurchaseForAdStarted();
    // Runs on each way out from here, including an exception or a cancelled wait, so the screens
    // do not stay locked.
    const Disposable unlock([this] { _notifier->NotifyPurchaseForAdEnded(); });
    const AdShowId show = co_await store.BeginBuyForAds.Confirmed(productId, AnalyticsDataOf(productId));
    analytics->LogAdClicked(show, price->placementRef->name);
    const Async<> asking = _tracking->RequestIdfaTrackingIfRequired(IdfaRequestPlace::BeforeAdShow, _lifetime.Token());
    co_await asking.Ended();
    // The show has already begun in the store, so a failed or cancelled request must close it as
    // unsuccessful before leaving.
    if (asking.IsCanceled() || asking.IsFaulted()) {
        store.EndBuyForAds(show, false, "", std::nullopt);
        co_return false;
    }
    // The wait is set up before the show starts, so that an end reported during ShowRewardedAd is
    // not missed.
    Async<AdShowEndInfo> end = First(_ads->adShowEnded(), _lifetime.Token());
    _ads->ShowRewardedAd(show);
    co_return (co_await std::move(end)).isSucceeded;
}

// Handles each end that the model reports, whether or not a transaction is still waiting for it.
void StoreAdPricePlugin::OnAdEnded(const AdShowEndInfo& end) const {
    store.EndBuyForAds(
        end.adShowId, end.isSucceeded, Format("{0}", end.adShowId.id), Advertising::ToRevenueMicros(end.revenue));
    if (end.isSucceeded)
        _notifier->NotifyPurchaseForAdEnded();
    else
        _notifier->NotifyIncompleteAdShow();
}

} // namespace Kvd::Store::Model
