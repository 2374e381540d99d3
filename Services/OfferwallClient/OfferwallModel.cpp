#include "OfferwallClient/OfferwallModel.h"

#include "Offerwall/OfferwallRules.h"
#include "Records/GameConfig.h"
#include "Scene/Application.h"
#include "Streams/Tasks.h"

namespace Kvd::Features::Offerwall::Model {

static constexpr const char* PlacementName = "Offerwall";

OfferwallModel::OfferwallModel(std::shared_ptr<MetaModel> meta, std::shared_ptr<KvdTapjoy::Tapjoy> sdk,
    std::shared_ptr<EnvironmentState> environment, Jub::DI::Keyed<String, "playerId"> playerId,
    std::shared_ptr<IClientGameAnalytics> analytics)
    : _meta(std::move(meta)), _sdk(std::move(sdk)), _analytics(std::move(analytics)),
      _apiKey(environment->GetTapjoySettingsOrDefault().apiKey) {
    if (!_apiKey.IsNull() && _apiKey.View().find_first_not_of(" \t\r\n") != std::string_view::npos)
        LogIn(playerId.value);
}

Ref<OfferwallConfigRef> OfferwallModel::configRef() const { return _meta->rules.configRef.offerwallConfigRef; }

void OfferwallModel::Dispose() {
    _events.Dispose();
    _tasks.End();
}

void OfferwallModel::Set(bool& flag, bool value) const {
    flag = value;
    _meta->NotifyChanged();
}

void OfferwallModel::LogIn(const String& userId) {
    _events.Add(_sdk->OnConnectSuccess.Take(1).Subscribe([this] {
        Set(_isLoggingIn, false);
        Load();
    }));
    _events.Add(_sdk->OnConnectFailure.Subscribe([this] {
        if (_isLoggingIn && _reconnections++ < configRef()->connectRetryCount)
            Retry([this] { _sdk->Connect(_apiKey); }).Detach();
    }));
    _events.Add(_sdk->OnContentReady.Subscribe([this] {
        if (std::exchange(_isLoading, false)) Set(_isAvailable, true);
    }));
    _events.Add(_sdk->OnRequestFailure.Subscribe([this](const String&) {
        if (_isLoading) Retry([this] { _sdk->RequestContent(PlacementName); }).Detach();
    }));
    _sdk->SetUserID(userId);
    _sdk->SetDebugEnabled(configRef()->debugEnabled);
    Set(_isLoggingIn, true);
    _sdk->Connect(_apiKey);
}

Async<> OfferwallModel::Retry(std::function<void()> attempt) {
    co_await Application::Get().DelayUnscaled(configRef()->reconnectDelay.TotalSeconds());
    attempt();
}

void OfferwallModel::Load() {
    if (_isLoading) throw InvalidOperationException("Already loading something");
    Set(_isLoading, true);
    _sdk->RequestContent(PlacementName);
}

Async<> OfferwallModel::ShowOfferwall(Ref<StoreProductRef> product) {
    if (_isShowing) throw InvalidOperationException("Already showing something");
    Set(_isAvailable, false);
    if (!_sdk->IsContentReady())
        throw InvalidOperationException("Tapjoy content is not ready, dropping offerwall availability");
    Set(_isShowing, true);
    _analytics->LogAdDisplayOfferwall(product);
    const Async<Unit> dismissal = First<Unit>(_sdk->OnContentDismiss);
    _sdk->ShowContent();
    co_await dismissal;
    Set(_isShowing, false);
    Load();
}

void OfferwallModel::OnOfferwallNotification(const OfferwallNotification& notification) const {
    _analytics->LogAdConversionOfferwall("Tapjoy");
    _meta->rules.Get<OfferwallRules>().ApplyTransaction(notification.notificationId, notification.amount);
}

CanBuyErrorCode StoreOfferwallPricePlugin::CanTakePrice(const OfferwallPriceRef&) const {
    if (_offerwall->isLoggingIn()) return CanBuyErrorCode::IapLoading;
    if (!_offerwall->isAvailable()) return CanBuyErrorCode::Unavailable;
    if (_offerwall->isLoading()) return CanBuyErrorCode::IapLoading;
    return _offerwall->isShowing() ? CanBuyErrorCode::Processing : CanBuyErrorCode::None;
}

Async<bool> StoreOfferwallPricePlugin::StartBuyTransaction(StoreProductId productId) {
    const Ref<StoreProductRef> product = catalogRules.GetProductRef(productId);
    analytics->LogAdClickedOfferwall(product);
    co_await _offerwall->ShowOfferwall(product);
    co_return false;
}

} // namespace Kvd::Features::Offerwall::Model
