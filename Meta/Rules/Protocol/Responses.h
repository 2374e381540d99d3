#pragma once
#include "Current/Forward.h"
#include "Types/Describe.h"

namespace Kvd::ServerProtocol {

// What the server answers to a command. It can bring the server's copy of the player's state to compare.
struct BaseResponseWithGameState {
    std::shared_ptr<GameState> gameState;

protected:
    ~BaseResponseWithGameState() = default;
};
DESCRIBED(BaseResponseWithGameState)

struct DefaultCustomMessageResponsePayload : BaseResponseWithGameState {};
DESCRIBED(DefaultCustomMessageResponsePayload)

// The response to a player's command, with what the rule returned.
template<class T> struct CommandResponse : BaseResponseWithGameState {
    T result{};
};
template<> struct CommandResponse<void> : BaseResponseWithGameState {};

template<class T> const Type& DescribeType(Tag<CommandResponse<T>>) {
    using Self = CommandResponse<T>;
    static const Type& type = []() -> const Type& {
        TypeBuilder builder(FullName<Self>(), "CommandResponse", ClassShape<Self>());
        builder BASE(BaseResponseWithGameState);
        if constexpr (!std::is_void_v<T>) builder FIELDS(result);
        return builder.Done();
    }();
    return type;
}

// An answer as it is handed on, whatever its type.
template<class Response> OwnedValue Own(Response response) {
    OwnedValue owned = TypeOf<Response>().Create();
    *static_cast<Response*>(owned.get()) = std::move(response);
    return owned;
}

} // namespace Kvd::ServerProtocol
