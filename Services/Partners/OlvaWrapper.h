#pragma once
#include "Files/Preferences.h"
#include "Partners/IPartnerSdk.h"
#include "Partners/PartnerSettings.h"
#include "Streams/ReactiveProperty.h"

namespace Kvd::Features::Olva {

struct ServerDataPayment {
    String transactionId, transactionIdentifier, developerPayload, userId;
    int64_t createTime = 0, expiresDate = 0;
    double paymentUsd = 0;
};
DESCRIBED(ServerDataPayment)

struct ServerDataBonus {
    String id, object_id;
    String code; // the JSON of a server operation
    int64_t cnt = 0;
};
DESCRIBED(ServerDataBonus)

// What the publisher's backend knows about the player.
struct ServerData {
    List<ServerDataPayment> Payments;
    Map<String, ServerDataBonus> Bonuses;
    int64_t serverTime = 0; // in Unix seconds
};
DESCRIBED(ServerData)

// The facade of the publisher's SDK.
class OlvaWrapper final : public std::enable_shared_from_this<OlvaWrapper> {
public:
    OlvaWrapper(std::shared_ptr<IPartnerSdk> sdk, std::shared_ptr<PartnerSettings> settings,
        std::shared_ptr<Preferences> preferences)
        : _sdk(std::move(sdk)), _settings(std::move(settings)), _preferences(std::move(preferences)) {}

    const String& appId() const { return _settings->OlvaAppId; }
    const String& userId() const { return _userId; }
    const String& deviceId() const { return _deviceId; }
    // The time of the publisher's server in Unix seconds; 0 when it is unknown.
    int64_t timeStamp() const { return _sdk->Call(OLVA::Modules::Service, "getServerTime").Integer(); }

    // Runs the age gate. Returns false when the player may not play.
    Async<bool> ShowCoppa();
    Async<> Init(bool isDmaEnabled, int32_t appsFlyerWaitForTcfSec);
    bool IsInitialized() const { return _sdk->Call(OLVA::Modules::Service, "isInitialized").Bool(); }
    void Login(const String& playerId);

    // The answer arrives in serverData().
    void LoadServerData() { _sdk->Call(OLVA::Modules::ServerData, "loadData"); }
    const ReadOnlyReactiveProperty<std::shared_ptr<const ServerData>>& serverData() const { return _serverData; }
    // When the newest server data arrived, in unscaled seconds.
    double lastServerDataUpdateTime() const { return _lastServerDataUpdateTime; }
    void ConfirmBonus(const String& bonusId) { _sdk->Call(OLVA::Modules::ServerData, "bonusInformer", bonusId); }

private:
    void OnServerDataLoaded(const String& json);

    std::shared_ptr<IPartnerSdk> _sdk;
    std::shared_ptr<PartnerSettings> _settings;
    std::shared_ptr<Preferences> _preferences;
    String _userId, _deviceId;
    ReactiveProperty<std::shared_ptr<const ServerData>> _serverData;
    double _lastServerDataUpdateTime = 0;
};
using IOlva = OlvaWrapper;

} // namespace Kvd::Features::Olva

using Kvd::Features::Olva::IOlva;
