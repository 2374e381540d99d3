#pragma once
#include "Files/Preferences.h"

namespace Kvd::ServerProtocol::Offline {

// The id of the player on this device without a login: random, and made once. When the preferences are lost, it is that
// of the last saved game.
class OfflinePlayerIdStorage {
public:
    explicit OfflinePlayerIdStorage(std::shared_ptr<Preferences> preferences) : _preferences(std::move(preferences)) {}

    String GetPlayerId() const;
    // Goes on with the game that was saved last by another id, if there is one: when the present id has no save, when
    // the key has become that of the other save, or when the saves were copied here since the present id has played.
    // Never leaves a save for one that can't be decrypted. Returns whether the id has changed, which must not happen
    // during play.
    bool FollowSaves(bool areCopied) const;
    // Replaces the id by a new one: from now on it is another player.
    void ResetPlayerId() const;

    // Where the game of that player is saved.
    static String SavePath(const String& playerId);

private:
    void SetPlayerId(const String& id) const;
    // Returns an absent string when no other player has a save.
    static String FindLastPlayer(const String& exceptId = nullptr);

    std::shared_ptr<Preferences> _preferences;
};

} // namespace Kvd::ServerProtocol::Offline

using Kvd::ServerProtocol::Offline::OfflinePlayerIdStorage;
