#include "LoginFlow/OnlineToOfflinePlayerMigration.h"

namespace Kvd::ServerProtocol::Offline {

constexpr std::string_view MigratedKey = "PlayerMigrationInfoHolderIsMigrated";

bool OnlineToOfflinePlayerMigration::isMigrated() const { return _preferences->GetInt(MigratedKey) == 1; }

void OnlineToOfflinePlayerMigration::SetMigrated() const {
    _preferences->SetInt(MigratedKey, 1);
    _preferences->Save();
}

ServerProtocolType OnlineToOfflinePlayerMigration::ResolveServerProtocol(const EnvironmentState& environment) const {
    return environment.onlineStateAvailable && !isMigrated() ? ServerProtocolType::BKS : ServerProtocolType::Offline;
}

bool OnlineToOfflinePlayerMigration::CanMigrate(const EnvironmentState& environment) const {
    return environment.onlineToOfflineMigrationEnabled && !isMigrated();
}

Async<> OnlineToOfflinePlayerMigration::Migrate(std::shared_ptr<GameState> state,
    std::shared_ptr<OfflineSaveStorage> saves, std::shared_ptr<IServerProtocol> server) {
    if (isMigrated()) throw InvalidOperationException("Game State already migrated");
    saves->Save(std::move(state));
    SetMigrated();
    co_await server->RequestOfflineModeAccount();
}

} // namespace Kvd::ServerProtocol::Offline
