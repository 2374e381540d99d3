#pragma once
#include "Rules/Protocol/IServerProtocol.h"
#include "Server/NewTransport/EnvironmentState.h"
#include "Server/OfflineServer/OfflineSaveStorage.h"

namespace Kvd::ServerProtocol::Offline {

using Features::StartupEnvironmentState::ServerProtocolType;

// Moves a player from the backend to this device, once and for good.
class OnlineToOfflinePlayerMigration {
public:
    explicit OnlineToOfflinePlayerMigration(std::shared_ptr<Preferences> preferences)
        : _preferences(std::move(preferences)) {}

    bool isMigrated() const;
    void SetMigrated() const;

    // Where this player plays.
    ServerProtocolType ResolveServerProtocol(const EnvironmentState& environment) const;
    bool CanMigrate(const EnvironmentState& environment) const;
    // Saves the state here and tells the backend. The game has to start anew then.
    Async<> Migrate(std::shared_ptr<GameState> state, std::shared_ptr<OfflineSaveStorage> saves,
        std::shared_ptr<IServerProtocol> server);

private:
    static void KeepMark();

    std::shared_ptr<Preferences> _preferences;
};

} // namespace Kvd::ServerProtocol::Offline
