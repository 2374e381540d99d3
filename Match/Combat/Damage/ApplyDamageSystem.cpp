#include "Combat/Buffs/CharacterBuffs.h"
#include "Combat/Buffs/Filters.h"
#include "Combat/Damage/CalculateDamage.h"
#include "Combat/Damage/DamageEventLog.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/CheatConfig.h"
#include "Core/ServiceLocator.h"
#include "Records/Bots.h"
#include "Records/Modifiers.h"

namespace Gameplay::ECS::Systems {

namespace {

// The one place where characters lose health. One with none left is killed here, and dies later in the pass.
class ApplyDamageSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _damages) {
            event.Set<ToDeleteComponent>(true);
            const GameEntity target = Character(event.Get<DamageEventComponent>().targetId);
            if (!target.Has<HealthComponent>() || target.Has<DeadComponent>() || target.Has<BotInvulnerabilityTimer>())
                continue;
            std::optional<ApplyDamageResult> result = CalculateDamage(_contexts, target, event);
            if (result) ApplyCheats(target, event, result);
            if (!result) continue;
            if (!event.Has<InvulnerabilityComponent>()) Apply(target, event, *result);
            event.Add<AppliedDamageComponent>(*result);
            if (const auto& log = _contexts.singleton.currentEventLog) log->AddDamageEvent(_contexts.game, event);
        }
    }

