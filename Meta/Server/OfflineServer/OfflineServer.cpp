#include "Server/OfflineServer/OfflineServer.h"

#include "BuildTag/BuildInfo.h"
#include "Current/GameState.h"
#include "Files/AtomicFile.h"
#include "Files/Guid.h"
#include "Records/GameConfig.h"
#include "Rules/Conditions/GeoIpRules.h"
#include "Rules/Protocol/ApplyPromoCodeDto.h"
#include "Rules/Protocol/CheatTemplatesDto.h"
#include "Server/OfflineServer/OfflineServerHandlers.h"
#include "Text/Format.h"

namespace Kvd::ServerProtocol::Offline {

using namespace ServerNotifications;
using namespace Features::CheatTemplates::ServerProtocol;

constexpr const char* StartSessionCommand = "startSession";
constexpr const char* ResetCommand = "cheat/state/reset";
constexpr const char* HeartBeatCommand = "timeMetricsServerProtocolHeartBeat";

struct ResetStateParametersDto {};
DESCRIBED(ResetStateParametersDto)
DESCRIBE(ResetStateParametersDto)

// The time that the command in hand brought along.
class OfflineServer::RequestTimeContext final : public ITimeContext {
public:
    DateTime utcTime() const override { return time; }
    void ResetValidTime() override {}

