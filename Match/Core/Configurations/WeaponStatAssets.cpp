#include "Core/Configurations/WeaponStatAssets.h"

#include "Types/Describe.h"

namespace Gameplay::Weapon {

DESCRIBE(WeaponRecoilStats,
    FIELDS(shootingResidualTime, useRecoilParts, recoilUpCurve, recoilDownCurve, recoilAngleOnLimit, recoilUpMin,
        recoilUpMax, recoilUpDurationPrc, recoilBackAngularSpeed, recoilBoostDurationPrc, recoilBoostMultiplier,
        pitchBoostMultiplier, maxRecoilCount, pitchStartCount, pitchMin, pitchtMax, pitchModifier))
DESCRIBE(WeaponAutoAimStats, FIELDS(noInputAutoAimTime, cameraAimAssistSpeedCoef))
DESCRIBE(
    WeaponAnimationStats, FIELDS(switchingHideDuration, switchingShowDuration, leftHandInDuration, leftHandOutDuration,
                              lhWeaponInDuration, lhWeaponOutDuration, scopeInDuration, scopeOutDuration, fireDuration,
                              reloadInTime, reloadOutTime, reloadTime, reloadQuickTime, useMinPlaybackSpeedFire,
                              minPlaybackSpeedFire, playBoltActionAnim3P, hasReloadWait, useAxeMeleeAttack))

} // namespace Gameplay::Weapon
