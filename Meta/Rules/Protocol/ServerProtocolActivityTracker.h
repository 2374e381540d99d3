#pragma once
#include "Rules/Protocol/ServerProtocolCommandLogger.h"

namespace Kvd::Meta::Protocol {

// Records when the client and its server last exchanged messages, for the service that keeps the connection alive.
class ServerProtocolActivityTracker final : public IServerProtocolTransport {
public:
    ServerProtocolActivityTracker(std::shared_ptr<IServerProtocolTransport> transport, std::function<double()> seconds)
        : _transport(std::move(transport)), _seconds(std::move(seconds)) {}

    Async<OwnedValue> SendMessage(String command, Any parameters, TypeFunction response) override {
        lastTransceiveTime = _seconds();
        if (logger) logger->RecordCommand(command, parameters);
        OwnedValue answer = co_await _transport->SendMessage(std::move(command), std::move(parameters), response);
        lastReceiveTime = _seconds();
        co_return std::move(answer);
    }

    // Returns the time of its steady clock, in seconds.
    double now() const { return _seconds(); }

    // Times on that clock when the last message was sent or received, and received; none before the first.
    std::optional<double> lastTransceiveTime, lastReceiveTime;
    std::shared_ptr<IServerProtocolCommandLogger> logger; // optional

private:
    std::shared_ptr<IServerProtocolTransport> _transport;
    std::function<double()> _seconds;
};

} // namespace Kvd::Meta::Protocol
