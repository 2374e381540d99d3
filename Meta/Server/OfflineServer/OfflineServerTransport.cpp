#include "Server/OfflineServer/OfflineServerTransport.h"

#include "Diagnostics/Log.h"

namespace Kvd::ServerProtocol::Offline {

Async<OwnedValue> OfflineServerTransport::SendMessage(String command, Any parameters, TypeFunction response) {
    try {
        const std::string sent = parameters.IsNull() ? "{}" : _json->Encode(parameters.GetType(), parameters.Data());
        const std::string answer =
            _server->HandleServerCommand(command, sent, _clock->utcTime(), !_isDeviceTimeTrusted());
        OwnedValue decoded = response().Create();
        _json->Decode(answer, response(), decoded.get());
        if (_logger) _logger->LogMessageSendSuccess(command, {});
        co_return std::move(decoded);
    } catch (const Exception& error) {
        LOG(Error, "{0} failed: {1}", command, error.Message());
        if (_logger) _logger->LogMessageSendError(command, {}, error.Message(), 0);
        throw;
    }
}

} // namespace Kvd::ServerProtocol::Offline
