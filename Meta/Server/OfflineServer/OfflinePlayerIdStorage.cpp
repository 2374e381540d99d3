#include "Server/OfflineServer/OfflinePlayerIdStorage.h"

#include "Files/Files.h"
#include "Files/Folders.h"
#include "Files/Guid.h"

namespace Kvd::ServerProtocol::Offline {

constexpr std::string_view PlayerIDKey = "offlinePlayerID_v10";

// It names a file.
static bool IsPlayerId(std::string_view text) {
    return text.size() >= 32 && text.find_first_not_of("0123456789abcdef-") == std::string_view::npos;
}

String OfflinePlayerIdStorage::SavePath(const String& playerId) {
    return Folders::Current().data + "/offlineGameState_v10_" + playerId;
}

String OfflinePlayerIdStorage::GetPlayerId() const {
    const String id = _preferences->GetText(PlayerIDKey);
    if (IsPlayerId(id)) return id;
    SetPlayerId(FindLastPlayer());
    return _preferences->GetText(PlayerIDKey);
}

void OfflinePlayerIdStorage::ResetPlayerId() const { SetPlayerId(NewGuid()); }

void OfflinePlayerIdStorage::SetPlayerId(const String& id) const {
    _preferences->SetText(PlayerIDKey, id);
    _preferences->Save();
}

String OfflinePlayerIdStorage::FindLastPlayer() {
    const String prefix = SavePath("");
    String last;
    for (const String& path : Files::Below(Folders::Current().data))
        if (path.StartsWith(prefix) && IsPlayerId(path.View().substr(prefix.View().size())))
            if (last.IsNull() || Files::Time(last) < Files::Time(path)) last = path;
    return last.IsNull() ? NewGuid() : String(last.View().substr(prefix.View().size()));
}

} // namespace Kvd::ServerProtocol::Offline
