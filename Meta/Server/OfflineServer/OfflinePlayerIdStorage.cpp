#include "Server/OfflineServer/OfflinePlayerIdStorage.h"

#include "Files/Files.h"
#include "Files/Folders.h"
#include "Files/Guid.h"
#include "Saves/SavedStateFile.h"

namespace Kvd::ServerProtocol::Offline {

constexpr std::string_view PlayerIDKey = "offlinePlayerID_v10";

// It names a file.
static bool IsPlayerId(std::string_view text) {
    return text.size() >= 32 && text.find_first_not_of("0123456789abcdef-") == std::string_view::npos;
}

static SavedStateFile FileOf(const String& playerId) {
    return {OfflinePlayerIdStorage::SavePath(playerId), nullptr, Cryptographer::OfInstallation()};
}

String OfflinePlayerIdStorage::SavePath(const String& playerId) {
    return Folders::Current().data + "/offlineGameState_v10_" + playerId;
}

String OfflinePlayerIdStorage::GetPlayerId() const {
    const String id = _preferences->GetText(PlayerIDKey);
    if (IsPlayerId(id)) return id;
    const String last = FindLastPlayer();
    SetPlayerId(last.IsNull() ? NewGuid() : last);
    return _preferences->GetText(PlayerIDKey);
}

bool OfflinePlayerIdStorage::FollowSaves(bool areCopied) const {
    const String id = _preferences->GetText(PlayerIDKey);
    if (!IsPlayerId(id)) return false;
    const bool hasSave = Files::Exists(SavePath(id));
    if (hasSave && !areCopied && FileOf(id).IsOfThisKey()) return false;
    const String last = FindLastPlayer(id);
    // Copied without its key, the only save there is can't be loaded, and the player must be told.
    const bool isOnlyCopy = areCopied && !hasSave;
    if (last.IsNull() || (!isOnlyCopy && !FileOf(last).IsOfThisKey())) return false;
    SetPlayerId(last);
    return true;
}

void OfflinePlayerIdStorage::ResetPlayerId() const { SetPlayerId(NewGuid()); }

void OfflinePlayerIdStorage::SetPlayerId(const String& id) const {
    _preferences->SetText(PlayerIDKey, id);
    _preferences->Save();
}

String OfflinePlayerIdStorage::FindLastPlayer(const String& exceptId) {
    const String prefix = SavePath("");
    String last;
    DateTime lastTime;
    for (const String& path : Files::Below(Folders::Current().data)) {
        if (!path.StartsWith(prefix)) continue;
        const String id(path.View().substr(prefix.View().size()));
        if (!IsPlayerId(id) || id == exceptId) continue;
        const DateTime time = FileOf(id).LastRequestTime();
        if (last.IsNull() || lastTime < time) {
            last = id;
            lastTime = time;
        }
    }
    return last;
}

} // namespace Kvd::ServerProtocol::Offline
