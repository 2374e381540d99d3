/*
 * Gives the offline player an id that lasts in the preferences, and replaces a stored one that is
 * missing or malformed.
 */
#include "OfflineServer/OfflinePlayerIdStorage.h"

#include "Files/Guid.h"

namespace Kvd::ServerProtocol::Offline {

constexpr std::string_view PlayerIDKey = "offlinePlayerID_v10";

String OfflinePlayerIdStorage::GetPlayerId() const {
    // It names a file.
    const String id = _preferences->GetText(PlayerIDKey);
    // Hex digits and hyphens keep dots and slashes out of the file name; an empty or short text
    // fails by its length.
    if (id.Length() >= 32 && id.View().find_first_not_of("0123456789abcdef-") == std::string_view::npos) return id;
    ResetPlayerId();
    return _preferences->GetText(PlayerIDKey);
}

void OfflinePlayerIdStorage::ResetPlayerId() const {
    _preferences->SetText(PlayerIDKey, NewGuid());
    _preferences->Save();
}

} // namespace Kvd::ServerProtocol::Offline
