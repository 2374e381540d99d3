#include "Rules/Protocol/IServerProtocol.h"

#include "Rules/Protocol/ServerHandlers.h"

namespace Kvd::Meta::Protocol {

using namespace ServerNotifications;
using Kvd::ServerProtocol::DefaultCustomMessageResponsePayload;
using Kvd::ServerProtocol::UpdateParameters;

Async<StartSessionResponsePayload> IServerProtocol::StartSession(StartSessionParameters parameters) {
    return _transport->Send<StartSessionResponsePayload>("startSession", std::move(parameters));
}

Async<List<std::shared_ptr<IServerNotification>>> IServerProtocol::CheckIdNotifications() {
    auto answer =
        _transport->Send<CheckIdNotificationsResponsePayload>("checkIdNotifications", CheckIdNotificationsParameters());
    co_return (co_await std::move(answer)).idNotifications;
}

Async<> IServerProtocol::ConsumeIdNotification(String notificationId) {
    co_await _transport->Send<DefaultCustomMessageResponsePayload>(
        "consumeIdNotification", ConsumeIdNotificationParameters{std::move(notificationId)});
}

Async<> IServerProtocol::Update() {
    co_await _transport->Send<DefaultCustomMessageResponsePayload>("update", UpdateParameters());
}

Async<> IServerProtocol::RequestOfflineModeAccount() { co_await _transport->Send<String>("offline-mode", nullptr); }

} // namespace Kvd::Meta::Protocol
