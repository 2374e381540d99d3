#pragma once
#include "Rules/Protocol/IServerProtocolTransport.h"
#include "Rules/Protocol/OperationLogger.h"
#include "Server/OfflineServer/OfflineServer.h"

namespace Kvd::ServerProtocol::Offline {

// Brings commands to the server in this program, as texts, as the net would. All is done when the call returns.
class OfflineServerTransport final : public IServerProtocolTransport {
public:
    // The clock is the client's. While the device's time is trusted, the server does not compare it with its own.
    OfflineServerTransport(std::shared_ptr<OfflineServer> server, std::shared_ptr<JSON::IJSON> json,
        std::shared_ptr<ITimeContext> clock, std::function<bool()> isDeviceTimeTrusted,
        std::shared_ptr<Meta::Protocol::IOperationLogger> logger = nullptr)
        : _server(std::move(server)), _json(std::move(json)), _clock(std::move(clock)),
          _isDeviceTimeTrusted(std::move(isDeviceTimeTrusted)), _logger(std::move(logger)) {}

    Async<OwnedValue> SendMessage(String command, Any parameters, TypeFunction response) override;

private:
    std::shared_ptr<OfflineServer> _server;
    std::shared_ptr<JSON::IJSON> _json;
    std::shared_ptr<ITimeContext> _clock;
    std::function<bool()> _isDeviceTimeTrusted;
    std::shared_ptr<Meta::Protocol::IOperationLogger> _logger;
};

} // namespace Kvd::ServerProtocol::Offline
