#include "Core/RunData/CheatConfig.h"

#include "Core/Components/Singleton.h"
#include "Types/Describe.h"

namespace Gameplay::Cheats {

DESCRIBE(
    CheatConfig, FIELDS(godMode, turboMovement, oneShotKill, staticBotsAreImmortal, showManualFireButton,
                     fireIsDisabled, flamethrowerColliderVisibility, enableDropCountersInfo, enableWeaponUnlocksInfo,
                     enableAmmoInfo, enableAbilitiesList, bloodDisabled, disableCameraHitShake, enableWeaponFirstDraw,
                     critChance100, numberOfAutoKilledBotForEach4, turnOffBotsMind, turnOffBotsAffixes))

} // namespace Gameplay::Cheats

namespace Gameplay {

const Cheats::CheatConfig& GetCheats(SingletonContext& singleton) {
    static constexpr Cheats::CheatConfig none;
    const SingletonEntity match = singleton.uniqueEntity();
    return match.Has<CheatsComponent>() ? *match.Get<CheatsComponent>().cheatConfig : none;
}

} // namespace Gameplay
