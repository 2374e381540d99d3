#pragma once
#include "DI/MiddlewareRegistry.h"
#include "Json/JSONCodec.h"
#include "Rules/Protocol/ServerHandlers.h"
#include "Rules/Protocol/ServerNotification.h"
#include "Rules/Protocol/StartSession.h"
#include "Server/OfflineServer/OfflineSaveStorage.h"

namespace Kvd::ServerProtocol::Offline {

using Features::Middleware::IMiddleware;
using ServerNotifications::ServerNotificationContext;

// Offers something to the player, in each run of the program until `confirm` says that it has come.
struct NotificationSource {
    String id; // the same in each run
    std::function<void()> confirm;
};

// The server of an offline player, within the game. It runs each command on a state of its own and saves that. A
// command that fails changes nothing: if it has begun to, the next one starts from what was saved. Otherwise the state
// stays, as rows that are read anew stand in another order than the client's.
class OfflineServer {
public:
    // The clock gives the server's time in UTC. With the check on, answers bring the server's state along.
    OfflineServer(std::shared_ptr<const IReference> reference, std::shared_ptr<JSON::IJSON> json,
        std::shared_ptr<OfflineSaveStorage> saves, std::shared_ptr<ITimeContext> clock, bool isStateCheckerEnabled);
    OfflineServer(const OfflineServer&) = delete;

    // Runs a command at the client's time and returns the answer, both as JSON. If asked to, it compares the clocks.
    std::string HandleServerCommand(
        const String& command, std::string_view parameters, DateTime clientUtcTime, bool checksTime);

    // Keeps the notification until the client has seen and consumed it, and gives it an id. What comes from a source
    // reaches the player once, whatever fails, and is confirmed when that is saved.
    void AddNotification(std::shared_ptr<IServerNotification> notification, NotificationSource source = {});
    void RegisterServerNotificationMiddleware(std::shared_ptr<IMiddleware<ServerNotificationContext>> middleware) {
        _middlewares.Register(std::move(middleware));
    }

    using Hook = std::function<void(PlayRules& rules)>;
    // Runs before the rules start a session, and may change the state: what a backend does while the player is away.
    void AddBeforeSession(Hook hook) { _beforeSession.push_back(std::move(hook)); }
    // Runs when the client asks for notifications, and may add some. It must not change the state.
    void AddBeforeNotifications(Hook hook) { _beforeNotifications.push_back(std::move(hook)); }

    String playerId; // of the only player; that of his save, unless he has another

    ServerHandlers handlers{true};

private:
    class RequestTimeContext;

    OwnedValue Run(const String& command, std::string_view parameters, DateTime clientUtcTime);
    void CheckSave();
    void UseState(std::shared_ptr<GameState> state);
    StartSessionResponsePayload StartSession(PlayRules& rules, const StartSessionParameters& parameters);
    void Consume(PlayRules& rules, const String& notificationId);
    // The saved state says that the player has got them.
    void ConfirmReceived(const GameState& saved);
    TimeSpan Tolerance() const;

    std::shared_ptr<const IReference> _reference;
    std::shared_ptr<JSON::IJSON> _json;
    std::shared_ptr<OfflineSaveStorage> _saves;
    std::shared_ptr<ITimeContext> _clock;
    bool _isStateCheckerEnabled;

    std::vector<Hook> _beforeSession, _beforeNotifications;
    std::shared_ptr<RequestTimeContext> _requestTime;
    std::unique_ptr<PlayRules> _rules; // over the state in use

    Features::Middleware::MiddlewareRegistry<ServerNotificationContext> _middlewares;
    struct Waiting {
        std::shared_ptr<IServerNotification> notification;
        NotificationSource source;
    };
    List<Waiting> _waiting;
    String _consumedId; // by the command that runs
};

} // namespace Kvd::ServerProtocol::Offline

using Kvd::ServerProtocol::Offline::OfflineServer;
