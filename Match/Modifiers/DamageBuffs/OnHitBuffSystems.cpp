#include "Combat/Buffs/CharacterBuffs.h"
#include "Combat/Characters/StunAndSlowdown.h"
#include "Core/Characters.h"
#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Room.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Modifiers/WeaponDependentChance.h"
#include "Records/Damage.h"
#include "Records/Modifiers.h"

// What the hits of a weapon do to characters besides the damage.
namespace Gameplay::ECS::Systems {

namespace {

// After one such effect buffs may forbid the next for a while.
class ElementalEffectCooldown {
public:
    explicit ElementalEffectCooldown(Contexts& contexts)
        : _contexts(contexts), _buffs(contexts.modifiers.GetGroup<AllOf<ElementalEffectCooldownBuffComponent>>()) {}

    bool IsActive(BuffType type) const {
        return _buffs.Any([&](ModifiersEntity entity) {
            const auto& buff = entity.Get<ElementalEffectCooldownBuffComponent>();
            return buff.buffType == type && Now() < buff.nextAllowedUsageTime;
        });
    }
    // The longest one counts for all.
    void Start(BuffType type) {
        float duration = 0;
        ForEach(type, [&](auto& buff) { duration = std::max(duration, buff.cooldownDuration); });
        ForEach(type, [&](auto& buff) { buff.nextAllowedUsageTime = Now() + duration; });
    }

private:
    float Now() const { return _contexts.game.Get<TimeComponent>().time; }

    template<class Use> void ForEach(BuffType type, Use use) {
        for (const ModifiersEntity entity : _buffs) {
            auto& buff = entity.Get<ElementalEffectCooldownBuffComponent>();
            if (buff.buffType == type) use(buff);
        }
    }

    Contexts& _contexts;
    const ModifiersGroup _buffs;
};

template<class Buff> class OnHitBuffSystem : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() final {
        for (const EventsEntity event : _hits) {
            const auto& hit = event.Get<HitTriggerEffectEventComponent>();
            const GameEntity invoker = _contexts.game.template Find<EntityIdComponent>(hit.invokerId);
            const GameEntity weapon = GetCurrentWeapon(_contexts.game, invoker);
            if (!weapon) continue;
            _buffs.ForEach(hit.invokerId, [&](const Buff& buff, ModifiersEntity entity) {
                const BuffType type = entity.Get<BuffComponent>().modifierRef->buffType;
                if (!entity.Has<WeaponDependentBuffDataComponent>() || _cooldown.IsActive(type)) return;
                if (!CalculateWeaponDependentChance(*_contexts.singleton.services().random,
                        entity.Get<WeaponDependentBuffDataComponent>(), weapon.Get<EntityIdComponent>().id))
                    return;
                for (const EntityId targetId : hit.targetIds) {
                    const GameEntity target = _contexts.game.template Find<EntityIdComponent>(targetId);
                    if (target && IsBotCategoriesFit(target, buff.botCategoryRefs) &&
                        Apply(buff, hit.invokerId, target))
                        _cooldown.Start(type);
                }
            });
        }
    }

protected:
    // False when the target is immune.
    virtual bool Apply(const Buff& buff, EntityId invokerId, GameEntity target) = 0;

    // Shows it when the target isn't immune.
    bool Show(bool isApplied, const Buff& buff, EntityId invokerId, GameEntity target) {
        if (isApplied)
            CreateElementalEffectAppliedEventEntity(
                _contexts.events, buff.elementalEffectVisualRef, invokerId, target.Get<EntityIdComponent>().id);
        return isApplied;
    }

private:
    ElementalEffectCooldown _cooldown{_contexts};
    const EventsGroup _hits =
        _contexts.events.template GetGroup<AllOf<HitTriggerEffectEventComponent>, NoneOf<InactiveComponent>>();
    const CharacterBuffs<Buff> _buffs{_contexts};
};

// Spares bosses: hits come so fast that one would hardly ever attack.
struct StunOnHitBuffSystem final : OnHitBuffSystem<StunOnHitBuffComponent> {
    using OnHitBuffSystem::OnHitBuffSystem;

    bool Apply(const StunOnHitBuffComponent& buff, EntityId invokerId, GameEntity target) override {
        if (target.Has<BossCharacterComponent>()) return false;
        return Show(
            TryStunCharacter(_contexts, target, buff.duration, buff.elementalEffectVisualRef), buff, invokerId, target);
    }
};
const MatchSystem<StunOnHitBuffSystem> stunOnHitBuffSystem;

struct SlowdownOnHitBuffSystem final : OnHitBuffSystem<SlowdownOnHitBuffComponent> {
    using OnHitBuffSystem::OnHitBuffSystem;

    bool Apply(const SlowdownOnHitBuffComponent& buff, EntityId invokerId, GameEntity target) override {
        return Show(
            TrySlowdownCharacter(_contexts, target, buff.duration, buff.slowdownCoef, buff.elementalEffectVisualRef),
            buff, invokerId, target);
    }
};
const MatchSystem<SlowdownOnHitBuffSystem> slowdownOnHitBuffSystem;

struct IgniteOnHitBuffSystem final : OnHitBuffSystem<IgniteOnHitBuffComponent> {
    using OnHitBuffSystem::OnHitBuffSystem;

    bool Apply(const IgniteOnHitBuffComponent& buff, EntityId invokerId, GameEntity target) override {
        CreateEffectOverTimeAddEventEntity(
            _contexts.events, buff.effectOfTimeRef, invokerId, target.Get<EntityIdComponent>().id, EventLife::NextPass);
        return true;
    }
};
const MatchSystem<IgniteOnHitBuffSystem> igniteOnHitBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
