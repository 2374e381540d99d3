#pragma once
#include "OfflineServer/OfflineServer.h"

namespace Kvd::ServerProtocol::Offline {

// Adds commands that a backend answers with more than its rules. It stands in a source of the feature, and nothing else
// needs to know them:
//
//     static const OfflineServerHandlers handlers([](OfflineServer& server) {
//         server.handlers.Add<PlayerProfileDataParametersDto>("profile", [](PlayRules& rules, const auto& parameters) {
//         … });
//     });
class OfflineServerHandlers {
public:
    using Add = void (*)(OfflineServer& server);

    explicit OfflineServerHandlers(Add add);

    // Those of all features.
    static void AddAll(OfflineServer& server);

private:
    Add _add;
    const OfflineServerHandlers* _next;
};

} // namespace Kvd::ServerProtocol::Offline

using Kvd::ServerProtocol::Offline::OfflineServerHandlers;
