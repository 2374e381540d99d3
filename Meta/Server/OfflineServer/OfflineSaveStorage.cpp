#include "Server/OfflineServer/OfflineSaveStorage.h"

#include "Files/Files.h"

namespace Kvd::ServerProtocol::Offline {

OfflineSaveStorage::OfflineSaveStorage(std::shared_ptr<OfflinePlayerIdStorage> playerIds,
    std::shared_ptr<StateCodec> codec, std::shared_ptr<Crashlytics::ICrashlytics> crashlytics)
    : _playerIds(std::move(playerIds)), _playerId(_playerIds->GetPlayerId()),
      _path(OfflinePlayerIdStorage::SavePath(_playerId)),
      _file(_path, std::move(codec), Cryptographer::OfInstallation()), _crashlytics(std::move(crashlytics)) {}

std::shared_ptr<GameState> OfflineSaveStorage::Load() {
    if (!_saved) _saved = _file.Load();
    return _saved;
}

void OfflineSaveStorage::Save(std::shared_ptr<GameState> state) {
    if (_playerIds->GetPlayerId() != _playerId) return;
    try {
        _file.Save(*state);
    } catch (const IOException& error) {
        throw OfflineSaveException(
            OfflineSaveException::Kind::NotWritten, error.Message(), _path, std::current_exception());
    }
    _saved = std::move(state);
}

std::optional<DateTime> OfflineSaveStorage::GetStateCreationTime() const {
    try {
        return _file.CreationTime();
    } catch (const Exception&) {
        _crashlytics->LogException(std::current_exception());
        return {};
    }
}

void OfflineSaveStorage::RemovePlayer() {
    // With those that could not be read.
    for (const String& path : Files::Below(Files::FolderOf(_path)))
        if (path.StartsWith(_path)) Files::Remove(path);
    _playerIds->ResetPlayerId();
    _saved = nullptr;
}

} // namespace Kvd::ServerProtocol::Offline
