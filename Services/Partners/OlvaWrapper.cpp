#include "Partners/OlvaWrapper.h"

#include "Json/JSONCodec.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::Features::Olva {

using namespace OLVA;

DESCRIBE(ServerDataPayment,
    FIELDS(transactionId, transactionIdentifier, developerPayload, createTime, userId, expiresDate, paymentUsd))
DESCRIBE(ServerDataBonus, FIELDS(id, object_id, code, cnt))
DESCRIBE(ServerData, FIELDS(Payments, Bonuses, serverTime))

Async<bool> OlvaWrapper::ShowCoppa() {
    _sdk->Call(Modules::Coppa, "setUp", appId(), _settings->OlvaSecretKey);
    _sdk->Call(Modules::Coppa, "setParameters",
        Record("birthday", "custom_olvacoppa_birthday.html", "check", "custom_olvacoppa_check.html", "email",
            "custom_olvacoppa_email.html", "restrict", "custom_olvacoppa_restrict.html"));
    const NodeList resultAndError = co_await _sdk->Ask(Modules::Coppa, "showCoppaFlowIfNeed");
    co_return resultAndError[1].IsNull();
}

Async<> OlvaWrapper::Init(bool isDmaEnabled, int32_t appsFlyerWaitForTcfSec) {
    Node service = Record("appId", appId(), "appSecret", _settings->OlvaSecretKey, "platform", "ANDROID",
        "setDebuggable", false, "setTestDevice", false, "setCrashReportEnabled", false, "setPushIcon", nullptr,
        "setPushIconLarge", nullptr, "setDeferredPushStart", true, "setClearNotificationTrayEnabled", true,
        "setBillingSubstitution", nullptr, "setUserAnonymizationEnabled", false, "setAutomaticPaymentTracking", true,
        "setBillingVersionAtFirstRun", 1);
    NodeList externalSdks;
    externalSdks.Add(Record("devKey", _settings->AppsFlyerDevKey, "setAppInviteOneLink", nullptr, "setDebuggable",
        false, "setForwardMetricsEnabled", true, "setForwardPaymentsEnabled", true, "setUseDeviceIdAsUserId", false,
        "setWaitForCustomerUserIdEnabled", true, "setUnifiedDeepLinkingEnabled", true, "setUninstallMeasurementEnabled",
        false, "setWaitForTCF", isDmaEnabled ? appsFlyerWaitForTcfSec : 0));
    _sdk->Call(Modules::Service, "service", std::move(service), std::move(externalSdks),
        [weak = weak_from_this()](const String&, const NodeList& data) {
        if (const auto self = weak.lock()) self->OnServerDataLoaded(data[0].Text());
    });
    const NodeList openUdid = co_await _sdk->Ask(Modules::Device, "getOpenUDID");
    _deviceId = TextOf(openUdid[0]);
}

void OlvaWrapper::Login(const String& playerId) {
    _userId = playerId;
    _sdk->Call(Modules::Users, "setUserId", playerId);
    if (playerId.IsNullOrEmpty()) throw InvalidOperationException("Wrong call order, should first setUserId");
    _preferences->SetInt(playerId + "_olva_isFirstStart", 1);
}

void OlvaWrapper::OnServerDataLoaded(const String& json) {
    const auto data =
        std::make_shared<const ServerData>(JSON::JSONCodec({.ignoreUnknownIVars = true}).Decode<ServerData>(json));
    if (!_serverData.value() || _serverData.value()->serverTime < data->serverTime)
        _lastServerDataUpdateTime = Application::Get().GetTime().unscaled;
    _serverData.value(data);
}

} // namespace Kvd::Features::Olva
