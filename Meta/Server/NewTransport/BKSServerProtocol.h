#pragma once
#include "Server/NewTransport/OnlineServerProtocolTransport.h"

namespace Kvd::Meta::Protocol {

// Doesn't send updates of the rules: the next command tells the backend of them, and it then does the same.
class BKSServerProtocol final : public IServerProtocolTransport {
public:
    // Sends through `transport`, which ends in `backend`.
    BKSServerProtocol(
        std::shared_ptr<IServerProtocolTransport> transport, std::shared_ptr<OnlineServerProtocolTransport> backend)
        : _transport(std::move(transport)), _backend(std::move(backend)) {}

    Async<OwnedValue> SendMessage(String command, Any parameters, TypeFunction response) override {
        if (command != "update")
            co_return co_await _transport->SendMessage(std::move(command), std::move(parameters), response);
        _backend->NoteRulesUpdate();
        co_return response().Create();
    }

private:
    std::shared_ptr<IServerProtocolTransport> _transport;
    std::shared_ptr<OnlineServerProtocolTransport> _backend;
};

} // namespace Kvd::Meta::Protocol