    DateTime time;
};

OfflineServer::OfflineServer(std::shared_ptr<const IReference> reference, std::shared_ptr<JSON::IJSON> json,
    std::shared_ptr<OfflineSaveStorage> saves, std::shared_ptr<ITimeContext> clock, bool isStateCheckerEnabled)
    : playerId(saves->playerId()), _reference(std::move(reference)), _json(std::move(json)), _saves(std::move(saves)),
      _clock(std::move(clock)), _isStateCheckerEnabled(isStateCheckerEnabled),
      _requestTime(std::make_shared<RequestTimeContext>()) {
    handlers.Add<StartSessionParameters>(StartSessionCommand,
        [this](PlayRules& rules, const auto& parameters) { return StartSession(rules, parameters); });
    handlers.Add<CheckIdNotificationsParameters>("checkIdNotifications", [this](PlayRules& rules, const auto&) {
        for (const Hook& hook : _beforeNotifications) hook(rules);
        ConfirmReceived(*rules.gameState);
        CheckIdNotificationsResponsePayload answer;
        for (const Waiting& each : _waiting) answer.idNotifications.Add(each.notification);
        return answer;
    });
    handlers.Add<ConsumeIdNotificationParameters>(
        "consumeIdNotification", [this](PlayRules& rules, const auto& parameters) {
        Consume(rules, parameters.notificationId);
        return DefaultCustomMessageResponsePayload();
    });
    // The state is a new one already.
    handlers.Add<ResetStateParametersDto>(
        ResetCommand, [](PlayRules&, const auto&) { return DefaultTemplatesResponseDto(); });
    // The player plays offline already.
    handlers.Add<UpdateParameters>("offline-mode", [](PlayRules&, const auto&) { return String(""); });
    handlers.Add<Features::PromoCode::ApplyPromoCodeParametersDto>(
        "aplyPromocode", [](PlayRules&, const auto&) -> DefaultCustomMessageResponsePayload {
        throw NotSupportedException("Promo codes not implemented for offline");
    });
    handlers.Add<GetTemplatesParametersDto>(
        CheatTemplatesServerCommands::getTemplates, [](PlayRules&, const auto&) { return GetTemplatesResponseDto(); });
    OfflineServerHandlers::AddAll(*this);
}

std::string OfflineServer::HandleServerCommand(
    const String& command, std::string_view parameters, DateTime clientUtcTime, bool checksTime) {
    const DateTime serverUtcTime = _clock->utcTime();
    const TimeSpan ahead = serverUtcTime - clientUtcTime;
    if (checksTime && std::max(ahead, -ahead) > Tolerance()) {
        // A session starts all the same, at the right time.
        if (command != StartSessionCommand)
            throw InvalidOperationException(
                Format("Time is out of sync for {0} secs where client time is {1} and server time is {2}",
                    ahead.TotalSeconds(), clientUtcTime, serverUtcTime));
        clientUtcTime = serverUtcTime;
    }
    const auto current = [this] { return std::pair(_rules.get(), _rules ? _rules->version() : 0); };
    const auto before = current();
    try {
        const OwnedValue answer = Run(command, parameters, clientUtcTime);
        if (!_consumedId.IsNull()) ConfirmReceived(*_rules->gameState);
        return _json->Encode(*answer.get_deleter().type, answer.get());
    } catch (...) {
        _consumedId = nullptr;
        if (current() != before) {
            _rules = nullptr;
            _saves->Forget();
        }
        throw;
    }
}

OwnedValue OfflineServer::Run(const String& command, std::string_view text, DateTime clientUtcTime) {
    const Type& type = handlers.ParametersOf(command);
    OwnedValue parameters = type.Create();
    _json->Decode(text, type, parameters.get());

    _requestTime->time = clientUtcTime;
    const bool isNew = command == ResetCommand;
    std::shared_ptr<GameState> state = isNew ? nullptr : _saves->Load();
    const bool resumesSave = state && command == StartSessionCommand;
    if (!state) {
        if (!isNew && command != StartSessionCommand) throw InvalidOperationException("There is no saved game.");
        state = std::make_shared<GameState>(GameState::Create(_clock->utcTime()));
    }
    if (resumesSave) CheckSave();
    UseState(state);
    OwnedValue answer = handlers.Handle(*_rules, command, std::move(parameters));

    state->lastRequestTime = clientUtcTime;
    TimeMetricsState& metrics = state->timeMetricsState;
    if (metrics.lastHeartbeatTime > DateTime::UnixEpoch && metrics.lastHeartbeatTime < clientUtcTime)
        metrics.totalTimeInGame = metrics.totalTimeInGame + (clientUtcTime - metrics.lastHeartbeatTime);
    metrics.lastHeartbeatTime = clientUtcTime;
    if (command != HeartBeatCommand) _saves->Save(state);
    // The client goes on from a text, in which times are shorter and the rows of tables stand close together. So does
    // the server, and at once: the file may vanish.
    if (command == StartSessionCommand) {
        _saves->Forget();
        _saves->Load();
    }

    void* const base = answer.get_deleter().type->Cast(answer.get(), TypeOf<BaseResponseWithGameState>());
    if (_isStateCheckerEnabled && base && command != StartSessionCommand)
        static_cast<BaseResponseWithGameState*>(base)->gameState = state;
    return answer;
}

// A save that the rules refuse would lock the game for good. Rules that refuse a new state, too, are at fault
// themselves.
void OfflineServer::CheckSave() {
    const auto start = [this](std::shared_ptr<GameState> state) {
        PlayRules rules(std::move(state), _reference, _requestTime, std::make_shared<IGameAnalytics>());
        rules.StartSession();
        rules.Update();
    };
    _saves->Forget(); // the trial runs on a copy of its own
    const std::shared_ptr<GameState> copy = _saves->Load();
    _saves->Forget();
    try {
        if (copy) start(copy);
    } catch (const Exception&) {
        start(std::make_shared<GameState>(GameState::Create(_clock->utcTime())));
        _saves->PutAside(std::current_exception());
    }
}

void OfflineServer::UseState(std::shared_ptr<GameState> state) {
    if (_rules && _rules->gameState == state) return;
    _rules =
        std::make_unique<PlayRules>(std::move(state), _reference, _requestTime, std::make_shared<IGameAnalytics>());
}

StartSessionResponsePayload OfflineServer::StartSession(PlayRules& rules, const StartSessionParameters& parameters) {
    GameState& state = *rules.gameState;
    state.currentDeviceName = parameters.deviceName;
    state.currentPlatform = parameters.platform;
    state.currentPartner = parameters.partner;
    TimeMetricsState& metrics = state.timeMetricsState;
    if (metrics.lastSessionStartTime <= DateTime::UnixEpoch) metrics.lastSessionStartTime = rules.utcTime();

    for (const Hook& hook : _beforeSession) hook(rules);
    rules.StartSession();
    rules.Get<GeoIpRules>().SetLocale(parameters.locale);
    rules.Get<GeoIpRules>().SetGeoLocation(parameters.geoLocation);
    rules.Update();
    metrics.lastHeartbeatTime = rules.utcTime(); // the time between two sessions is not spent in the game

    StartSessionResponsePayload answer;
    answer.data = rules.gameState;
    answer.serverTime = _clock->utcTime();
    answer.bksBuildTag = EngineBuildSystem::BuildInfo::buildTag();
    return answer;
}

void OfflineServer::AddNotification(std::shared_ptr<IServerNotification> notification, NotificationSource source) {
    if (!notification->notificationId.IsNullOrEmpty())
        throw InvalidDataException("notificationId should not be set externally");
    for (const Waiting& each : _waiting)
        if (!source.id.IsNull() && each.source.id == source.id) return;
    notification->notificationId = NewGuid();
    _waiting.Add({std::move(notification), std::move(source)});
}

void OfflineServer::Consume(PlayRules& rules, const String& notificationId) {
    for (const auto& [notification, source] : _waiting)
        if (notification->notificationId == notificationId) {
            if (!_middlewares.Handle({rules, *notification}).isHandled)
                throw NotSupportedException("Nobody knows " + TypeOf(*notification).name);
            rules.Update();
            if (!source.id.IsNull()) rules.gameState->serverGameState.received.Add(source.id);
            _consumedId = notificationId;
            return;
        }
    String ids = "";
    for (const Waiting& each : _waiting)
        ids = ids + (ids.IsNullOrEmpty() ? "" : ", ") + each.notification->notificationId;
    throw InvalidOperationException(
        Format("Can not consume {0}. Existing pending transactions: {1}", notificationId, ids));
}

void OfflineServer::ConfirmReceived(const GameState& saved) {
    List<std::function<void()>> confirmations;
    _waiting.RemoveIf([&](const Waiting& each) {
        const bool isKnown = !each.source.id.IsNull() && saved.serverGameState.received.Contains(each.source.id);
        if (isKnown) confirmations.Add(each.source.confirm);
        return isKnown || each.notification->notificationId == _consumedId;
    });
    _consumedId = nullptr;
    if (confirmations.IsEmpty()) return;
    // The command has succeeded, whatever happens now. A source must not forget its payment before the save is on the
    // disk.
    Guard([&] {
        AtomicFile::SyncFolders();
        for (const auto& confirm : confirmations) Guard(confirm);
    });
}

TimeSpan OfflineServer::Tolerance() const {
    const int32_t seconds = _reference->GetAll<GameConfigRef>()[0]->offlineServerTimeOutOfSyncThresholdSeconds;
    return (seconds ? seconds : 300) * TimeSpan::Second;
}

} // namespace Kvd::ServerProtocol::Offline
