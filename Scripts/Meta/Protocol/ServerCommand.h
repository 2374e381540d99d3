#pragma once
#include "Meta/PlayRules.h"

namespace Kvd::ServerProtocol {

// A command as client and server know it: its name, the records that go there and back, and the rule that it stands
// for. One object for each command of the game, alive as long as the program.
struct ServerCommand {
    ServerCommand(std::string_view feature, std::string_view operation, TypeFunction parameters, TypeFunction response,
        OwnedValue (*run)(PlayRules& rules, const void* parameters));

    static const ServerCommand* First();

    // "dailyBonusServerProtocolClaimDay"
    const String name;
    const bool isCheat;
    const TypeFunction parameters, response;
    // Runs the rule alone.
    OwnedValue (*const run)(PlayRules& rules, const void* parameters);
    const ServerCommand* const next;
};

} // namespace Kvd::ServerProtocol
