#pragma once
#include "Rules/PlayRules.h"
#include "Types/Registered.h"

namespace Kvd::ServerProtocol {

// A command that client and server share: its name, the records that go there and back, and the rule that it runs. Each
// command has one static object, with a name like "dailyBonusServerProtocolClaimDay".
struct ServerCommand : Registered<ServerCommand> {
    ServerCommand(std::string_view feature, std::string_view operation, TypeFunction parameters, TypeFunction response,
        OwnedValue (*run)(PlayRules& rules, const void* parameters));

    const bool isCheat;
    const TypeFunction parameters, response;
    // Runs the rule alone.
    OwnedValue (*const run)(PlayRules& rules, const void* parameters);
};

} // namespace Kvd::ServerProtocol
