#pragma once
#include "Rules/PlayRules.h"
#include "Rules/Protocol/Responses.h"
#include "Types/Any.h"

namespace Kvd::ServerProtocol {

// "update" lets the server's rules do what has become due.
struct UpdateParameters {};
DESCRIBED(UpdateParameters)

// The server's side of all commands.
class ServerHandlers {
public:
    // Has the commands of all features, and "update".
    explicit ServerHandlers(bool enableCheats);

    // Adds a command. Its handler is given the rules and the parameters, and returns a record with the answer:
    // handlers.Add<ProfileParameters>("profile", [](PlayRules& rules, const auto& parameters) { ... });
    template<class Parameters, class F> void Add(String command, F handle) {
        _handlers.Add(std::move(command),
            {&TypeOf<Parameters>, [handle = std::move(handle)](PlayRules& rules, const void* parameters) {
            return Own(handle(rules, *static_cast<const Parameters*>(parameters)));
        }});
    }

    // The type of the record that the command takes; an error for an unknown command.
    const Type& ParametersOf(const String& command) const { return Find(command).parameters(); }

    // Runs the command and returns its answer, a new object. After an error the state may be half changed: a caller
    // that keeps it must go back to what was saved.
    OwnedValue Handle(PlayRules& rules, const String& command, const Any& parameters) const;

private:
    struct Handler {
        TypeFunction parameters;
        std::function<OwnedValue(PlayRules&, const void*)> handle;
    };

    const Handler& Find(const String& command) const;

    Map<String, Handler> _handlers;
};

} // namespace Kvd::ServerProtocol

using Kvd::ServerProtocol::ServerHandlers;
