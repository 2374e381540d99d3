/*
 * Describes modifiers, the records that join a buff to a trigger, along with the enums that choose
 * among them. The enums are listed by name only; their numbers come from the order in the header.
 * A new buff or trigger therefore needs its name in two places, the enum and the list here, or the
 * description won't know it. ModifierRef names all its parameters whatever its types are, because
 * one record class serves every pair of buff and trigger.
 */
#include "Records/Modifiers.h"

#include "Types/Describe.h"

namespace Portable::Reference::Gameplay {

// Some names here, such as Vampire, Revive and Heal, are also names in BuffType but with other
// numbers: Vampire is 1 here and 20 there. One can't be cast to the other.
DESCRIBE(HUDVFXType, VALUES(None, Vampire, Revive, Heal, Spikes, FireShield))

} // namespace Portable::Reference::Gameplay

namespace Portable::Reference::Modifiers {

// Holds the same names in the same order as the enum, which makes the two easy to compare after a
// change. SkillStart occurs both here and in TriggerEffectType, as 91 and 17, so a name says which
// value is meant only together with its enum.
DESCRIBE(BuffType,
    VALUES(None, DamageDealtChange, DamageDealtChangeByDistance, DamageDealtUnderEotChange, WeaponDamageChange,
        WeaponSpeed, DamageDealtByEnemyAmount, AdditionalShot, InstantKill, WeaponCritChange, TripleBarrel,
        GrenadeSpawnOn, SingularitySpawnOn, HealthMaxChange, HealthFactor, DamageReceivedChange, StunResistanceChange,
        HealChange, Heal, RadiusChange, Vampire, ShowAbilityDialog, AddAbilitiesInstant, WeaponPenetration,
        WeaponBursting, SplinterBullet, WeaponRicochet, ChainLightning, ChainLightningChange, ClipSizeChange,
        AmmoChange, StockAmmoChange, StockAmmoOverride, Intangibility, IgniteOnHit, CreateDamageZone, DamageZoneTail,
        StunOnHit, GrenadeCritChange, WeaponSpread, AmmoConsumption, Singularity, GrenadeSplit, MineSplit, ExplodeShot,
        Spike, MineSpawnOn, Mortar, Aura, HealthRegen, AttackCooldownReduction, MoveSpeedChange, MoveSpeedFactor,
        BotSizeScale, InstantReload, AbilitiesCount, BotResurrection, AirStrike, AirStrikeOnHit, Detonate, AllAbilities,
        DropCountChange, DropLifetimeOverride, WeaponDropRarity, SelfDamage, AssignModifier, WeaponRecoilChange,
        AmmoMaxAmountChange, AmmoToBonusCurrency, Fireworks, ExplodeOnDeath, ArmorPointsChange,
        ArmorPointsChangeByKills, Invulnerability, InvisKatanaDamage, SingleTargetKatanaDamage, InvisKatana,
        SkillDurationChange, InvisSidearm, StunAround, AutoReload, EotApplyOn, EotApplyAround, GrenadeOverride,
        KatanaWave, KatanaIgnoreBodyParts, SkillCharges, SkillCooldownReset, SkillCooldownChange, KatanaCombo, Revive,
        SkillStart, HideElement, FlamethrowerCreateDamageZone, FlamethrowerDamageZoneSpawnInterval,
        FlamethrowerFlameBallSpawnInterval, FlamethrowerDistance, EotVfxScale, DamageZoneVfxScale, SlowdownOnHit,
        SlowdownResistance, FlamethrowerAttack, FlamethrowerEot, EotDurationChange, ElementalEffectCooldown,
        ElementalReductionMultiplierChange, ElementalDamageDealtChange, RoomItemsDropOverride, WeaponPowerUp))
DESCRIBE(TriggerEffectType, VALUES(None, Permanent, OncePerRoom, HealthAmount, Reloading, Kill, ReloadingStart, LevelUp,
                                Time, Movement, OneTime, AmmoAmount, Idle, DamageReceived, EnemiesInRadius,
                                ArmorPointsAmount, DamageDealt, SkillStart, SkillEnd, SkillCooldown, SkillActivity,
                                Invisibility, KatanaSkillStrike, BotsAmount, BotSpecialAction, WeaponPowerUpActivity))

DESCRIBE(ModifierRef, BASE(EntityRef) FIELDS(buffBotCategories, buffDamageTags, buffParam1, buffParam2, buffParam3,
                          buffParam4, buffParam5, buffParamRefs, buffParamString1, buffParamString2, buffType,
                          damageRef, hudVFXName, passiveHudVFXName, playerVFXMaterialRef, sfxName, showTriggerProgress,
                          triggerDamageTags, triggerEffectType, triggerParam1, triggerParam2, triggerParam3,
                          triggerParamRefs, triggerParamString1, triggerParamString2, vfxNames))

} // namespace Portable::Reference::Modifiers
