#pragma once
#include "Crashlytics/ICrashlytics.h"
#include "Saves/SavedStateFile.h"
#include "Server/OfflineServer/OfflinePlayerIdStorage.h"

namespace Kvd::ServerProtocol::Offline {

// The saved game of a player without a backend. It belongs to one player: when the account is removed, it is gone, and
// nothing is saved any more.
class OfflineSaveStorage {
public:
    // Without a codec, as before the login, only the time of creation can be asked for.
    OfflineSaveStorage(std::shared_ptr<OfflinePlayerIdStorage> playerIds, std::shared_ptr<StateCodec> codec,
        std::shared_ptr<Crashlytics::ICrashlytics> crashlytics);

    // The state of the file, always the same object; none without a save. Throws OfflineSaveException for a save that
    // can't be used.
    std::shared_ptr<GameState> Load();
    void Save(std::shared_ptr<GameState> state);
    // Keeps a save that the rules refuse under another name, and throws OfflineSaveException.
    [[noreturn]] void PutAside(const std::exception_ptr& reason) const {
        _file.PutAside(OfflineSaveException::Kind::Damaged, reason);
    }
    // The next Load reads the file, whatever became of the object.
    void Forget() { _saved = nullptr; }

    // When the player began, in UTC; none without a save.
    std::optional<DateTime> GetStateCreationTime() const;

    const String& playerId() const { return _playerId; }
    const String& path() const { return _path; }

    // Removes the player with all that he has saved. Another one plays from then on.
    void RemovePlayer();

private:
    const std::shared_ptr<OfflinePlayerIdStorage> _playerIds;
    const String _playerId, _path;
    const SavedStateFile _file;
    const std::shared_ptr<Crashlytics::ICrashlytics> _crashlytics;
    std::shared_ptr<GameState> _saved;
};

} // namespace Kvd::ServerProtocol::Offline

using Kvd::ServerProtocol::Offline::OfflineSaveStorage;
