#pragma once
#include "Rules/Protocol/IServerProtocolTransport.h"
#include "Rules/Protocol/ServerNotification.h"
#include "Rules/Protocol/StartSession.h"

namespace Kvd::Meta::Protocol {

// The client's requests to its server, besides the commands of players. The transport leads to a server on the net, or
// to the one in this program.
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
