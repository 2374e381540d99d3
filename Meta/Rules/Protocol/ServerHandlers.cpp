#include "Rules/Protocol/ServerHandlers.h"

#include "Rules/Protocol/ServerCommand.h"

namespace Kvd::ServerProtocol {

DESCRIBE(UpdateParameters)

ServerHandlers::ServerHandlers(bool enableCheats) {
    for (const ServerCommand* command : ServerCommand::All())
        _handlers.Add(command->name, {command->parameters, [=](PlayRules& rules, const void* parameters) {
            if (command->isCheat && !enableCheats) throw InvalidOperationException("Cheats are not allowed");
            OwnedValue response = command->run(rules, parameters);
            rules.Update();
            return response;
        }});
    Add<UpdateParameters>("update", [](PlayRules& rules, const UpdateParameters&) {
        rules.Update();
        return DefaultCustomMessageResponsePayload();
    });
}

OwnedValue ServerHandlers::Handle(PlayRules& rules, const String& command, const Any& parameters) const {
    const Handler& handler = Find(command);
    if (parameters.GetType() != handler.parameters())
        throw InvalidCastException("The parameters of " + command + " are no " + handler.parameters().name + ".");
    return handler.handle(rules, parameters.Data());
}

const ServerHandlers::Handler& ServerHandlers::Find(const String& command) const {
    if (const Handler* handler = _handlers.Find(command)) return *handler;
    throw InvalidOperationException("Didn't find custom handler for command " + command);
}

} // namespace Kvd::ServerProtocol
