/*
 * Links commands into a list as they are constructed, the newest in front, for First and next to
 * walk.
 */
#include "Meta/Protocol/ServerCommand.h"

namespace Kvd::ServerProtocol {

namespace {

const ServerCommand* first = nullptr;

} // namespace

// An operation that begins with "Cheat_" makes the command a cheat, and the prefix stays in its
// name.
ServerCommand::ServerCommand(std::string_view feature, std::string_view operation, TypeFunction parameters,
    TypeFunction response, OwnedValue (*run)(PlayRules&, const void*))
    : name(String(feature) + "ServerProtocol" + operation), isCheat(operation.starts_with("Cheat_")),
      parameters(parameters), response(response), run(run), next(std::exchange(first, this)) {}

const ServerCommand* ServerCommand::First() { return first; }

} // namespace Kvd::ServerProtocol
