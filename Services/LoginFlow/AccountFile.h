#pragma once
#include "Files/Preferences.h"

namespace Kvd::LoginFlow {

// A copy of the settings that lead to the player's progress, beside the saves. It outlasts lost settings, and only the
// user can read it.
class AccountFile final : public Preferences {
public:
    AccountFile() : Preferences(Path()) {}
    static String Path();

    // Without a copy the player can still play, so a failure is only logged.
    void TrySave();

    // The keys of the settings that it has.
    static constexpr std::string_view DeviceIdKey = "DeviceIdCache",
                                      MigratedKey = "PlayerMigrationInfoHolderIsMigrated";
};

// Continues saves that were copied from another device, by deleting the ids of this device's former player from the
// settings. Returns whether another game is played from now on. To be called before the login.
bool FollowCopiedSaves(const std::shared_ptr<Preferences>& settings);

} // namespace Kvd::LoginFlow
