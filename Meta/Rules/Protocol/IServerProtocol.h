#pragma once
#include "Rules/Protocol/IServerProtocolTransport.h"
#include "Rules/Protocol/ServerNotification.h"
#include "Rules/Protocol/StartSession.h"

namespace Kvd::Meta::Protocol {

// What the client asks of its server besides the commands of players. The server may be one on the net or in this
// program: the transport knows.
class IServerProtocol {
public:
    explicit IServerProtocol(std::shared_ptr<IServerProtocolTransport> transport) : _transport(std::move(transport)) {}

    // The player's state as the server has it.
    Async<StartSessionResponsePayload> StartSession(StartSessionParameters parameters);
    Async<List<std::shared_ptr<IServerNotification>>> CheckIdNotifications();
    Async<> ConsumeIdNotification(String notificationId);
    // Lets the server's rules do what has become due.
    Async<> Update();
    // Turns the account into one that plays on this device alone.
    Async<> RequestOfflineModeAccount();

private:
    std::shared_ptr<IServerProtocolTransport> _transport;
};

} // namespace Kvd::Meta::Protocol

using Kvd::Meta::Protocol::IServerProtocol;
