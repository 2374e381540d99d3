#include "Combat/Buffs/CharacterBuffs.h"
#include "Combat/Buffs/Filters.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Modifiers/WeaponDependentChance.h"
#include "Records/Damage.h"
#include "Records/Modifiers.h"
#include "Records/Weapons.h"

// A damage that leads to another one in the next pass.
namespace Gameplay::ECS::Systems {

namespace {

// A character with little health left may die at once.
class InstantKillBuffSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _damages) {
            const auto& damage = event.Get<DamageEventComponent>();
            const GameEntity invoker = _contexts.game.Find<EntityIdComponent>(damage.invokerData.entityId);
            const GameEntity target = _contexts.game.Find<EntityIdComponent>(damage.targetId);
            if (!invoker || !target || invoker.Has<BotComponent>() || target.Get<HealthComponent>().health <= 0 ||
                event.Get<AppliedDamageComponent>().damageResult.damage <= 0)
                continue;
            if (const ModifiersEntity buff = FindBuff(damage, invoker, target)) Kill(event, target, buff);
        }
    }

private:
    ModifiersEntity FindBuff(const DamageEventComponent& damage, GameEntity invoker, GameEntity target) const {
        IRandomHelper& random = *_contexts.singleton.services().random;
        for (const ModifiersEntity entity : _buffs) {
            const auto& buff = entity.Get<InstantKillBuffComponent>();
            const auto& health = target.Get<HealthComponent>();
            if (entity.Get<BuffComponent>().sourceEntityCharacterId != damage.invokerData.entityId ||
                !IsDamageSourceTypeFit(buff.damageTags, damage.damageTags) ||
                !IsEntityFit(buff.damageSourceRefs, damage.damageSourceRef) ||
                !IsBotCategoriesFit(target, buff.botCategoryRefs) || health.health > health.maxHealth * buff.healthCoef)
                continue;
            if (damage.damageSourceRef.As<WeaponRef>()) {
                const GameEntity weapon = GetCurrentWeapon(_contexts.game, invoker);
                if (!weapon) continue;
                return CalculateWeaponDependentChance(
                           random, entity.Get<WeaponDependentBuffDataComponent>(), weapon.Get<EntityIdComponent>().id)
                           ? entity
                           : nullptr;
            }
            if (buff.chanceCoef > random.Value()) return entity;
        }
        return nullptr;
    }

    void Kill(EventsEntity event, GameEntity target, ModifiersEntity buff) {
        const auto& damage = event.Get<DamageEventComponent>();
        const EventsEntity kill = CreateDamageEventEntity(_contexts, damage.invokerData.entityId, damage.targetId,
            damage.damageTags, damage.damageSourceRef,
            _contexts.singleton.services().gameplayCommonRef->fullHealthDamageRef, {}, {}, EventLife::NextPass);
        if (event.Has<HitDescriptorComponent>()) kill.Add<HitDescriptorComponent>(event.Get<HitDescriptorComponent>());
        if (event.Has<AnalyticDamageEventInfoComponent>())
            kill.Add<AnalyticDamageEventInfoComponent>(event.Get<AnalyticDamageEventInfoComponent>());
        kill.Set<InstantKillComponent>(true);

        const ModifierRef& record = *buff.Get<BuffComponent>().modifierRef;
        if (!record.vfxNames.IsEmpty())
            VfxEntityFactory(_contexts.vfx).Play(record.vfxNames[0], GetPosition(target), nullptr);
        CreatePlaySfx(_contexts.sfx, record.sfxName.id, GetPosition(target));
    }

    const EventsGroup _damages =
        _contexts.events.GetGroup<AllOf<DamageEventComponent, AppliedDamageComponent>, NoneOf<InactiveComponent>>();
    const ModifiersGroup _buffs =
        _contexts.modifiers
            .GetGroup<AllOf<InstantKillBuffComponent, WeaponDependentBuffDataComponent, BuffComponent>>();
};
const MatchSystem<InstantKillBuffSystem> instantKillBuffSystem;

// Hurts attackers of the owner.
class SpikeBuffSystem final : public ReactiveSystem<EventsContext> {
public:
    explicit SpikeBuffSystem(Contexts& contexts)
        : ReactiveSystem({contexts.events.GetGroup<AllOf<DamageEventComponent>, NoneOf<InactiveComponent>>().Added()}),
          _contexts(contexts), _buffs(contexts) {}

private:
    void React(const std::vector<EventsEntity>& events) override {
        for (const EventsEntity event : events) {
            const auto& damage = event.Get<DamageEventComponent>();
            const GameEntity owner = _contexts.game.Find<EntityIdComponent>(damage.targetId);
            const GameEntity attacker = _contexts.game.Find<EntityIdComponent>(damage.invokerData.entityId);
            if (!owner || !attacker) continue;
            _buffs.ForEach(damage.targetId, [&](const SpikeBuffComponent& buff, ModifiersEntity entity) {
                if (!IsDamageSourceTypeFit(buff.damageTags, damage.damageTags)) return;
                DamageCharacterEntityWithMelee(_contexts, owner, attacker, buff.damageRef, EventLife::NextPass);
                CreateEvent<HUDVfxEventComponent>(
                    _contexts.events, entity.Get<BuffComponent>().modifierRef->hudVFXName, damage.targetId);
            });
        }
    }

    Contexts& _contexts;
    const CharacterBuffs<SpikeBuffComponent> _buffs;
};
const MatchSystem<SpikeBuffSystem> spikeBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
