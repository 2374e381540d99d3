#include "Rules/Protocol/ServerCommand.h"

namespace Kvd::ServerProtocol {

ServerCommand::ServerCommand(std::string_view feature, std::string_view operation, TypeFunction parameters,
    TypeFunction response, OwnedValue (*run)(PlayRules&, const void*))
    : Registered(String(feature) + "ServerProtocol" + operation), isCheat(operation.starts_with("Cheat_")),
      parameters(parameters), response(response), run(run) {}

} // namespace Kvd::ServerProtocol
