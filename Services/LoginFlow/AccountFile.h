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
};

} // namespace Kvd::LoginFlow
