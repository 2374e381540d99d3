#include "Combat/Buffs/Modifiers.h"
#include "Combat/Buffs/Recipe.h"
#include "Core/Components/Triggers.h"
#include "Records/Bots.h"
#include "Records/Skills.h"

namespace Gameplay {

namespace Recipes {

namespace {

// Holds for so long after something has happened.
template<class Trigger, auto... Fields>
constexpr auto AddTimed = Add<Trigger, Fields..., Number<1>, Constant<false>, Number<1>>;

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
    {TriggerEffectType::OncePerRoom, Add<OncePerRoomTriggerComponent, Whole<3>, Constant<false>, Number<1>, Number<2>>},
    {TriggerEffectType::HealthAmount, Add<HealthAmountTriggerComponent, Percent<1>, Whole<2>, Value<1>>},
    {TriggerEffectType::Reloading, Add<ReloadingTriggerComponent>},
    {TriggerEffectType::Kill,
        Add<KillTriggerComponent, Whole<3>, Constant<0>, Tags, Values<2>, AllRefs, Number<1>, Number<2>>},
    {TriggerEffectType::ReloadingStart, AddTimed<ReloadingStartTriggerComponent>},
    {TriggerEffectType::LevelUp, AddTimed<LevelUpTriggerComponent>},
    {TriggerEffectType::Time, AddTimed<TimeTriggerComponent, Number<2>, FirstPeriod>},
    {TriggerEffectType::Movement, Add<MovementTriggerComponent, Square<1>>},
    {TriggerEffectType::OneTime, Add<OneTimeTriggerComponent, Number<1>>},
    {TriggerEffectType::AmmoAmount, Add<AmmoAmountTriggerComponent, Number<1>, Number<2>>},
    {TriggerEffectType::Idle, Add<IdleTriggerComponent, Number<1>, Number<2>, Square<3>>},
    {TriggerEffectType::DamageReceived, Add<DamageReceivedTriggerComponent, Tags, Number<3>, Number<1>, Number<2>>},
    {TriggerEffectType::EnemiesInRadius, Add<EnemiesInRadiusTriggerComponent, Square<1>, Number<2>>},
    {TriggerEffectType::ArmorPointsAmount, Add<ArmorPointsAmountTriggerComponent, Whole<1>>},
    {TriggerEffectType::DamageDealt, Add<DamageDealtTriggerComponent, Tags, Values<1>, AllRefs, Number<1>, Number<2>>},
    {TriggerEffectType::SkillStart, AddTimed<SkillStartTriggerComponent, AllRefs>},
    {TriggerEffectType::SkillEnd, AddTimed<SkillEndTriggerComponent, AllRefs>},
    {TriggerEffectType::SkillCooldown, Add<SkillCooldownTriggerComponent, AllRefs>},
    {TriggerEffectType::SkillActivity, Add<SkillActivityTriggerComponent, Number<1>, AllRefs>},
    {TriggerEffectType::Invisibility, Add<InvisibilityTriggerComponent>},
    {TriggerEffectType::KatanaSkillStrike, AddTimed<KatanaSkillStrikeTriggerComponent>},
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
