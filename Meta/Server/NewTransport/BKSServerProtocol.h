#pragma once
#include "Server/NewTransport/OnlineServerProtocolTransport.h"

namespace Kvd::Meta::Protocol {

// Keeps updates of the rules to itself: the backend is told of them with the next command, and does the same then.
class BKSServerProtocol final : public IServerProtocolTransport {
public:
    // What is sent goes by the first one, which leads to the second.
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
