#include "Records/Weapons.h"

#include "Types/Describe.h"

namespace Portable::Reference::Gameplay {

DESCRIBE(AmmoTypes, VALUES(None, Base, Light, Heavy, Special, Count))
DESCRIBE(CrosshairType, VALUES(None, Disabled, Automatic, Shotgun, Handgun, Rocketgun, Flamethrower))
DESCRIBE(WeaponTypes, VALUES(None, Automatic, Shotgun, Handgun, Rocketgun))

} // namespace Portable::Reference::Gameplay

namespace Portable::Reference::Weapons {

DESCRIBE(WeaponStats,
    VALUES(shieldCoef, hitFactor, explosionHitFactor, rateOfFire, rateForAbility, burstCount, burstIntervalSeconds,
        effectiveFireRange, minDamageFireRange, maxFireRange, clipSize, ammoSize, firstShotWait, shotgunPelletsCount,
        shotgunDamageZoneAngleX, shotgunDamageZoneAngleY, reloadTime, reloadCycleAmmoCount, suppression, infraredKey,
        infraredTime, environmentCameraScopeFOV, playerCameraScopeFOV, scopeCameraSensitivityMultiplier,
        hitScopeEnvFovMultiplier, hitScopeCameraPosMultiplier, hitScopeWeaponPosMultiplier, hitRunningEnvFovMultiplier,
        hitRunningCameraPosMultiplier, hitRunningWeaponPosMultiplier, spreadStand, spreadMove, spreadScopeStand,
        spreadScopeMove, spreadShotStand, spreadShotMove, spreadShotScopeStand, spreadShotScopeMove, spreadRun,
        spreadDropDown, spreadUpSpd, spreadDownSpd, visualSpreadStand, visualSpreadMove, visualSpreadScopeStand,
        visualSpreadScopeMove, visualSpreadShotStand, visualSpreadShotMove, visualSpreadShotScopeStand,
        visualSpreadShotScopeMove, visualSpreadRun, visualSpreadDropDown, visualSpreadUpSpd, visualSpreadDownSpd,
        boltActionInScope, critChance, critDamageCoef, charMoveSpeedMultiplier, charShootMoveSpeedMultiplier,
        aimShotDelay, aimShotResetDelay, power, shotDelayCooldown, reloadAfterLastShotDelay, shotPreparationDuration,
        spreadMultiplierCoef, spreadMultiplierProgressTimeSec, spreadMultiplierRestoreTimeSec))

DESCRIBE(WeaponRef,
    BASE(EntityRef) FIELDS(additionalActiveModifiers, additionalPassiveModifiers, ammoRef, assetsRef, baseStatsRef,
        crosshairType, damageRef, elementalDamageRef, hasShootDelay, isProjectile, projectileDamageCurvePath,
        projectileSpeedCurvePath, rarityRef, rateOfFireCurvePath, rateOfFireProgressTimeSec, rateOfFireRestoreTimeSec,
        shootOnAimHelperLayer, sortingOrder, weaponSkinRef, weaponType))
DESCRIBE(WeaponRarityRef,
    BASE(EntityRef) FIELDS(color, colorFx, colorOutline, colorTooltip, damageIncreaseLabel,
        damageIncreasePercentageLabel, genericTitle, maxStats, minStats, mysteryBoxBackgroundEffectColor,
        mysteryBoxBackgroundMainColor, rarityStars, rewardBackgroundColor, rewardTitleColor, titleColor, weaponPrefix))
DESCRIBE(WeaponAssetsRef,
    BASE(EntityRef) FIELDS(animationStatsPath, cameraRootsPrefabId, dropPrefab, dropPrefabArmory,
        effectDecreasePerSecond, effectIncreasePerShot, gripId, hudIcon, hudIconStroke, icon, iconHUD, iconLog,
        mainPartFP, muzzleFPFXs, picatinnyStyleId, pickupPrefabId, recoilStatsPath, reticlePrefabId,
        scopeReticlePrefabId, shellcaseFX, soundFireFPFX, soundReloadFPFX, tracerFPFX, tracerFPSecondaryFX, tracerFX,
        tracerOccurrenceProbality, visual1stPrefabId_PimaryOverride, visual3rdPrefabId,
        visual3rdPrefabId_PimaryOverride, visualUiPrefabId, weaponProjectilePropertiesRef))
DESCRIBE(WeaponProjectilePropertiesRef,
    BASE(EntityRef) FIELDS(ballisticMovementRef, damageZoneRef, explosionCameraShakeFX, explosionEnvFX, explosionEnvSFX,
        explosionFX, explosionRadius, explosionSFX, extraPartMask, extraPartRadius, height, lifetime, projectileFX,
        projectilePrefab, radius, speed))
DESCRIBE(ProjectileBallisticMovementRef, BASE(EntityRef) FIELDS(distanceToHeightCoef, maxArcHeight, minArcHeight))
DESCRIBE(WeaponPerkRef,
    BASE(EntityRef) FIELDS(hideInUI, icon, lidDescription, lidTitle, modifiers, passiveModifiers, price, rarityRef))
DESCRIBE(WeaponStatsRef, BASE(EntityRef) FIELDS(stats))
DESCRIBE(VisualStatRef, BASE(EntityRef) FIELDS(digitsCount, icon, inversed, lidFormat, lidTitle, stat))
DESCRIBE(AmmoRef, BASE(EntityRef) FIELDS(ammoType, icon, initialAmountPercent, lidTitle, maxAmount))

} // namespace Portable::Reference::Weapons
