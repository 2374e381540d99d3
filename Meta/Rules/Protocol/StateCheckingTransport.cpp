#include "Rules/Protocol/StateCheckingTransport.h"

#include "Rules/Protocol/Responses.h"

namespace Kvd::ServerProtocol {

Async<OwnedValue> StateCheckingTransport::SendMessage(String command, Any parameters, TypeFunction response) {
    // The client goes on changing its state while the command is on its way.
    const std::shared_ptr<const GameState> client =
        std::ranges::find(_exempt, command) != _exempt.end() ? nullptr : _clientState();
    const std::string sent = client ? _json->Encode(*client) : "";
    OwnedValue answer = co_await _transport->SendMessage(command, std::move(parameters), response);
    const auto* base = static_cast<const BaseResponseWithGameState*>(
        response().Cast(answer.get(), TypeOf<BaseResponseWithGameState>()));
    if (client && base && base->gameState) _check(command, _json->Decode<GameState>(sent), *base->gameState);
    co_return std::move(answer);
}

} // namespace Kvd::ServerProtocol
