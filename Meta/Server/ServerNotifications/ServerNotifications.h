#pragma once
#include "DI/MiddlewareRegistry.h"
#include "Rules/MetaModel.h"
#include "Rules/Protocol/IServerProtocol.h"
#include "Tasks/Cancellation.h"
#include "Types/Disposable.h"
#include "Types/Set.h"

namespace Kvd::ServerNotifications::Model {

using Features::Middleware::IMiddleware;

// Whether a match runs, and not only waits.
struct IsGameplayStartedAndNotPaused : std::function<bool()> {
    using function::function;
};

// Polls the server every minute for notifications to the player, except during a match, and lets the handlers apply
// each one here. The server then applies it to its own state. What fails is tried again.
class ServerNotifications final : public IDisposable, public std::enable_shared_from_this<ServerNotifications> {
public:
    ServerNotifications(std::shared_ptr<MetaModel> meta, std::shared_ptr<IServerProtocol> server,
        IsGameplayStartedAndNotPaused isInMatch)
        : _meta(std::move(meta)), _server(std::move(server)), _isInMatch(std::move(isInMatch)) {}

    void RegisterMiddleware(std::shared_ptr<IMiddleware<ServerNotificationContext>> middleware) {
        _middlewares.Register(std::move(middleware));
    }
    // Starts to track the products, until it is disposed.
    void Init() { TrackProducts().Detach(); }
    void Dispose() override { _end.Cancel(); }

    // Polls at once and then every five seconds, until something comes or a minute is over.
    void StartEscalatedTracking();
    void StopEscalatedTracking() { _fastWaitsLeft = 0; }
    // Polls once, right now. An error is only logged.
    Async<> Poll();

private:
    Async<> TrackProducts();
    Async<> Check();
    Async<> Apply(std::shared_ptr<IServerNotification> notification);

    std::shared_ptr<MetaModel> _meta;
    std::shared_ptr<IServerProtocol> _server;
    IsGameplayStartedAndNotPaused _isInMatch;
    Features::Middleware::MiddlewareRegistry<ServerNotificationContext> _middlewares;
    Set<String> _underWay, _applied; // their ids
    int32_t _secondsLeft = 0, _fastWaitsLeft = 0;
    CancellationSource _end;
};

} // namespace Kvd::ServerNotifications::Model
