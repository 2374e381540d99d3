#pragma once
#include "Server/OfflineServer/OfflineServer.h"
#include "Types/Registered.h"

namespace Kvd::ServerProtocol::Offline {

// Adds commands that a backend answers with more than its rules. It stands in a source of the feature, and nothing else
// needs to know them:
//
//     static const OfflineServerHandlers handlers([](OfflineServer& server) {
//         server.handlers.Add<PlayerProfileDataParametersDto>("profile", [](PlayRules& rules, const auto& parameters) {
//         … });
//     });
class OfflineServerHandlers : public Registered<OfflineServerHandlers> {
public:
    using Add = void (*)(OfflineServer& server);

    explicit OfflineServerHandlers(Add add, std::source_location location = std::source_location::current())
        : Registered(location), _add(add) {}

    // Adds the handlers of all features.
    static void AddAll(OfflineServer& server) {
        for (const OfflineServerHandlers* entry : All()) entry->_add(server);
    }

private:
    Add _add;
};

} // namespace Kvd::ServerProtocol::Offline

using Kvd::ServerProtocol::Offline::OfflineServerHandlers;
