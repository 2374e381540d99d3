#include "Combat/Buffs/Modifiers.h"
#include "Combat/Buffs/Recipe.h"
#include "Core/Components/Triggers.h"
#include "Records/Bots.h"
#include "Records/Skills.h"

namespace Gameplay {

namespace Recipes {

namespace {

// The record says how much of the first period has passed, in percent.
float FirstPeriod(const Source& from) { return Number<2>(from) * Percent<3>(from); }

// Without such an action the modifier never holds.
void AddBotSpecialAction(ModifiersEntity modifier, const Source& from) {
    if (!from.refs.IsEmpty() && from.refs[0].As<BotSpecialActionRef>())
        Add<BotSpecialActionTriggerComponent, FirstRefIfFits>(modifier, from);
}

constexpr Recipe<TriggerEffectType> Triggers[] = {
    {TriggerEffectType::None, Nothing},
    {TriggerEffectType::Permanent, Add<PermanentTriggerComponent>},
    {TriggerEffectType::OncePerRoom, FILL(OncePerRoomTriggerComponent, .usageCount = Whole<3>(from),
                                         .cooldown = Number<1>(from), .duration = Number<2>(from))},
    {TriggerEffectType::HealthAmount, FILL(HealthAmountTriggerComponent, .healthCoef = Percent<1>(from),
                                          .usageCount = Whole<2>(from), .compareType = Value<1>(from))},
    {TriggerEffectType::Reloading, Add<ReloadingTriggerComponent>},
    {TriggerEffectType::Kill, FILL(KillTriggerComponent, .killRequiredAmount = Whole<3>(from), .damageTags = Tags(from),
                                  .hitEffectType = Values<2>(from), .damageSourceRefs = AllRefs(from),
                                  .cooldown = Number<1>(from), .duration = Number<2>(from))},
    {TriggerEffectType::ReloadingStart,
        FILL(ReloadingStartTriggerComponent, .cooldown = Number<1>(from), .timeLeft = Number<1>(from))},
    {TriggerEffectType::LevelUp,
        FILL(LevelUpTriggerComponent, .cooldown = Number<1>(from), .timeLeft = Number<1>(from))},
    {TriggerEffectType::Time, FILL(TimeTriggerComponent, .period = Number<2>(from), .time = FirstPeriod(from),
                                  .cooldown = Number<1>(from), .timeLeft = Number<1>(from))},
    {TriggerEffectType::Movement, Add<MovementTriggerComponent, Square<1>>},
    {TriggerEffectType::OneTime, Add<OneTimeTriggerComponent, Number<1>>},
    {TriggerEffectType::AmmoAmount,
        FILL(AmmoAmountTriggerComponent, .maxAmount = Number<1>(from), .minAmount = Number<2>(from))},
    {TriggerEffectType::Idle, FILL(IdleTriggerComponent, .idleDetectionDuration = Number<1>(from),
                                  .idleDisableDuration = Number<2>(from), .sqrDistance = Square<3>(from))},
    {TriggerEffectType::DamageReceived,
        FILL(DamageReceivedTriggerComponent, .damageTags = Tags(from), .minDamageAmount = Number<3>(from),
            .cooldown = Number<1>(from), .duration = Number<2>(from))},
    {TriggerEffectType::EnemiesInRadius,
        FILL(EnemiesInRadiusTriggerComponent, .sqrRadius = Square<1>(from), .cooldown = Number<2>(from))},
    {TriggerEffectType::ArmorPointsAmount, Add<ArmorPointsAmountTriggerComponent, Whole<1>>},
    {TriggerEffectType::DamageDealt,
        FILL(DamageDealtTriggerComponent, .damageTags = Tags(from), .hitEffectType = Values<1>(from),
            .damageSourceRefs = AllRefs(from), .cooldown = Number<1>(from), .duration = Number<2>(from))},
    {TriggerEffectType::SkillStart, FILL(SkillStartTriggerComponent, .skillRefs = AllRefs(from),
                                        .cooldown = Number<1>(from), .timeLeft = Number<1>(from))},
    {TriggerEffectType::SkillEnd, FILL(SkillEndTriggerComponent, .skillRefs = AllRefs(from),
                                      .cooldown = Number<1>(from), .timeLeft = Number<1>(from))},
    {TriggerEffectType::SkillCooldown, Add<SkillCooldownTriggerComponent, AllRefs>},
    {TriggerEffectType::SkillActivity,
        FILL(SkillActivityTriggerComponent, .overtimeDuration = Number<1>(from), .skillRefs = AllRefs(from))},
    {TriggerEffectType::Invisibility, Add<InvisibilityTriggerComponent>},
    {TriggerEffectType::KatanaSkillStrike,
        FILL(KatanaSkillStrikeTriggerComponent, .cooldown = Number<1>(from), .timeLeft = Number<1>(from))},
    {TriggerEffectType::BotsAmount, Add<BotsAmountTriggerComponent, Whole<1>>},
    {TriggerEffectType::BotSpecialAction, AddBotSpecialAction},
    {TriggerEffectType::WeaponPowerUpActivity, Add<WeaponPowerUpActivityTriggerComponent>},
};

} // namespace

} // namespace Recipes

void SpecifyTriggerEffect(ModifiersEntity modifier, const ModifierRef& record) {
    const auto recipe =
        std::ranges::find(Recipes::Triggers, record.triggerEffectType, &Recipes::Recipe<TriggerEffectType>::type);
    if (recipe == std::end(Recipes::Triggers))
        throw NotSupportedException(
            Format("Trigger creation not implemented: {0}", static_cast<int32_t>(record.triggerEffectType)));
    recipe->add(modifier, {
                              .record = record,
                              .numbers = {record.triggerParam1, record.triggerParam2, record.triggerParam3},
                              .texts = {record.triggerParamString1, record.triggerParamString2},
                              .refs = record.triggerParamRefs,
                              .tags = record.triggerDamageTags,
                          });
}

} // namespace Gameplay
