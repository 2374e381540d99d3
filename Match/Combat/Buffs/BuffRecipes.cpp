#include "Combat/Buffs/Modifiers.h"
#include "Combat/Buffs/Recipe.h"
#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Components/WeaponBuffs.h"
#include "Records/Abilities.h"
#include "Records/BotAttacks.h"
#include "Records/Bots.h"
#include "Records/Drops.h"
#include "Records/Projectiles.h"
#include "Records/Skills.h"
#include "Records/Weapons.h"

namespace Gameplay {

namespace Recipes {

namespace {

constexpr float Never = std::numeric_limits<float>::lowest(); // long before any time of the match

// The chance that the buff takes effect depends on the weapon.
template<auto Chance, auto RateOfFire, auto Buff>
constexpr auto ByWeapon = Both<Add<WeaponDependentBuffDataComponent, Chance, RateOfFire>, Buff>;
// The buff works on the characters that made the trigger fire.
template<auto Buff> constexpr auto OnParticipants = Both<Add<TriggerParticipantsComponent>, Buff>;

Ref<ModifierRef> Itself(const Source& from) { return &from.record; }
std::optional<int32_t> AmmoAmount(const Source& from) {
    const int32_t amount = Whole<1>(from);
    return amount == -1 ? std::nullopt : std::optional(amount);
}
// The record says how much speed is taken away.
float SpeedLeft(const Source& from) { return (100 - Number<2>(from)) * Utils::MathUtil::PercentToCoef; }

void AddInstantKill(ModifiersEntity buff, const Source& from) {
    if (Number<3>(from) > 0) Add<WeaponDependentBuffDataComponent, Percent<2>, Number<3>>(buff, from);
    Add<InstantKillBuffComponent, Percent<2>, Percent<1>, Tags, BotCategories, AllRefs>(buff, from);
}
void AddKatanaIgnoreBodyParts(ModifiersEntity buff, const Source& from) {
    if (!Text<1>(from).IsNullOrEmpty()) Add<KatanaIgnoreBodyPartsBuffComponent, Values<1>>(buff, from);
}

constexpr auto Splinters = Add<SplinterBulletBuffComponent, WholePercent<1>, Number<2>, Whole<3>, IsTrue<1>>;

constexpr Recipe<BuffType> Buffs[] = {
    {BuffType::None, Nothing},
    {BuffType::DamageDealtChange,
        FILL(DamageDealtChangeBuffComponent, .damageIncreaseCoef = Percent<1>(from), .damageIncrease = Number<2>(from),
            .minHealthLeftFilter = Percent<3>(from), .damageTags = Tags(from), .botCategoryRefs = BotCategories(from),
            .damageSourceRefs = AllRefs(from))},
    {BuffType::DamageDealtChangeByDistance,
        FILL(DamageDealtChangeByDistanceBuffComponent, .minDistanceDamageCoef = Percent<1>(from),
            .maxDistanceDamageCoef = Percent<2>(from), .minDistance = Number<3>(from), .maxDistance = Number<4>(from),
            .damageTags = Tags(from), .botCategoryRefs = BotCategories(from), .damageSourceRefs = AllRefs(from))},
    {BuffType::DamageDealtUnderEotChange,
        FILL(DamageDealtUnderEotChangeBuffComponent, .damageIncreaseCoef = Percent<1>(from),
            .damageIncrease = Number<2>(from), .damageTags = Tags(from), .effectOverTimeRefs = AllRefs(from))},
    {BuffType::WeaponDamageChange, FILL(WeaponDamageChangeBuffComponent, .damageIncreaseCoef = Percent<1>(from),
                                       .damageIncrease = Number<2>(from), .ammoType = Values<1>(from))},
    {BuffType::WeaponSpeed, Add<WeaponSpeedBuffComponent, Percent<1>>},
    {BuffType::DamageDealtByEnemyAmount,
        FILL(DamageDealtByEnemyAmountBuffComponent, .damageDeltaForEachEnemyCoef = Percent<1>(from),
            .radius = Number<2>(from), .damageTags = Tags(from), .damageSourceRefs = AllRefs(from))},
    {BuffType::AdditionalShot,
        FILL(AdditionalShotBuffComponent, .chance = Percent<1>(from), .numberShots = Whole<2>(from))},
    {BuffType::InstantKill, AddInstantKill},
    {BuffType::WeaponCritChange, FILL(WeaponCritChangeBuffComponent, .chanceCoef = Percent<1>(from),
                                     .damageCoef = Percent<2>(from), .shotAmountRequired = Whole<3>(from))},
    {BuffType::TripleBarrel,
        FILL(WeaponTripleBarrelBuffComponent, .angle = Number<1>(from), .damageDecreaseCoef = Percent<2>(from))},
    {BuffType::GrenadeSpawnOn,
        OnParticipants<FILL(GrenadeSpawnOnBuffComponent, .numberGrenades = Whole<1>(from), .chance = Percent<2>(from),
            .sourcePosition = ValueOrFirst<1>(from), .spawnedEntityRef = RefAt<1>(from))>},
    {BuffType::SingularitySpawnOn,
        OnParticipants<FILL(SingularitySpawnOnBuffComponent, .chanceCoef = Percent<1>(from), .radius = Number<2>(from),
            .duration = Number<3>(from), .attractVelocity = Number<4>(from), .sourcePosition = ValueOrFirst<1>(from),
            .botCategoryRefs = BotCategories(from))>},
    {BuffType::HealthMaxChange,
        FILL(HealthMaxChangeBuffComponent, .healthIncreaseCoef = Percent<1>(from), .healthIncrease = Number<2>(from))},
    {BuffType::HealthFactor, Add<HealthFactorBuffComponent, Percent<1>>},
    {BuffType::DamageReceivedChange, FILL(DamageReceivedChangeBuffComponent, .damageDecreaseCoef = Percent<1>(from),
                                         .damageDecrease = Number<2>(from), .damageTags = Tags(from))},
    {BuffType::StunResistanceChange, Add<StunResistanceChangeBuffComponent, Percent<1>>},
    {BuffType::HealChange,
        FILL(HealChangeBuffComponent, .healEfficiencyCoef = Percent<1>(from), .healEfficiency = Number<2>(from))},
    {BuffType::Heal, Add<HealBuffComponent, Percent<1>>},
    {BuffType::RadiusChange,
        FILL(RadiusChangeBuffComponent, .radiusCoef = Percent<1>(from), .ownerTypes = Values<1>(from))},
    {BuffType::Vampire,
        FILL(VampireBuffComponent, .restoreHealthCoef = Percent<1>(from), .restoreMinHealth = Number<2>(from),
            .damageTags = Tags(from), .damageSourceRefs = AllRefs(from))},
    {BuffType::ShowAbilityDialog, Add<ShowAbilityDialogBuffComponent, Whole<1>>},
    {BuffType::AddAbilitiesInstant, Add<AddAbilitiesInstantBuffComponent, AllRefs>},
    {BuffType::WeaponPenetration, Add<WeaponPenetrationBuffComponent, Whole<1>>},
    {BuffType::WeaponBursting, Splinters},
    {BuffType::SplinterBullet, Splinters},
    {BuffType::WeaponRicochet, FILL(WeaponRicochetBuffComponent, .damageCoef = WholePercent<1>(from),
                                   .radius = Number<2>(from), .secondaryShotIsRaycast = IsTrue<1>(from))},
    {BuffType::ChainLightning,
        OnParticipants<FILL(ChainLightningBuffComponent, .modifierRef = Itself(from), .damageRef = Damage(from),
            .damageTags = DamageTags(from), .stunDuration = Number<2>(from), .radius = Number<3>(from),
            .count = Whole<4>(from), .sourcePosition = ValueOrFirst<1>(from))>},
    {BuffType::ChainLightningChange,
        FILL(ChainLightningChangeBuffComponent, .extraCount = Whole<1>(from), .extraRadius = Number<2>(from))},
    {BuffType::ClipSizeChange, Add<ClipSizeChangeBuffComponent, Percent<1>>},
    {BuffType::AmmoChange, OnParticipants<FILL(AmmoChangeBuffComponent, .ammoCoef = Percent<1>(from),
                               .ammoMin = Whole<2>(from), .type = Value<1>(from))>},
    {BuffType::StockAmmoChange,
        FILL(StockAmmoChangeBuffComponent, .ammoCoef = Percent<1>(from), .ammoRefs = AllRefs(from))},
    {BuffType::StockAmmoOverride,
        FILL(StockAmmoOverrideBuffComponent, .ammoAmount = AmmoAmount(from), .ammoRefs = AllRefs(from))},
    {BuffType::Intangibility, FILL(IntangibilityBuffComponent, .damageRef = Damage(from),
                                  .damageTags = DamageTags(from), .duration = Number<2>(from))},
    {BuffType::IgniteOnHit, ByWeapon<Percent<1>, Number<2>,
                                FILL(IgniteOnHitBuffComponent, .effectOfTimeRef = RefById<1>(from),
                                    .botCategoryRefs = BotCategories(from))>},
    {BuffType::CreateDamageZone,
        FILL(CreateDamageZoneBuffComponent, .damageZoneRef = RefAt<1>(from), .followCharacter = IsOne<1>(from))},
    {BuffType::DamageZoneTail,
        FILL(DamageZoneTailBuffComponent, .sqrDistance = Square<1>(from), .damageZoneRef = RefById<1>(from))},
    {BuffType::StunOnHit, ByWeapon<Percent<1>, Number<2>,
                              FILL(StunOnHitBuffComponent, .duration = Number<3>(from),
                                  .botCategoryRefs = BotCategories(from), .elementalEffectVisualRef = RefAt<1>(from))>},
    {BuffType::GrenadeCritChange,
        FILL(GrenadeCritChangeBuffComponent, .chanceCoef = Percent<1>(from), .damageCoef = Percent<2>(from))},
    {BuffType::WeaponSpread, Add<WeaponSpreadBuffComponent, Percent<1>>},
    {BuffType::AmmoConsumption, Add<AmmoConsumptionBufComponent, Whole<1>>},
    {BuffType::Singularity, FILL(SingularityBuffComponent, .radius = Number<1>(from), .duration = Number<2>(from),
                                .attractVelocity = Number<3>(from), .botCategoryRefs = BotCategories(from),
                                .affectedEntityRefs = AllRefs(from))},
    {BuffType::GrenadeSplit,
        FILL(GrenadeSplitBuffComponent, .damageCoef = Percent<1>(from), .splitCount = Whole<2>(from),
            .radius = Number<3>(from), .throwVelocity = Number<4>(from))},
    {BuffType::MineSplit, FILL(MineSplitBuffComponent, .damageCoef = Percent<1>(from), .splitCount = Whole<2>(from),
                              .radius = Number<3>(from), .countLimit = Whole<4>(from))},
    {BuffType::ExplodeShot, FILL(ExplodeShotBuffComponent, .chanceCoef = Percent<1>(from), .radius = Number<2>(from),
                                .damageCoef = Percent<3>(from))},
    {BuffType::Spike, FILL(SpikeBuffComponent, .damageRef = Damage(from), .damageTags = DamageTags(from))},
    {BuffType::MineSpawnOn,
        OnParticipants<FILL(MineSpawnOnBuffComponent, .numberMines = Whole<1>(from), .chance = Percent<2>(from),
            .sourcePosition = ValueOrFirst<1>(from), .minePropertiesRefs = AllRefs(from))>},
    {BuffType::Mortar, FILL(MortarBuffComponent, .zoneRef = RefAt<2>(from), .damageRef = DamageIfFits(from),
                           .telegraphRadius = Number<2>(from), .targetSectorAngleDegrees = Number<3>(from),
                           .telegraphDuration = Number<4>(from), .maxTargetSqrDistance = Square<5>(from),
                           .grenadeRef = RefAt<1>(from))},
    {BuffType::Aura, FILL(AuraBuffComponent, .sqrRadius = Square<1>(from), .period = Number<2>(from),
                         .effectOfTimeRef = RefById<1>(from))},
    {BuffType::HealthRegen,
        FILL(HealthRegenBuffComponent, .tickInterval = Interval<1>(from), .amount = Number<2>(from),
            .amountCoef = Percent<3>(from), .lastActivationTime = -1.f, .botCategoryRefs = BotCategories(from))},
    {BuffType::AttackCooldownReduction, Add<AttackCooldownReductionBuffComponent, Percent<1>>},
    {BuffType::MoveSpeedChange, Add<MoveSpeedChangeBuffComponent, Percent<1>>},
    {BuffType::MoveSpeedFactor,
        FILL(MoveSpeedFactorBuffComponent, .moveSpeedMultiplier = Percent<1>(from), .tag = Text<1>(from))},
    {BuffType::BotSizeScale, Add<BotSizeScaleBuffComponent, Percent<1>>},
    {BuffType::InstantReload, Add<InstantReloadBuffComponent>},
    {BuffType::AbilitiesCount, Add<AbilitiesCountBuffComponent, Whole<1>>},
    {BuffType::BotResurrection,
        FILL(BotResurrectionBuffComponent, .chanceCoef = Percent<1>(from), .chanceHeadCoef = Percent<2>(from),
            .respawnChanceCoef = Percent<3>(from), .botCategoryRefs = BotCategories(from))},
    {BuffType::AirStrike,
        FILL(AirStrikeBuffComponent, .projectileCount = Whole<1>(from), .strikeDuration = Number<2>(from),
            .targetPlayer = IsOne<3>(from), .attackRef = FirstRefIfFits(from), .sfxName = Text<1>(from),
            .volumeName = Text<2>(from))},
    {BuffType::AirStrikeOnHit, FILL(AirStrikeOnHitBuffComponent, .airStrikeRef = FirstRefIfFits(from),
                                   .damageCoef = Percent<1>(from), .delayBeforeStart = Number<2>(from))},
    {BuffType::Detonate, FILL(DetonateBuffComponent, .projectileCount = Whole<1>(from), .sectorAngle = Number<2>(from),
                             .offsetRadius = Number<3>(from), .offsetHeight = Number<4>(from),
                             .attackRef = FirstRefIfFits(from), .sfxName = Text<2>(from))},
    {BuffType::AllAbilities, Add<AllAbilitiesBuffComponent>},
    {BuffType::DropCountChange,
        FILL(DropCountChangeBuffComponent, .dropTriggerWeightCoef = Percent<1>(from), .dropTriggerTag = Text<1>(from))},
    {BuffType::DropLifetimeOverride, Add<DropLifetimeOverrideBuffComponent, Number<1>>},
    {BuffType::WeaponDropRarity, Add<WeaponDropRarityBuffComponent, AllRefs>},
    {BuffType::SelfDamage, FILL(SelfDamageBuffComponent, .tickInterval = Interval<1>(from),
                               .healthPercentageDamageRef = Damage(from), .lastActivationTime = Never)},
    {BuffType::AssignModifier, FILL(AssignModifierBuffComponent, .sqrRadius = Square<1>(from), .target = Value<1>(from),
                                   .modifiers = AllRefs(from))},
    {BuffType::WeaponRecoilChange, Add<WeaponRecoilChangeBuffComponent, Percent<1>>},
    {BuffType::AmmoMaxAmountChange, Add<AmmoMaxAmountChangeBuffComponent, Percent<1>>},
    {BuffType::AmmoToBonusCurrency, Add<AmmoToBonusCurrencyBuffComponent, Number<1>>},
    {BuffType::Fireworks, FILL(FireworksBuffComponent, .count = Whole<1>(from), .minSpreadRadius = Number<2>(from),
                              .maxSpreadRadius = Number<3>(from), .damageCoef = Percent<4>(from),
                              .startOffset = Number<5>(from), .weaponProjectilePropertiesRef = RefAt<1>(from))},
    {BuffType::ExplodeOnDeath, FILL(ExplodeOnDeathBuffComponent, .dontExplodeOnHeadshot = IsOne<1>(from),
                                   .botAttackRef = FirstRefIfFits(from))},
    {BuffType::ArmorPointsChange, Add<ArmorPointsBuffComponent, Whole<1>>},
    {BuffType::ArmorPointsChangeByKills, FILL(ArmorPointsByKillsBuffComponent, .amount = Whole<1>(from),
                                             .amountCap = Whole<2>(from), .killRequiredAmount = Whole<3>(from))},
    {BuffType::Invulnerability, Add<InvulnerabilityBuffComponent>},
    {BuffType::InvisKatanaDamage, Add<InvisKatanaDamageBuffComponent, Percent<1>>},
    {BuffType::SingleTargetKatanaDamage, Add<SingleTargetKatanaDamageBuffComponent, Percent<1>>},
    {BuffType::InvisKatana, Add<InvisKatanaBuffComponent, AllRefs>},
    {BuffType::SkillDurationChange,
        FILL(SkillDurationChangeBuffComponent, .skillAddSeconds = Number<1>(from), .skillRefs = AllRefs(from))},
    {BuffType::InvisSidearm, Add<InvisSidearmBuffComponent, ValueOrFirst<1>>},
    {BuffType::StunAround, FILL(StunAroundBuffComponent, .radius = Number<1>(from), .duration = Number<2>(from))},
    {BuffType::AutoReload, Add<AutoReloadBuffComponent>},
    {BuffType::EotApplyOn, OnParticipants<FILL(EotApplyOnBuffComponent, .sourcePosition = ValueOrFirst<1>(from),
                               .effectOverTimeRefs = AllRefs(from))>},
    {BuffType::EotApplyAround,
        OnParticipants<FILL(EotApplyAroundBuffComponent, .chance = Percent<1>(from), .distance = Number<2>(from),
            .sourcePosition = ValueOrFirst<1>(from), .effectOverTimeRefs = AllRefs(from))>},
    {BuffType::GrenadeOverride, Add<GrenadeOverrideBuffComponent, FirstRefIfFits>},
    {BuffType::KatanaWave,
        FILL(KatanaWaveBuffComponent, .damageRef = Damage(from), .weaponProjectilePropertiesRef = RefAt<1>(from))},
    {BuffType::KatanaIgnoreBodyParts, AddKatanaIgnoreBodyParts},
    {BuffType::SkillCharges,
        FILL(SkillChargesBuffComponent, .charges = Whole<1>(from), .skillChargeRefs = AllRefs(from))},
    {BuffType::SkillCooldownReset,
        FILL(SkillCooldownResetBuffComponent, .skillRefs = AllRefs(from), .chargesCount = Whole<1>(from))},
    {BuffType::SkillCooldownChange, FILL(SkillCooldownChangeBuffComponent, .skillRefs = AllRefs(from),
                                        .seconds = Number<1>(from), .durationDeltaCoef = Percent<2>(from))},
    {BuffType::KatanaCombo, Add<KatanaComboBuffComponent, Percent<1>>},
    {BuffType::Revive, FILL(ReviveBuffComponent, .healAmountCoef = Percent<1>(from), .stunRadius = Number<2>(from),
                           .stunDuration = Number<3>(from), .usageCount = Whole<4>(from))},
    {BuffType::SkillStart, Add<SkillStartBuffComponent, AllRefs>},
    {BuffType::HideElement, Add<HideElementBuffComponent, Values<1>>},
    {BuffType::FlamethrowerCreateDamageZone,
        FILL(FlamethrowerCreateDamageZoneBuffComponent, .damageZoneRef = RefAt<1>(from),
            .spawnInterval = Number<1>(from), .thresholdAngle = Number<2>(from))},
    {BuffType::FlamethrowerDamageZoneSpawnInterval, Add<FlamethrowerDamageZoneSpawnIntervalBuffComponent, Number<1>>},
    {BuffType::FlamethrowerFlameBallSpawnInterval, Add<FlamethrowerFlameBallSpawnIntervalBuffComponent, Number<1>>},
    {BuffType::FlamethrowerDistance, Add<FlamethrowerDistanceBuffComponent, Number<1>>},
    {BuffType::EotVfxScale,
        FILL(EotVfxScaleBuffComponent, .scaleSize = Percent<1>(from), .effectOverTimeRefs = AllRefs(from))},
    {BuffType::DamageZoneVfxScale,
        FILL(DamageZoneVfxScaleBuffComponent, .scaleSize = Percent<1>(from), .damageZoneRefs = AllRefs(from))},
    {BuffType::SlowdownOnHit,
        ByWeapon<Percent<3>, Number<4>,
            FILL(SlowdownOnHitBuffComponent, .duration = Number<1>(from), .slowdownCoef = SpeedLeft(from),
                .elementalEffectVisualRef = RefAt<1>(from), .botCategoryRefs = BotCategories(from))>},
    {BuffType::SlowdownResistance, Add<SlowdownResistanceBuffComponent>},
    {BuffType::FlamethrowerAttack, Add<FlamethrowerAttackBuffComponent, RefAt<1>>},
    {BuffType::FlamethrowerEot, Add<FlamethrowerEotBuffComponent, AllRefs>},
    {BuffType::EotDurationChange,
        FILL(EotDurationChangeBuffComponent, .effectOverTimeRefs = AllRefs(from), .durationDelta = Number<1>(from))},
    {BuffType::ElementalEffectCooldown, FILL(ElementalEffectCooldownBuffComponent, .buffType = ValueOrFirst<1>(from),
                                            .cooldownDuration = Number<1>(from), .nextAllowedUsageTime = Never)},
    {BuffType::ElementalReductionMultiplierChange, Add<ElementalReductionMultiplierChangeBuffComponent, Percent<1>>},
    {BuffType::ElementalDamageDealtChange, Add<ElementalDamageDealtChangeBuffComponent, Percent<1>>},
    {BuffType::RoomItemsDropOverride, Add<RoomItemsDropOverrideBuffComponent, RefAt<1>>},
    {BuffType::WeaponPowerUp, FILL(WeaponPowerUpBuffComponent, .killAmountRequired = Whole<1>(from),
                                  .poweredShotsAmountMax = Whole<2>(from))},
};

} // namespace

} // namespace Recipes

void AddBuffEffectComponent(ModifiersEntity buff, const ModifierRef& record, const IReference& reference) {
    const auto recipe = std::ranges::find(Recipes::Buffs, record.buffType, &Recipes::Recipe<BuffType>::type);
    if (recipe == std::end(Recipes::Buffs)) throw NotSupportedException("Buff creation is not implemented");
    recipe->add(buff,
        {
            .record = record,
            .numbers = {record.buffParam1, record.buffParam2, record.buffParam3, record.buffParam4, record.buffParam5},
            .texts = {record.buffParamString1, record.buffParamString2},
            .refs = record.buffParamRefs,
            .tags = record.buffDamageTags,
            .reference = &reference,
        });
}

} // namespace Gameplay
