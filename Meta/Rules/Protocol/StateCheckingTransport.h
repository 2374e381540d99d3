#pragma once
#include "Current/GameState.h"
#include "Json/JSONCodec.h"
#include "Rules/Protocol/IServerProtocolTransport.h"

namespace Kvd::ServerProtocol {

// Compares the client's state with that of each answer that brings one.
class StateCheckingTransport final : public IServerProtocolTransport {
public:
    using ClientState = std::function<std::shared_ptr<const GameState>()>;
    using Check = std::function<void(const String& command, const GameState& client, const GameState& server)>;

    // Compares the states around each command, but for the exempt ones.
    StateCheckingTransport(std::shared_ptr<IServerProtocolTransport> transport, std::shared_ptr<JSON::IJSON> json,
        ClientState clientState, Check check, std::vector<String> exempt)
        : _transport(std::move(transport)), _json(std::move(json)), _clientState(std::move(clientState)),
          _check(std::move(check)), _exempt(std::move(exempt)) {}

    Async<OwnedValue> SendMessage(String command, Any parameters, TypeFunction response) override;

private:
    std::shared_ptr<IServerProtocolTransport> _transport;
    std::shared_ptr<JSON::IJSON> _json;
    ClientState _clientState;
    Check _check;
    std::vector<String> _exempt;
};

} // namespace Kvd::ServerProtocol
