#pragma once
#include "Records/Forward.h"
#include "Records/InventoryRewards.h"

namespace Portable::Reference::Gameplay {

enum class AmmoTypes : int32_t { None = -1, Base, Light, Heavy, Special, Count };

enum class CrosshairType : int32_t { None = -1, Disabled, Automatic, Shotgun, Handgun, Rocketgun, Flamethrower };

enum class WeaponTypes : int32_t { None = -1, Automatic, Shotgun, Handgun, Rocketgun };

} // namespace Portable::Reference::Gameplay

namespace Portable::Reference::Weapons {

enum class WeaponStats : int32_t {
    shieldCoef,
    hitFactor,
    explosionHitFactor,
    rateOfFire,
    rateForAbility,
    burstCount,
    burstIntervalSeconds,
    effectiveFireRange,
    minDamageFireRange,
    maxFireRange,
    clipSize,
    ammoSize,
    firstShotWait,
    shotgunPelletsCount,
    shotgunDamageZoneAngleX,
    shotgunDamageZoneAngleY,
    reloadTime,
    reloadCycleAmmoCount,
    suppression,
    infraredKey,
    infraredTime,
    environmentCameraScopeFOV,
    playerCameraScopeFOV,
    scopeCameraSensitivityMultiplier,
    hitScopeEnvFovMultiplier,
    hitScopeCameraPosMultiplier,
    hitScopeWeaponPosMultiplier,
    hitRunningEnvFovMultiplier,
    hitRunningCameraPosMultiplier,
    hitRunningWeaponPosMultiplier,
    spreadStand,
    spreadMove,
    spreadScopeStand,
    spreadScopeMove,
    spreadShotStand,
    spreadShotMove,
    spreadShotScopeStand,
    spreadShotScopeMove,
    spreadRun,
    spreadDropDown,
    spreadUpSpd,
    spreadDownSpd,
    visualSpreadStand,
    visualSpreadMove,
    visualSpreadScopeStand,
    visualSpreadScopeMove,
    visualSpreadShotStand,
    visualSpreadShotMove,
    visualSpreadShotScopeStand,
    visualSpreadShotScopeMove,
    visualSpreadRun,
    visualSpreadDropDown,
    visualSpreadUpSpd,
    visualSpreadDownSpd,
    boltActionInScope,
    critChance,
    critDamageCoef,
    charMoveSpeedMultiplier,
    charShootMoveSpeedMultiplier,
    aimShotDelay,
    aimShotResetDelay,
    power,
    shotDelayCooldown,
    reloadAfterLastShotDelay,
    shotPreparationDuration,
    spreadMultiplierCoef,
    spreadMultiplierProgressTimeSec,
    spreadMultiplierRestoreTimeSec,
};

struct WeaponRef : EntityRef {
    List<Ref<ModifierRef>> additionalActiveModifiers;
    List<Ref<ModifierRef>> additionalPassiveModifiers;
    Ref<AmmoRef> ammoRef;
    Ref<WeaponAssetsRef> assetsRef;
    Ref<WeaponStatsRef> baseStatsRef;
    CrosshairType crosshairType{};
    Ref<DamageRef> damageRef;
    Ref<ElementalDamageRef> elementalDamageRef;
    bool hasShootDelay = false;
    bool isProjectile = false;
    String projectileDamageCurvePath;
    String projectileSpeedCurvePath;
    Ref<WeaponRarityRef> rarityRef;
    String rateOfFireCurvePath;
    float rateOfFireProgressTimeSec = 0;
    float rateOfFireRestoreTimeSec = 0;
    bool shootOnAimHelperLayer = false;
    int32_t sortingOrder = 0;
    Ref<WeaponSkinRef> weaponSkinRef;
    WeaponTypes weaponType{};
};

struct WeaponRarityRef : EntityRef {
    Ref<ColorRef> color;
    Ref<ColorRef> colorFx;
    Ref<ColorRef> colorOutline;
    Ref<ColorRef> colorTooltip;
    LocalizedStringId damageIncreaseLabel;
    LocalizedStringId damageIncreasePercentageLabel;
    LocalizedStringId genericTitle;
    Map<Ref<VisualStatRef>, double> maxStats;
    Map<Ref<VisualStatRef>, double> minStats;
    Ref<ColorRef> mysteryBoxBackgroundEffectColor;
    Ref<ColorRef> mysteryBoxBackgroundMainColor;
    int32_t rarityStars = 0;
    Ref<ColorRef> rewardBackgroundColor;
    Ref<ColorRef> rewardTitleColor;
    Ref<ColorRef> titleColor;
    LocalizedStringId weaponPrefix;
};

struct WeaponAssetsRef : EntityRef {
    String animationStatsPath;
    String cameraRootsPrefabId;
    String dropPrefab;
    String dropPrefabArmory;
    float effectDecreasePerSecond = 0;
    float effectIncreasePerShot = 0;
    int32_t gripId = 0;
    String hudIcon;
    String hudIconStroke;
    String icon;
    String iconHUD;
    String iconLog;
    String mainPartFP;
    List<String> muzzleFPFXs;
    String picatinnyStyleId;
    String pickupPrefabId;
    String recoilStatsPath;
    String reticlePrefabId;
    String scopeReticlePrefabId;
    String shellcaseFX;
    List<SoundAssetId> soundFireFPFX;
    Map<int32_t, SoundAssetId> soundReloadFPFX;
    String tracerFPFX;
    String tracerFPSecondaryFX;
    String tracerFX;
    float tracerOccurrenceProbality = 0;
    String visual1stPrefabId_PimaryOverride;
    String visual3rdPrefabId;
    String visual3rdPrefabId_PimaryOverride;
    String visualUiPrefabId;
    Ref<WeaponProjectilePropertiesRef> weaponProjectilePropertiesRef;
};

struct WeaponProjectilePropertiesRef : EntityRef {
    Ref<ProjectileBallisticMovementRef> ballisticMovementRef;
    Ref<DamageZoneRef> damageZoneRef;
    String explosionCameraShakeFX;
    String explosionEnvFX;
    SoundAssetId explosionEnvSFX;
    String explosionFX;
    float explosionRadius = 0;
    SoundAssetId explosionSFX;
    int32_t extraPartMask = 0;
    float extraPartRadius = 0;
    float height = 0;
    float lifetime = 0;
    String projectileFX;
    String projectilePrefab;
    float radius = 0;
    float speed = 0;
};

struct ProjectileBallisticMovementRef : EntityRef {
    float distanceToHeightCoef = 0;
    float maxArcHeight = 0;
    float minArcHeight = 0;
};

struct WeaponPerkRef : EntityRef {
    bool hideInUI = false;
    String icon;
    LocalizedStringId lidDescription;
    LocalizedStringId lidTitle;
    List<Ref<ModifierRef>> modifiers;
    List<Ref<ModifierRef>> passiveModifiers;
    InventoryItemsPrice price;
    Ref<WeaponPerkRarityRef> rarityRef;
};

struct WeaponStatsRef : EntityRef {
    Map<WeaponStats, double> stats;
};

struct VisualStatRef : EntityRef {
    int32_t digitsCount = 0;
    String icon;
    bool inversed = false;
    String lidFormat;
    String lidTitle;
    WeaponStats stat{};
};

struct AmmoRef : EntityRef {
    AmmoTypes ammoType{};
    String icon;
    float initialAmountPercent = 0;
    String lidTitle;
    int32_t maxAmount = 0;
};

} // namespace Portable::Reference::Weapons
