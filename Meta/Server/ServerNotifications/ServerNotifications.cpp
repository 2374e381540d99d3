#include "Server/ServerNotifications/ServerNotifications.h"

#include "Diagnostics/Log.h"
#include "Scene/Application.h"

namespace Kvd::ServerNotifications::Model {

void ServerNotifications::StartEscalatedTracking() {
    _fastWaitsLeft = 12;
    _secondsLeft = 0;
}

Async<> ServerNotifications::TrackProducts() {
    const CancellationToken end = _end.Token();
    for (;;) {
        if (!_isInMatch()) co_await Poll();
        const bool isFast = _fastWaitsLeft > 0;
        if (isFast) _fastWaitsLeft--;
        for (_secondsLeft = isFast ? 5 : 60; _secondsLeft > 0; _secondsLeft--)
            co_await Application::Get().DelayUnscaled(1, end);
    }
}

Async<> ServerNotifications::Poll() {
    const Async<> check = Check();
    co_await check.Ended();
    if (check.IsFaulted()) LOG(Error, "Notifications can't be read: {0}", ErrorText(check.Error()));
}

Async<> ServerNotifications::Check() {
    const auto notifications = co_await _server->CheckIdNotifications();
    if (!notifications.IsEmpty()) _fastWaitsLeft = 0;
    for (const auto& notification : notifications) {
        _end.Token().ThrowIfCancellationRequested();
        const Async<> applied = Apply(notification);
        co_await applied.Ended();
        if (applied.IsFaulted()) LOG(Error, "A notification can't be applied: {0}", ErrorText(applied.Error()));
    }
}

Async<> ServerNotifications::Apply(std::shared_ptr<IServerNotification> notification) {
    // Two polls at once bring the same one twice, and the server refuses to consume it again.
    if (!_underWay.Add(notification->notificationId)) co_return;
    const Disposable ended([&] { _underWay.Remove(notification->notificationId); });
    // The player has it already when only the server's part has failed before.
    if (!_applied.Contains(notification->notificationId)) {
        if (!_middlewares.Handle({_meta->rules, *notification}).isHandled)
            throw NotSupportedException("Nobody knows " + TypeOf(*notification).name);
        _applied.Add(notification->notificationId);
        _meta->RequestRulesUpdate();
    }
    co_await _server->ConsumeIdNotification(notification->notificationId);
}

} // namespace Kvd::ServerNotifications::Model
