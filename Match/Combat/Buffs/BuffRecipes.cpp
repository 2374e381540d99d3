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
// The buff works on those who made the trigger fire.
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
        Add<DamageDealtChangeBuffComponent, Percent<1>, Number<2>, Percent<3>, Tags, BotCategories, AllRefs>},
    {BuffType::DamageDealtChangeByDistance, Add<DamageDealtChangeByDistanceBuffComponent, Percent<1>, Percent<2>,
                                                Number<3>, Number<4>, Tags, BotCategories, AllRefs>},
    {BuffType::DamageDealtUnderEotChange,
        Add<DamageDealtUnderEotChangeBuffComponent, Percent<1>, Number<2>, Tags, AllRefs>},
    {BuffType::WeaponDamageChange, Add<WeaponDamageChangeBuffComponent, Percent<1>, Number<2>, Values<1>>},
    {BuffType::WeaponSpeed, Add<WeaponSpeedBuffComponent, Percent<1>>},
    {BuffType::DamageDealtByEnemyAmount,
        Add<DamageDealtByEnemyAmountBuffComponent, Percent<1>, Number<2>, Tags, AllRefs>},
    {BuffType::AdditionalShot, Add<AdditionalShotBuffComponent, Percent<1>, Whole<2>>},
    {BuffType::InstantKill, AddInstantKill},
    {BuffType::WeaponCritChange, Add<WeaponCritChangeBuffComponent, Percent<1>, Percent<2>, Whole<3>>},
    {BuffType::TripleBarrel, Add<WeaponTripleBarrelBuffComponent, Number<1>, Percent<2>>},
    {BuffType::GrenadeSpawnOn,
        OnParticipants<Add<GrenadeSpawnOnBuffComponent, Whole<1>, Percent<2>, ValueOrFirst<1>, RefAt<1>>>},
    {BuffType::SingularitySpawnOn, OnParticipants<Add<SingularitySpawnOnBuffComponent, Percent<1>, Number<2>, Number<3>,
                                       Number<4>, ValueOrFirst<1>, BotCategories>>},
    {BuffType::HealthMaxChange, Add<HealthMaxChangeBuffComponent, Percent<1>, Number<2>>},
    {BuffType::HealthFactor, Add<HealthFactorBuffComponent, Percent<1>>},
    {BuffType::DamageReceivedChange, Add<DamageReceivedChangeBuffComponent, Percent<1>, Number<2>, Tags>},
    {BuffType::StunResistanceChange, Add<StunResistanceChangeBuffComponent, Percent<1>>},
    {BuffType::HealChange, Add<HealChangeBuffComponent, Percent<1>, Number<2>>},
    {BuffType::Heal, Add<HealBuffComponent, Percent<1>>},
    {BuffType::RadiusChange, Add<RadiusChangeBuffComponent, Percent<1>, Values<1>>},
    {BuffType::Vampire, Add<VampireBuffComponent, Percent<1>, Number<2>, Tags, AllRefs>},
    {BuffType::ShowAbilityDialog, Add<ShowAbilityDialogBuffComponent, Whole<1>>},
    {BuffType::AddAbilitiesInstant, Add<AddAbilitiesInstantBuffComponent, AllRefs>},
    {BuffType::WeaponPenetration, Add<WeaponPenetrationBuffComponent, Whole<1>>},
    {BuffType::WeaponBursting, Splinters},
    {BuffType::SplinterBullet, Splinters},
    {BuffType::WeaponRicochet, Add<WeaponRicochetBuffComponent, WholePercent<1>, Number<2>, IsTrue<1>>},
    {BuffType::ChainLightning, OnParticipants<Add<ChainLightningBuffComponent, Itself, Damage, DamageTags, Number<2>,
                                   Number<3>, Whole<4>, ValueOrFirst<1>>>},
    {BuffType::ChainLightningChange, Add<ChainLightningChangeBuffComponent, Whole<1>, Number<2>>},
    {BuffType::ClipSizeChange, Add<ClipSizeChangeBuffComponent, Percent<1>>},
    {BuffType::AmmoChange, Add<AmmoChangeBuffComponent, Percent<1>, Whole<2>, Value<1>>},
    {BuffType::StockAmmoChange, Add<StockAmmoChangeBuffComponent, Percent<1>, AllRefs>},
    {BuffType::StockAmmoOverride, Add<StockAmmoOverrideBuffComponent, AmmoAmount, AllRefs>},
    {BuffType::Intangibility, Add<IntangibilityBuffComponent, Damage, DamageTags, Number<2>>},
    {BuffType::IgniteOnHit, ByWeapon<Percent<1>, Number<2>, Add<IgniteOnHitBuffComponent, RefById<1>, BotCategories>>},
    {BuffType::CreateDamageZone, Add<CreateDamageZoneBuffComponent, RefAt<1>, IsOne<1>>},
    {BuffType::DamageZoneTail, Add<DamageZoneTailBuffComponent, Square<1>, RefById<1>>},
    {BuffType::StunOnHit,
        ByWeapon<Percent<1>, Number<2>, Add<StunOnHitBuffComponent, Number<3>, BotCategories, RefAt<1>>>},
    {BuffType::GrenadeCritChange, Add<GrenadeCritChangeBuffComponent, Percent<1>, Percent<2>>},
    {BuffType::WeaponSpread, Add<WeaponSpreadBuffComponent, Percent<1>>},
    {BuffType::AmmoConsumption, Add<AmmoConsumptionBufComponent, Whole<1>>},
    {BuffType::Singularity, Add<SingularityBuffComponent, Number<1>, Number<2>, Number<3>, BotCategories, AllRefs>},
    {BuffType::GrenadeSplit, Add<GrenadeSplitBuffComponent, Percent<1>, Whole<2>, Number<3>, Number<4>>},
    {BuffType::MineSplit, Add<MineSplitBuffComponent, Percent<1>, Whole<2>, Number<3>, Whole<4>>},
    {BuffType::ExplodeShot, Add<ExplodeShotBuffComponent, Percent<1>, Number<2>, Percent<3>>},
    {BuffType::Spike, Add<SpikeBuffComponent, Damage, DamageTags>},
    {BuffType::MineSpawnOn,
        OnParticipants<Add<MineSpawnOnBuffComponent, Whole<1>, Percent<2>, ValueOrFirst<1>, AllRefs>>},
    {BuffType::Mortar,
        Add<MortarBuffComponent, RefAt<2>, DamageIfFits, Number<2>, Number<3>, Number<4>, Square<5>, RefAt<1>>},
    {BuffType::Aura, Add<AuraBuffComponent, Square<1>, Number<2>, RefById<1>>},
    {BuffType::HealthRegen,
        Add<HealthRegenBuffComponent, Interval<1>, Number<2>, Percent<3>, Constant<-1.f>, BotCategories>},
    {BuffType::AttackCooldownReduction, Add<AttackCooldownReductionBuffComponent, Percent<1>>},
    {BuffType::MoveSpeedChange, Add<MoveSpeedChangeBuffComponent, Percent<1>>},
    {BuffType::MoveSpeedFactor, Add<MoveSpeedFactorBuffComponent, Percent<1>, Text<1>>},
    {BuffType::BotSizeScale, Add<BotSizeScaleBuffComponent, Percent<1>>},
    {BuffType::InstantReload, Add<InstantReloadBuffComponent>},
    {BuffType::AbilitiesCount, Add<AbilitiesCountBuffComponent, Whole<1>>},
    {BuffType::BotResurrection, Add<BotResurrectionBuffComponent, Percent<1>, Percent<2>, Percent<3>, BotCategories>},
    {BuffType::AirStrike, Add<AirStrikeBuffComponent, Whole<1>, Number<2>, IsOne<3>, FirstRefIfFits, Text<1>, Text<2>>},
    {BuffType::AirStrikeOnHit, Add<AirStrikeOnHitBuffComponent, FirstRefIfFits, Percent<1>, Number<2>>},
    {BuffType::Detonate,
        Add<DetonateBuffComponent, Whole<1>, Number<2>, Number<3>, Number<4>, FirstRefIfFits, Text<2>>},
    {BuffType::AllAbilities, Add<AllAbilitiesBuffComponent>},
    {BuffType::DropCountChange, Add<DropCountChangeBuffComponent, Percent<1>, Text<1>>},
    {BuffType::DropLifetimeOverride, Add<DropLifetimeOverrideBuffComponent, Number<1>>},
    {BuffType::WeaponDropRarity, Add<WeaponDropRarityBuffComponent, AllRefs>},
    {BuffType::SelfDamage, Add<SelfDamageBuffComponent, Interval<1>, Damage, Constant<Never>>},
    {BuffType::AssignModifier, Add<AssignModifierBuffComponent, Square<1>, Value<1>, AllRefs>},
    {BuffType::WeaponRecoilChange, Add<WeaponRecoilChangeBuffComponent, Percent<1>>},
    {BuffType::AmmoMaxAmountChange, Add<AmmoMaxAmountChangeBuffComponent, Percent<1>>},
    {BuffType::AmmoToBonusCurrency, Add<AmmoToBonusCurrencyBuffComponent, Number<1>>},
    {BuffType::Fireworks, Add<FireworksBuffComponent, Whole<1>, Number<2>, Number<3>, Percent<4>, Number<5>, RefAt<1>>},
    {BuffType::ExplodeOnDeath, Add<ExplodeOnDeathBuffComponent, IsOne<1>, FirstRefIfFits>},
    {BuffType::ArmorPointsChange, Add<ArmorPointsBuffComponent, Whole<1>>},
    {BuffType::ArmorPointsChangeByKills, Add<ArmorPointsByKillsBuffComponent, Whole<1>, Whole<2>, Whole<3>>},
    {BuffType::Invulnerability, Add<InvulnerabilityBuffComponent>},
    {BuffType::InvisKatanaDamage, Add<InvisKatanaDamageBuffComponent, Percent<1>>},
    {BuffType::SingleTargetKatanaDamage, Add<SingleTargetKatanaDamageBuffComponent, Percent<1>>},
    {BuffType::InvisKatana, Add<InvisKatanaBuffComponent, AllRefs>},
    {BuffType::SkillDurationChange, Add<SkillDurationChangeBuffComponent, Number<1>, AllRefs>},
    {BuffType::InvisSidearm, Add<InvisSidearmBuffComponent, ValueOrFirst<1>>},
    {BuffType::StunAround, Add<StunAroundBuffComponent, Number<1>, Number<2>>},
    {BuffType::AutoReload, Add<AutoReloadBuffComponent>},
    {BuffType::EotApplyOn, OnParticipants<Add<EotApplyOnBuffComponent, ValueOrFirst<1>, AllRefs>>},
    {BuffType::EotApplyAround,
        OnParticipants<Add<EotApplyAroundBuffComponent, Percent<1>, Number<2>, ValueOrFirst<1>, AllRefs>>},
    {BuffType::GrenadeOverride, Add<GrenadeOverrideBuffComponent, FirstRefIfFits>},
    {BuffType::KatanaWave, Add<KatanaWaveBuffComponent, Damage, RefAt<1>>},
    {BuffType::KatanaIgnoreBodyParts, AddKatanaIgnoreBodyParts},
    {BuffType::SkillCharges, Add<SkillChargesBuffComponent, Whole<1>, AllRefs>},
    {BuffType::SkillCooldownReset, Add<SkillCooldownResetBuffComponent, AllRefs, Whole<1>>},
    {BuffType::SkillCooldownChange, Add<SkillCooldownChangeBuffComponent, AllRefs, Number<1>, Percent<2>>},
    {BuffType::KatanaCombo, Add<KatanaComboBuffComponent, Percent<1>>},
    {BuffType::Revive, Add<ReviveBuffComponent, Percent<1>, Number<2>, Number<3>, Whole<4>>},
    {BuffType::SkillStart, Add<SkillStartBuffComponent, AllRefs>},
    {BuffType::HideElement, Add<HideElementBuffComponent, Values<1>>},
    {BuffType::FlamethrowerCreateDamageZone,
        Add<FlamethrowerCreateDamageZoneBuffComponent, RefAt<1>, Number<1>, Number<2>>},
    {BuffType::FlamethrowerDamageZoneSpawnInterval, Add<FlamethrowerDamageZoneSpawnIntervalBuffComponent, Number<1>>},
    {BuffType::FlamethrowerFlameBallSpawnInterval, Add<FlamethrowerFlameBallSpawnIntervalBuffComponent, Number<1>>},
    {BuffType::FlamethrowerDistance, Add<FlamethrowerDistanceBuffComponent, Number<1>>},
    {BuffType::EotVfxScale, Add<EotVfxScaleBuffComponent, Percent<1>, AllRefs>},
    {BuffType::DamageZoneVfxScale, Add<DamageZoneVfxScaleBuffComponent, Percent<1>, AllRefs>},
    {BuffType::SlowdownOnHit, ByWeapon<Percent<3>, Number<4>,
                                  Add<SlowdownOnHitBuffComponent, Number<1>, SpeedLeft, RefAt<1>, BotCategories>>},
    {BuffType::SlowdownResistance, Add<SlowdownResistanceBuffComponent>},
    {BuffType::FlamethrowerAttack, Add<FlamethrowerAttackBuffComponent, RefAt<1>>},
    {BuffType::FlamethrowerEot, Add<FlamethrowerEotBuffComponent, AllRefs>},
    {BuffType::EotDurationChange, Add<EotDurationChangeBuffComponent, AllRefs, Number<1>>},
    {BuffType::ElementalEffectCooldown,
        Add<ElementalEffectCooldownBuffComponent, ValueOrFirst<1>, Number<1>, Constant<Never>>},
    {BuffType::ElementalReductionMultiplierChange, Add<ElementalReductionMultiplierChangeBuffComponent, Percent<1>>},
    {BuffType::ElementalDamageDealtChange, Add<ElementalDamageDealtChangeBuffComponent, Percent<1>>},
    {BuffType::RoomItemsDropOverride, Add<RoomItemsDropOverrideBuffComponent, RefAt<1>>},
    {BuffType::WeaponPowerUp, Add<WeaponPowerUpBuffComponent, Whole<1>, Whole<2>>},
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