private:
    GameEntity Character(EntityId id) const { return _contexts.game.Find<EntityIdComponent>(id); }

    void ApplyCheats(GameEntity target, EventsEntity event, std::optional<ApplyDamageResult>& result) const {
        const auto& cheats = GetCheats(_contexts.singleton);
        const bool isHero = target.Has<ActiveCharacterComponent>();
        if (cheats.oneShotKill && !isHero && !result->isFriendlyFire)
            result->damage = std::max(result->damage, target.Get<HealthComponent>().health + 0.1f);
        if (cheats.staticBotsAreImmortal && target.Has<StaticBotComponent>()) event.Set<InvulnerabilityComponent>(true);
        if (cheats.godMode && isHero) result.reset();
    }

    void Apply(GameEntity target, EventsEntity event, const ApplyDamageResult& result) {
        if (target.Has<ElementalShieldComponent>()) ApplyElementalDamage(target, event, result);

        const float healthBefore = target.Get<HealthComponent>().health;
        ChangeHealth(target, -result.damage);
        const bool isHurt = result.damage > 0;
        if (isHurt) {
            target.Replace<LastHitFrameComponent>(
                _contexts.game.Get<TimeComponent>().frame, event.Get<DamageEventComponent>().damageSourceRef);
            if (target.Has<WanderingStateComponent>()) target.Get<WanderingStateComponent>().chaseAfterDamaged = true;
        }
        if (target.Get<HealthComponent>().health <= 0) {
            if (healthBefore > 0) Kill(target, event);
            AddDeathInfo(target, event);
        }
        if (isHurt && event.Has<InvokePlayBodyHitAnimationEventComponent>() &&
            event.Has<WeaponShotDamageDataComponent>() && !HitsShield(event))
            CreateEvent<PlayBodyHitAnimationEvent>(_contexts.events, event.Get<DamageEventComponent>().targetId);
    }

    static bool HitsShield(EventsEntity event) {
        const CharacterBodyPartType part =
            event.Get<WeaponShotDamageDataComponent>().characterBodyPartData.characterBodyPartType;
        return part == CharacterBodyPartType::Shield || part == CharacterBodyPartType::ShieldFull;
    }

    void ApplyElementalDamage(GameEntity target, EventsEntity event, const ApplyDamageResult& result) {
        const auto& damage = event.Get<DamageEventComponent>();
        float& hp = target.Get<ElementalShieldComponent>().hp;
        if (hp > 0 && result.elementalDamage <= 0 && !result.isFriendlyFire &&
            !damage.damageTags.Contains(_contexts.singleton.services().gameplayCommonRef->dotDamageTagRef))
            CreateEvent<ElementalShieldPassThroughEventComponent>(_contexts.events, damage.targetId);
        hp = std::max(0.f, hp - result.elementalDamage);
        CreateEvent<ElementalShieldChangedEventComponent>(_contexts.events, damage.targetId, result.elementalDamage,
            event.Has<HitDescriptorComponent>() ? event.Get<HitDescriptorComponent>().hitDescriptor.hitPosition
                                                : GetPosition(target));
    }

    void Kill(GameEntity target, EventsEntity event) {
        const auto& damage = event.Get<DamageEventComponent>();
        const GameEntity invoker = Character(damage.invokerData.entityId);
        const EventsEntity kill = CreateEvent<KillEventComponent>(
            _contexts.events, KillEventComponent{.invokerId = invoker ? damage.invokerData.entityId : EntityId::None,
                                  .targetId = damage.targetId,
                                  .hitEffectType = KindOfHit(event),
                                  .damageTags = damage.damageTags.Clone(),
                                  .damageSourceRef = damage.damageSourceRef});
        if (event.Has<HitDescriptorComponent>()) kill.Add<HitDescriptorComponent>(event.Get<HitDescriptorComponent>());
        if (event.Has<AnalyticDamageEventInfoComponent>())
            kill.Add<AnalyticDamageEventInfoComponent>(event.Get<AnalyticDamageEventInfoComponent>());
        // The player gets the drops of all kills, even of those that weren't his.
        const GameEntity player = GetActiveCharacter(_contexts.game);
        if (player && player != target && target.Has<BotComponent>() && !target.Has<ResurrectedBotComponent>() &&
            !target.Has<IgnoreKillCounterComponent>())
            kill.Add<BotKillCounterComponent>(player.Get<EntityIdComponent>().id, damage.targetId,
                target.Get<BotComponent>().config->botPrototypeRef->id, GetPosition(target));
        if (invoker.Has<HealthComponent>() && !target.Has<IgnoreVampiricComponent>()) ApplyVampireBuff(invoker, damage);
    }

    // Any hit in the head in this pass makes it a kill by the head.
    HitEffectType KindOfHit(EventsEntity event) const {
        const auto kindOf = [](EventsEntity damage) {
            return damage.Has<HitDescriptorComponent>() ? damage.Get<HitDescriptorComponent>().hitDescriptor.type
                                                        : HitEffectType::None;
        };
        const EntityId targetId = event.Get<DamageEventComponent>().targetId;
        const bool isHead = _damages.Any([&](EventsEntity damage) {
            return damage.Get<DamageEventComponent>().targetId == targetId && kindOf(damage) == HitEffectType::Head;
        });
        return isHead ? HitEffectType::Head : kindOf(event);
    }

    void ApplyVampireBuff(GameEntity invoker, const DamageEventComponent& damage) {
        const EntityId invokerId = damage.invokerData.entityId;
        _vampireBuffs.ForEach(invokerId, [&](const VampireBuffComponent& buff, ModifiersEntity entity) {
            if (!IsDamageSourceTypeFit(buff.damageTags, damage.damageTags) ||
                !IsEntityFit(buff.damageSourceRefs, damage.damageSourceRef))
                return;
            const float amount = invoker.Get<HealthComponent>().maxHealth * buff.restoreHealthCoef;
            const ModifierRef& record = *entity.Get<BuffComponent>().modifierRef;
            CreateHealEvent(_contexts.events, invokerId, std::max(buff.restoreMinHealth, amount), record.hudVFXName,
                record.sfxName, false);
        });
    }

    static void AddDeathInfo(GameEntity target, EventsEntity event) {
        if (target.Has<DeathInfoComponent>() || !event.Has<HitDescriptorComponent>()) return;
        const HitDescriptor& hit = event.Get<HitDescriptorComponent>().hitDescriptor;
        if (hit.hitDirection)
            target.Add<DeathInfoComponent>(
                *hit.hitDirection, hit.hitRigidbody, hit.type, event.Has<HardEnrageDamageEventComponent>());
    }

    const EventsGroup _damages = _contexts.events.GetGroup<AllOf<DamageEventComponent>, NoneOf<InactiveComponent>>();
    const CharacterBuffs<VampireBuffComponent> _vampireBuffs{_contexts};
};
const MatchSystem<ApplyDamageSystem> applyDamageSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
