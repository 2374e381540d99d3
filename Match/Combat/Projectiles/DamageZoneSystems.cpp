#include "Combat/Buffs/Modifiers.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Records/Damage.h"
#include "Records/Projectiles.h"

// Zones on the ground damage the characters in them, and give them effects and modifiers.
namespace Gameplay::ECS::Systems {

namespace {

void RemoveAll(ModifiersContext& modifiers, const List<EntityId>& ids) {
    for (const EntityId id : ids)
        if (const ModifiersEntity modifier = modifiers.Find<EntityIdComponent>(id)) RemoveModifier(modifier);
}

class UpdateDamageZoneSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const SingletonEntity match = _contexts.singleton.uniqueEntity();
        const bool isOver = match.Has<ScenarioCompletedComponent>() || match.Has<ScenarioReadyToCompleteComponent>();
        for (const EventsEntity tick : _ticks)
            for (const GameEntity zone : _zones) {
                if (isOver || !Follow(zone))
                    zone.Set<ToDeleteComponent>(true);
                else
                    Update(zone, tick.Get<DeltaTimeComponent>().deltaTime);
            }
    }

private:
    // False when the one that it follows is gone.
    bool Follow(GameEntity zone) {
        if (!zone.Has<DamageZoneFollowCharacterComponent>()) return true;
        auto& data = zone.Get<DamageZoneComponent>();
        const GameEntity owner = _contexts.game.Find<EntityIdComponent>(data.entityCharacterId);
        if (!owner || owner.Has<DeadComponent>()) return false;
        data.position = GetPosition(owner);
        return true;
    }

    void Update(GameEntity entity, float seconds) {
        auto& zone = entity.Get<DamageZoneComponent>();
        const GameGroup& others = entity.Has<EnemyComponent>() ? _heroes : _enemies;
        const Ref<DamageRef> damage = zone.damageZoneRef->damageRef;
        if (damage && damage->damage > 0 && IsDue(zone.timer, zone.period, seconds)) {
            Hurt(entity, others, false);
            if (damage->allyDamage > 0) Hurt(entity, entity.Has<EnemyComponent>() ? _enemies : _heroes, true);
        }
        if (zone.eotRef && IsDue(zone.eotTimer, zone.eotPeriod, seconds) &&
            _contexts.game.Find<EntityIdComponent>(zone.entityCharacterId))
            for (const GameEntity character : others)
                if (IsInside(zone, character))
                    CreateEffectOverTimeAddEventEntity(_contexts.events, zone.eotRef, zone.entityCharacterId,
                        character.Get<EntityIdComponent>().id, EventLife::NextPass);
        if (!zone.damageZoneRef->modifierRefs.IsEmpty())
            for (const GameEntity character : others)
                if (!character.Has<IgnoreDamageZoneComponent>()) UpdateModifiers(zone, character);
        zone.lifetime += seconds;
        if (zone.duration > 0 && zone.lifetime >= zone.duration) entity.Set<ToDeleteComponent>(true);
    }

    static bool IsDue(float& timer, float period, float seconds) {
        timer += seconds;
        if (timer < period) return false;
        timer -= period;
        return true;
    }

    // However high above it.
    static bool IsInside(const DamageZoneComponent& zone, GameEntity character) {
        const Vector3 offset = GetPosition(character) - zone.position;
        return offset.x * offset.x + offset.z * offset.z <= zone.radius * zone.radius;
    }

    void Hurt(GameEntity entity, const GameGroup& characters, bool isFriendlyFire) {
        const auto& zone = entity.Get<DamageZoneComponent>();
        const bool isEnemy = entity.Has<EnemyComponent>();
        const SpawnedByDataComponent spawnedBy = isEnemy && entity.Has<SpawnedByDataComponent>()
                                                     ? entity.Get<SpawnedByDataComponent>()
                                                     : SpawnedByDataComponent();
        const GameEntity owner = _contexts.game.Find<EntityIdComponent>(zone.entityCharacterId);
        for (const GameEntity character : characters) {
            if (!IsInside(zone, character) || character.Has<IgnoreDamageZoneComponent>()) continue;
            CreateDamageEventEntity(_contexts, zone.entityCharacterId, character.Get<EntityIdComponent>().id,
                zone.damageZoneRef->damageRef->tags, zone.damageZoneRef, zone.damageZoneRef->damageRef,
                HitDescriptor{.hitPosition = GetPosition(character),
                    .invokerPosition = zone.position,
                    .type = HitEffectType::Explosion},
                AnalyticDamageEventInfo{zone.invokerBotPrototypeRef, zone.invokerBotAttackRef,
                    GetAnalyticDamageEventInfo(owner).botShieldTagRef})
                .Add<DamageZoneDamageDataComponent>(isFriendlyFire, isEnemy, spawnedBy.isBoss, spawnedBy.waveId);
        }
    }

    // Characters have the modifiers of the zone while they are in it.
    void UpdateModifiers(DamageZoneComponent& zone, GameEntity character) {
        const EntityId id = character.Get<EntityIdComponent>().id;
        const List<EntityId>* given = zone.characterModifierIds.Find(id);
        if (IsInside(zone, character) == !!given) return;
        if (given) {
            RemoveAll(_contexts.modifiers, *given);
            zone.characterModifierIds.Remove(id);
            return;
        }
        List<EntityId>& ids = zone.characterModifierIds.Add(id, {});
        for (const Ref<ModifierRef> record : zone.damageZoneRef->modifierRefs)
            ids.Add(CreateModifierEntity(_contexts.modifiers, record, character).Get<EntityIdComponent>().id);
    }

    const EventsGroup _ticks = _contexts.events.GetGroup<AllOf<FixedUpdateComponent, DeltaTimeComponent>>();
    const GameGroup _zones = _contexts.game.GetGroup<AllOf<DamageZoneComponent>, NoneOf<ToDeleteComponent>>();
    const GameGroup _enemies =
        _contexts.game.GetGroup<AllOf<CharacterComponent, EnemyComponent, EntityIdComponent>, NoneOf<DeadComponent>>();
    const GameGroup _heroes =
        _contexts.game.GetGroup<AllOf<CharacterComponent, EntityIdComponent>, NoneOf<EnemyComponent, DeadComponent>>();
};
const MatchSystem<UpdateDamageZoneSystem> updateDamageZoneSystem;

// What a zone gave goes with it.
struct DeleteDamageZoneSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity zone : _zones)
            for (const auto& [characterId, ids] : zone.Get<DamageZoneComponent>().characterModifierIds)
                RemoveAll(_contexts.modifiers, ids);
    }

private:
    const GameGroup _zones = _contexts.game.GetGroup<AllOf<DamageZoneComponent, ToDeleteComponent>>();
};
const MatchSystem<DeleteDamageZoneSystem> deleteDamageZoneSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
