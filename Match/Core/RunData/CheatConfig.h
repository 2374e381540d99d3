#pragma once
#include "Core/Contexts.h"

namespace Gameplay::Cheats {

// The switches with which developers change a match. The file at `cheatConfigPath` has their first values; later, only
// the cheat menu sets them.
struct CheatConfig {
    bool godMode = false;       // the hero takes no damage
    bool turboMovement = false; // he walks ten times as fast
    bool oneShotKill = false;
    bool staticBotsAreImmortal = false;
    bool showManualFireButton = false, isManualFirePressed = false, fireIsDisabled = false;
    bool flamethrowerColliderVisibility = false;
    bool enableDropCountersInfo = false, enableWeaponUnlocksInfo = false;
    bool enableAmmoInfo = false, enableAbilitiesList = false;
    bool bloodDisabled = false, disableCameraHitShake = false;
    bool enableWeaponFirstDraw = false; // every change of weapon plays the clip of its first draw
    bool critChance100 = false;
    // How many of every four bots die as they appear. The others get half their health again for each of them.
    int32_t numberOfAutoKilledBotForEach4 = 0;
    bool turnOffBotsMind = false, turnOffBotsAffixes = false;
};
DESCRIBED(CheatConfig)

} // namespace Gameplay::Cheats

namespace Gameplay {

// Returns the match's switches; all are off in a match without cheats.
const Cheats::CheatConfig& GetCheats(SingletonContext& singleton);

} // namespace Gameplay
