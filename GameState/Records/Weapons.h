#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Game.h"
#include "Records/InventoryRewards.h"

namespace Portable::Reference::Gameplay {

enum class AmmoTypes : int32_t { None = -1, Base, Light, Heavy, Special, Count };

struct Ammo {
    static constexpr int32_t Infinite = -1; // a count of ammunition that never runs out
};

enum class CrosshairType : int32_t { None = -1, Disabled, Automatic, Shotgun, Handgun, Rocketgun, Flamethrower };

enum class WeaponTypes : int32_t { None = -1, Automatic, Shotgun, Handgun, Rocketgun };

} // namespace Portable::Reference::Gameplay

namespace Portable::Reference::Weapons {

// Numbers of a weapon. Static data name them, so the names stay.
enum class WeaponStats : int32_t {
    shieldCoef,              // factor of the damage that a shield part lets through
    hitFactor,               // push of a hit on loose bodies
    explosionHitFactor,      // push of an explosion
    rateOfFire,              // shots per minute
    rateForAbility,          // shots on which the chances of perks are based
    burstCount,              // shots of a burst
    burstIntervalSeconds,    // seconds between two shots of a burst
    effectiveFireRange,      // metres; not used
    minDamageFireRange,      // metres; not used
    maxFireRange,            // metres; no damage beyond it
    clipSize,                // rounds
    ammoSize,                // rounds; not used
    firstShotWait,           // seconds; not used
    shotgunPelletsCount,     // pellets of a shot
    shotgunDamageZoneAngleX, // degrees from the middle of a shot to its side
    shotgunDamageZoneAngleY, // degrees from the middle of a shot to its top
    reloadTime,              // seconds
    reloadCycleAmmoCount,    // rounds that each cycle of a reload loads; 0 loads all at once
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
    spreadStand, // degrees, as all that follow but the speeds
    spreadMove,
    spreadScopeStand,
    spreadScopeMove,
    spreadShotStand,
    spreadShotMove,
    spreadShotScopeStand,
    spreadShotScopeMove,
    spreadRun,
    spreadDropDown,
    spreadUpSpd,       // degrees per second
    spreadDownSpd,     // degrees per second
    visualSpreadStand, // degrees that the crosshair shows, as those that follow
    visualSpreadMove,
    visualSpreadScopeStand,
    visualSpreadScopeMove,
    visualSpreadShotStand,
    visualSpreadShotMove,
    visualSpreadShotScopeStand,
    visualSpreadShotScopeMove,
    visualSpreadRun,
    visualSpreadDropDown,
    visualSpreadUpSpd,   // degrees per second
    visualSpreadDownSpd, // degrees per second
    boltActionInScope,
    critChance,                      // percent
    critDamageCoef,                  // damage that a critical hit adds, as a factor: 2 triples it
    charMoveSpeedMultiplier,         // factor of the hero's speed; 0 stands for 1
    charShootMoveSpeedMultiplier,    // factor while he fires; 0 takes charMoveSpeedMultiplier
    aimShotDelay,                    // seconds on the target before the first shot
    aimShotResetDelay,               // seconds off the target until that delay starts anew
    power,                           // damage as the armory shows it
    shotDelayCooldown,               // seconds from a shot until the next one charges
    reloadAfterLastShotDelay,        // seconds from the last round to the reload
    shotPreparationDuration,         // seconds from the trigger to the shot
    spreadMultiplierCoef,            // factor of the spread after long fire; 0 is none
    spreadMultiplierProgressTimeSec, // seconds of fire until that factor is reached
    spreadMultiplierRestoreTimeSec,  // seconds without fire until it is gone
};

// A weapon as it is carried: a skin at one rarity.
struct WeaponRef : EntityRef {
    List<Ref<ModifierRef>> additionalActiveModifiers;
    List<Ref<ModifierRef>> additionalPassiveModifiers;
    Ref<AmmoRef> ammoRef;
    Ref<WeaponAssetsRef> assetsRef;
    Ref<WeaponStatsRef> baseStatsRef;
    CrosshairType crosshairType{};
    Ref<DamageRef> damageRef;
    Ref<ElementalDamageRef> elementalDamageRef;
    bool hasShootDelay = false;       // a shot waits before it goes off
    bool isProjectile = false;        // shots fly; else they hit at once
    String projectileDamageCurvePath; // empty for none
    String projectileSpeedCurvePath;
    Ref<WeaponRarityRef> rarityRef;
    String rateOfFireCurvePath;          // curve of the rate over continuous fire; empty for a constant rate
    float rateOfFireProgressTimeSec = 0; // seconds of fire from the start of the curve to its end
    float rateOfFireRestoreTimeSec = 0;  // seconds without fire until the curve is back at its start
    bool shootOnAimHelperLayer = false;  // what helps to aim stops the shot, too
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
    Map<Ref<VisualStatRef>, double> maxStats; // values at which the bars of the stats end
    Map<Ref<VisualStatRef>, double> minStats; // values at which the bars of the stats begin
    Ref<ColorRef> mysteryBoxBackgroundEffectColor;
    Ref<ColorRef> mysteryBoxBackgroundMainColor;
    int32_t rarityStars = 0; // more stars are rarer
    Ref<ColorRef> rewardBackgroundColor;
    Ref<ColorRef> rewardTitleColor;
    Ref<ColorRef> titleColor;
    LocalizedStringId weaponPrefix;
};

// How a weapon looks and sounds. FP is what the player himself sees.
struct WeaponAssetsRef : EntityRef {
    String animationStatsPath;
    String cameraRootsPrefabId;
    String dropPrefab;
    String dropPrefabArmory;
    float effectDecreasePerSecond = 0;
    float effectIncreasePerShot = 0;
    int32_t gripId = 0; // not used
    String hudIcon;
    String hudIconStroke;
    String icon;
    String iconHUD;
    String iconLog;
    String mainPartFP;
    List<String> muzzleFPFXs;
    String picatinnyStyleId; // not used
    String pickupPrefabId;
    String recoilStatsPath;
    String reticlePrefabId;
    String scopeReticlePrefabId;
    String shellcaseFX;
    List<SoundAssetId> soundFireFPFX;
    Map<int32_t, SoundAssetId> soundReloadFPFX; // by the number of the sound
    String tracerFPFX;
    String tracerFPSecondaryFX;
    String tracerFX;
    float tracerOccurrenceProbality = 0;     // percent of the shots that leave a tracer
    String visual1stPrefabId_PimaryOverride; // not used
    String visual3rdPrefabId;
    String visual3rdPrefabId_PimaryOverride;
    String visualUiPrefabId;
    Ref<WeaponProjectilePropertiesRef> weaponProjectilePropertiesRef;
};

// What a weapon shoots.
struct WeaponProjectilePropertiesRef : EntityRef {
    Ref<ProjectileBallisticMovementRef> ballisticMovementRef; // none for a straight flight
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
    float lifetime = 0; // in seconds
    String projectileFX;
    String projectilePrefab;
    float radius = 0;
    float speed = 0;
};

// The arc of a flight.
struct ProjectileBallisticMovementRef : EntityRef {
    float distanceToHeightCoef = 0; // how high it is for its length
    float maxArcHeight = 0;
    float minArcHeight = 0;
};

// A strength of a weapon that the player can unlock.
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

// The weapon's numbers before anything changes them.
struct WeaponStatsRef : EntityRef {
    Map<WeaponStats, double> stats;
};

// How a number of a weapon is shown.
struct VisualStatRef : EntityRef {
    int32_t digitsCount = 0;
    String icon;
    bool inversed = false; // less is better
    String lidFormat;
    String lidTitle;
    WeaponStats stat{};
};

struct AmmoRef : EntityRef {
    AmmoTypes ammoType{};
    String icon;
    float initialAmountPercent = 0; // percent of maxAmount that a run begins with
    String lidTitle;
    int32_t maxAmount = 0; // most rounds that the player can carry
};

} // namespace Portable::Reference::Weapons
