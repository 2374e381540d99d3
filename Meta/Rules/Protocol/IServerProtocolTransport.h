#pragma once
#include "Tasks/Async.h"
#include "Types/Any.h"

namespace Kvd::ServerProtocol {

// Brings commands to the server, wherever that is, in the order in which they are sent.
class IServerProtocolTransport {
public:
    virtual ~IServerProtocolTransport() = default;

    // Awaits the answer, a new object of that type. The parameters are a described record, or none.
    virtual Async<OwnedValue> SendMessage(String command, Any parameters, TypeFunction response) = 0;

    // Sends a message whose answer has a known type: transport.Send<LeaderboardResponse>("leaderboard", parameters)
    template<class Response> Async<Response> Send(String command, Any parameters) {
        return TakeAnswer<Response>(SendMessage(std::move(command), std::move(parameters), &TypeOf<Response>));
    }

private:
    template<class Response> static Async<Response> TakeAnswer(Async<OwnedValue> answer) {
        const OwnedValue response = co_await std::move(answer);
        co_return std::move(*static_cast<Response*>(response.get()));
    }
};

} // namespace Kvd::ServerProtocol

using Kvd::ServerProtocol::IServerProtocolTransport;
