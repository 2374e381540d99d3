/*
 * Declares how an effect is put together from data: a ModifierRef pairs one BuffType with one
 * TriggerEffectType and carries loosely typed parameters for both. The parameters mean nothing by
 * themselves, so code has to look at buffType before it reads a buffParam field, and at
 * triggerEffectType before it reads a triggerParam field. In each enum declared here 0 is None,
 * which is what a record holds until its data sets something else.
 */
#pragma once
#include "Records/Forward/Combat.h"

namespace Portable::Reference::Gameplay {

enum class HUDVFXType : int32_t { None, Vampire, Revive, Heal, Spikes, FireShield };

} // namespace Portable::Reference::Gameplay

namespace Portable::Reference::Modifiers {

// The values count up from 0 without gaps, so WeaponPowerUp is 108. A name put in the middle
// shifts all that follow: one inserted before Vampire would turn it from 20 into 21, and a number
// stored earlier would then mean another buff. A name added at the end changes none.
enum class BuffType : int32_t {
    None,
    DamageDealtChange,
    DamageDealtChangeByDistance,
    DamageDealtUnderEotChange,
    WeaponDamageChange,
    WeaponSpeed,
    DamageDealtByEnemyAmount,
    AdditionalShot,
    InstantKill,
    WeaponCritChange,
    TripleBarrel,
    GrenadeSpawnOn,
    SingularitySpawnOn,
    HealthMaxChange,
    HealthFactor,
    DamageReceivedChange,
    StunResistanceChange,
    HealChange,
    Heal,
    RadiusChange,
    Vampire,
    ShowAbilityDialog,
    AddAbilitiesInstant,
    WeaponPenetration,
    WeaponBursting,
    SplinterBullet,
    WeaponRicochet,
    ChainLightning,
    ChainLightningChange,
    ClipSizeChange,
    AmmoChange,
    StockAmmoChange,
    StockAmmoOverride,
    Intangibility,
    IgniteOnHit,
    CreateDamageZone,
    DamageZoneTail,
    StunOnHit,
    GrenadeCritChange,
    WeaponSpread,
    AmmoConsumption,
    Singularity,
    GrenadeSplit,
    MineSplit,
    ExplodeShot,
    Spike,
    MineSpawnOn,
    Mortar,
    Aura,
    HealthRegen,
    AttackCooldownReduction,
    MoveSpeedChange,
    MoveSpeedFactor,
    BotSizeScale,
    InstantReload,
    AbilitiesCount,
    BotResurrection,
    AirStrike,
    AirStrikeOnHit,
    Detonate,
    AllAbilities,
    DropCountChange,
    DropLifetimeOverride,
    WeaponDropRarity,
    SelfDamage,
    AssignModifier,
    WeaponRecoilChange,
    AmmoMaxAmountChange,
    AmmoToBonusCurrency,
    Fireworks,
    ExplodeOnDeath,
    ArmorPointsChange,
    ArmorPointsChangeByKills,
    Invulnerability,
    InvisKatanaDamage,
    SingleTargetKatanaDamage,
    InvisKatana,
    SkillDurationChange,
    InvisSidearm,
    StunAround,
    AutoReload,
    EotApplyOn,
    EotApplyAround,
    GrenadeOverride,
    KatanaWave,
    KatanaIgnoreBodyParts,
    SkillCharges,
    SkillCooldownReset,
    SkillCooldownChange,
    KatanaCombo,
    Revive,
    SkillStart,
    HideElement,
    FlamethrowerCreateDamageZone,
    FlamethrowerDamageZoneSpawnInterval,
    FlamethrowerFlameBallSpawnInterval,
    FlamethrowerDistance,
    EotVfxScale,
    DamageZoneVfxScale,
    SlowdownOnHit,
    SlowdownResistance,
    FlamethrowerAttack,
    FlamethrowerEot,
    EotDurationChange,
    ElementalEffectCooldown,
    ElementalReductionMultiplierChange,
    ElementalDamageDealtChange,
    RoomItemsDropOverride,
    WeaponPowerUp,
};

// Numbered by position like BuffType, up to 25 for WeaponPowerUpActivity, so the order matters
// here too.
enum class TriggerEffectType : int32_t {
    None,
    Permanent,
    OncePerRoom,
    HealthAmount,
    Reloading,
    Kill,
    ReloadingStart,
    LevelUp,
    Time,
    Movement,
    OneTime,
    AmmoAmount,
    Idle,
    DamageReceived,
    EnemiesInRadius,
    ArmorPointsAmount,
    DamageDealt,
    SkillStart,
    SkillEnd,
    SkillCooldown,
    SkillActivity,
    Invisibility,
    KatanaSkillStrike,
    BotsAmount,
    BotSpecialAction,
    WeaponPowerUpActivity,
};

// Does something (the buff) when something happens (the trigger). Their types say what the parameters mean.
struct ModifierRef : EntityRef {
    List<Ref<BotCategoryRef>> buffBotCategories;
    List<Ref<DamageTagRef>> buffDamageTags;
    // A parameter that the data leaves out is 0, which can't be told apart from a 0 that was set
    // on purpose.
    float buffParam1 = 0;
    float buffParam2 = 0;
    float buffParam3 = 0;
    float buffParam4 = 0;
    float buffParam5 = 0;
    // The type of the list promises no more than EntityRef; which class a record must have depends
    // on buffType, so check it before use.
    List<Ref<EntityRef>> buffParamRefs; // records of any class
    String buffParamString1;
    String buffParamString2;
    BuffType buffType{};
    Ref<BaseDamageRef> damageRef;
    // An enum value in spite of the name, unlike vfxNames, which holds strings.
    HUDVFXType hudVFXName{};               // shown when the buff acts
    PassiveHUDVFXType passiveHudVFXName{}; // shown as long as the buff is active
    Ref<MaterialReplacementRef> playerVFXMaterialRef;
    SoundAssetId sfxName;
    bool showTriggerProgress = false;
    // Kept apart from buffDamageTags, so the damage that sets off the trigger can differ from the
    // damage that the buff concerns.
    List<Ref<DamageTagRef>> triggerDamageTags;
    TriggerEffectType triggerEffectType{};
    float triggerParam1 = 0;
    float triggerParam2 = 0;
    float triggerParam3 = 0;
    List<Ref<EntityRef>> triggerParamRefs; // records of any class
    String triggerParamString1;
    String triggerParamString2;
    List<String> vfxNames;
};

} // namespace Portable::Reference::Modifiers
