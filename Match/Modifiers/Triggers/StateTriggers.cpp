#include "Combat/Buffs/Filters.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Weapons.h"
#include "Core/RunData/RunDataManager.h"
#include "Modifiers/Triggers/TriggerSystem.h"

// Triggers that hold while the match is as they say.
namespace Gameplay::ECS::Systems {

namespace {

struct PermanentTriggerSystem final : TriggerSystem<PermanentTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity, GameEntity) override { return true; }
};
const MatchSystem<PermanentTriggerSystem> permanentTriggerSystem;

// In the first pass of a room not everything is in its place.
bool IsRoomReady(SingletonContext& singleton) {
    return singleton.uniqueEntity().Get<FrameCounterComponent>().currentFrameNumber > 0;
}

struct HealthAmountTriggerSystem final : TriggerSystem<HealthAmountTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity modifier, GameEntity master) override {
        if (!IsRoomReady(_contexts.singleton) || !master.Has<HealthComponent>()) return false;
        const auto& [health, maxHealth, baseMaxHealth] = master.Get<HealthComponent>();
        const auto& [healthCoef, usageCount, compareType] = modifier.Get<HealthAmountTriggerComponent>();
        const float limit = healthCoef * maxHealth;
        if (compareType == CompareType::Less ? health > limit : health < limit) return false;
        return usageCount < 1 ||
               _contexts.singleton.uniqueEntity().Get<RunDataComponent>().runData->HandleModifierUsage(
                   modifier.Get<ModifierComponent>().modifierRef, usageCount);
    }
};
const MatchSystem<HealthAmountTriggerSystem> healthAmountTriggerSystem;

struct ArmorPointsAmountTriggerSystem final : TriggerSystem<ArmorPointsAmountTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity modifier, GameEntity) override {
        return IsRoomReady(_contexts.singleton) &&
               _contexts.singleton.uniqueEntity().Get<RunDataComponent>().runData->armorPoints >=
                   modifier.Get<ArmorPointsAmountTriggerComponent>().amount;
    }
};
const MatchSystem<ArmorPointsAmountTriggerSystem> armorPointsAmountTriggerSystem;

struct AmmoAmountTriggerSystem final : TriggerSystem<AmmoAmountTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity modifier, GameEntity master) override {
        const GameEntity weapon = GetCurrentWeapon(_contexts.game, master);
        if (!IsRoomReady(_contexts.singleton) || !weapon.Has<WeaponAmmoComponent>()) return false;
        const auto& [maxAmount, minAmount] = modifier.Get<AmmoAmountTriggerComponent>();
        const int32_t ammo = weapon.Get<WeaponAmmoComponent>().ammo;
        return minAmount <= ammo && ammo <= maxAmount;
    }
};
const MatchSystem<AmmoAmountTriggerSystem> ammoAmountTriggerSystem;

struct ReloadingTriggerSystem final : TriggerSystem<ReloadingTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity, GameEntity master) override {
        const GameEntity weapon = GetCurrentWeapon(_contexts.game, master);
        return weapon.Has<WeaponReloadTimerComponent>() || weapon.Has<WeaponPostReloadTimerComponent>();
    }
};
const MatchSystem<ReloadingTriggerSystem> reloadingTriggerSystem;

struct WeaponPowerUpActivityTriggerSystem final : TriggerSystem<WeaponPowerUpActivityTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity, GameEntity master) override {
        const GameEntity weapon = GetCurrentWeapon(_contexts.game, master);
        return weapon.Has<WeaponPowerUpComponent>() && weapon.Get<WeaponPowerUpComponent>().poweredShotsAmountLeft > 0;
    }
};
const MatchSystem<WeaponPowerUpActivityTriggerSystem> weaponPowerUpActivityTriggerSystem;

// While a skill recharges, no matter whose.
struct SkillCooldownTriggerSystem final : TriggerSystem<SkillCooldownTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity modifier, GameEntity) override {
        const auto& trigger = modifier.Get<SkillCooldownTriggerComponent>();
        return _skills.Any([&](GameEntity skill) {
            return IsEntityFit(trigger.skillRefs, skill.Get<SkillComponent>().skillRef) &&
                   skill.Get<ChargerComponent>().chargePassed > 0;
        });
    }

private:
    const GameGroup _skills = _contexts.game.GetGroup<AllOf<SkillComponent, ChargerComponent>>();
};
const MatchSystem<SkillCooldownTriggerSystem> skillCooldownTriggerSystem;

// While a skill is active, no matter whose, and for a moment after.
struct SkillActivityTriggerSystem final : TriggerSystem<SkillActivityTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity modifier, GameEntity) override {
        const auto& trigger = modifier.Get<SkillActivityTriggerComponent>();
        return _skills.Any([&](GameEntity skill) {
            const auto& progression = skill.Get<SkillProgressionComponent>();
            return IsEntityFit(trigger.skillRefs, skill.Get<SkillComponent>().skillRef) &&
                   progression.activityTimePassed < progression.activityDuration + trigger.overtimeDuration;
        });
    }

private:
    const GameGroup _skills =
        _contexts.game.GetGroup<AllOf<SkillComponent, ChargerComponent, SkillProgressionComponent>>();
};
const MatchSystem<SkillActivityTriggerSystem> skillActivityTriggerSystem;

struct InvisibilityTriggerSystem final : TriggerSystem<InvisibilityTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity, GameEntity master) override { return master.Has<InvisibleComponent>(); }
};
const MatchSystem<InvisibilityTriggerSystem> invisibilityTriggerSystem;

struct BotsAmountTriggerSystem final : TriggerSystem<BotsAmountTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity modifier, GameEntity) override {
        return _bots.Count() >= modifier.Get<BotsAmountTriggerComponent>().amount;
    }

private:
    const GameGroup _bots =
        _contexts.game.GetGroup<AllOf<CharacterComponent, BotComponent>, NoneOf<DeadComponent, StaticBotComponent>>();
};
const MatchSystem<BotsAmountTriggerSystem> botsAmountTriggerSystem;

struct BotSpecialActionTriggerSystem final : TriggerSystem<BotSpecialActionTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity modifier, GameEntity master) override {
        return master.Has<BotComponent>() && master.Has<BotSpecialActionComponent>() &&
               master.Get<BotSpecialActionComponent>().specialActionRef ==
                   modifier.Get<BotSpecialActionTriggerComponent>().specialActionRef;
    }
};
const MatchSystem<BotSpecialActionTriggerSystem> botSpecialActionTriggerSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
