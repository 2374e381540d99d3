#pragma once
#include "DI/Scope.h"
#include "OfferwallClient/Tapjoy.h"
#include "Records/Advertising.h"
#include "Rules/ClientGameAnalytics.h"
#include "Server/NewTransport/EnvironmentState.h"
#include "Server/OfflineServer/OfflineServerBank.h"
#include "Store/StorePricePlugin.h"

namespace Kvd::Features::Offerwall::Model {

using Iap::ServerNotifications::Portable::OfferwallNotification;

// Keeps the offerwall's SDK connected and its placement loaded. Without a key in the environment it stays unavailable.
class OfferwallModel final : public IDisposable {
public:
    OfferwallModel(std::shared_ptr<MetaModel> meta, std::shared_ptr<KvdTapjoy::Tapjoy> sdk,
        std::shared_ptr<EnvironmentState> environment, Jub::DI::Keyed<String, "playerId"> playerId,
        std::shared_ptr<IClientGameAnalytics> analytics);
    void Dispose() override;

    Ref<OfferwallConfigRef> configRef() const;
    bool isAvailable() const { return _isAvailable; }
    bool isLoggingIn() const { return _isLoggingIn; }
    bool isLoading() const { return _isLoading; }
    bool isShowing() const { return _isShowing; }

    // Finishes when the player has left the offerwall.
    Async<> ShowOfferwall(Ref<StoreProductRef> product);
    // Adds the credit to the client's pending rewards.
    void OnOfferwallNotification(const OfferwallNotification& notification) const;

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    void LogIn(const String& userId);
    void Load();
    Async<> Retry(std::function<void()> attempt);
    void Set(bool& flag, bool value) const;

    const std::shared_ptr<MetaModel> _meta;
    const std::shared_ptr<KvdTapjoy::Tapjoy> _sdk;
    const std::shared_ptr<IClientGameAnalytics> _analytics;
    const String _apiKey;
    bool _isAvailable = false, _isLoggingIn = false, _isLoading = false, _isShowing = false;
    int32_t _reconnections = 0;
    CompositeDisposable _events;
    mutable TaskScope _tasks;
};
using IOfferwallModel = OfferwallModel;

// Opens the offerwall in place of a payment. It never reports a purchase: credits arrive later, from the server.
class StoreOfferwallPricePlugin final : public AbstractStorePricePlugin<OfferwallPriceRef> {
public:
    StoreOfferwallPricePlugin(std::shared_ptr<MetaModel> meta, std::shared_ptr<IClientGameAnalytics> analytics,
        std::shared_ptr<IOfferwallModel> offerwall)
        : AbstractStorePricePlugin(std::move(meta), std::move(analytics)), _offerwall(std::move(offerwall)) {}

    bool CanPurchaseInGamePlay() const override { return _offerwall->configRef()->canPurchaseInGameplay; }

private:
    CanBuyErrorCode CanTakePrice(const OfferwallPriceRef&) const override;
    Async<bool> StartBuyTransaction(StoreProductId productId) override;

    const std::shared_ptr<IOfferwallModel> _offerwall;
};

} // namespace Kvd::Features::Offerwall::Model

using Kvd::Features::Offerwall::Model::IOfferwallModel;
