#pragma once
#include "Types/Curve.h"

// The files that a weapon's record names. Times are in seconds and angles in degrees.
namespace Gameplay::Weapon {

// "Recoil" is the vertical kick of the camera, and "pitch" the sideways one.
struct WeaponRecoilStats {
    float shootingResidualTime = 0.5f;
    bool useRecoilParts = false;
    Curve recoilUpCurve;          // share of the kick by the share of its time
    Curve recoilDownCurve;        // factor on the speed of the return by its progress
    float recoilAngleOnLimit = 0; // the camera only shakes within this once maxRecoilCount is reached
    float recoilUpMin = 0, recoilUpMax = 0;
    float recoilUpDurationPrc = 0;    // share of the shot interval
    float recoilBackAngularSpeed = 0; // per second
    // A shot within so many shot intervals after the last one continues the burst. A later one begins a new burst, and
    // leaves the view where it has returned to.
    float recoilBoostDurationPrc = 0;
    float recoilBoostMultiplier = 0, pitchBoostMultiplier = 0; // for each shot of a burst
    int32_t maxRecoilCount = 0;                                // 0 for no limit
    int32_t pitchStartCount = 0;
    float pitchMin = 0, pitchtMax = 0, pitchModifier = 0;
};
DESCRIBED(WeaponRecoilStats)

// Not used by the game.
struct WeaponAutoAimStats {
    float noInputAutoAimTime = 0, cameraAimAssistSpeedCoef = 0;
};
DESCRIBED(WeaponAutoAimStats)

// The timing of the first-person clips.
struct WeaponAnimationStats {
    float switchingHideDuration = 0.25f, switchingShowDuration = 0.25f;
    float leftHandInDuration = 0, leftHandOutDuration = 0, lhWeaponInDuration = 0, lhWeaponOutDuration = 0;
    float scopeInDuration = 0.25f, scopeOutDuration = 0.25f;
    float fireDuration = 0.16f;
    float reloadInTime = 0, reloadOutTime = 0, reloadTime = 5, reloadQuickTime = 5;
    bool useMinPlaybackSpeedFire = false;
    float minPlaybackSpeedFire = 1;
    bool playBoltActionAnim3P = false, hasReloadWait = false, useAxeMeleeAttack = false;
};
DESCRIBED(WeaponAnimationStats)

} // namespace Gameplay::Weapon
