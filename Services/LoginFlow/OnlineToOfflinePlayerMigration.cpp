#include "LoginFlow/OnlineToOfflinePlayerMigration.h"

#include "LoginFlow/AccountFile.h"

namespace Kvd::ServerProtocol::Offline {

using LoginFlow::AccountFile;

// Asks the copy, too: when the settings are lost, the server's old state must not replace the save.
bool OnlineToOfflinePlayerMigration::isMigrated() const {
    return _preferences->GetInt(AccountFile::MigratedKey) == 1 || AccountFile().GetInt(AccountFile::MigratedKey) == 1;
}

void OnlineToOfflinePlayerMigration::SetMigrated() const {
    _preferences->SetInt(AccountFile::MigratedKey, 1);
    _preferences->Save();
    KeepMark();
}

void OnlineToOfflinePlayerMigration::KeepMark() {
    AccountFile copy;
    copy.SetInt(AccountFile::MigratedKey, 1);
    copy.TrySave();
}

ServerProtocolType OnlineToOfflinePlayerMigration::ResolveServerProtocol(const EnvironmentState& environment) const {
    const bool isHere = isMigrated();
    if (isHere) KeepMark(); // a player who was moved by an earlier version has no copy yet
    return environment.onlineStateAvailable && !isHere ? ServerProtocolType::BKS : ServerProtocolType::Offline;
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
