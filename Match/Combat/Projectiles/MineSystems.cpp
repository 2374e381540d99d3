#include "Combat/Buffs/Filters.h"
#include "Combat/Buffs/Radius.h"
#include "Combat/Projectiles/Zones.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Configurations/ProjectileConfiguration.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Physics/Casts.h"
#include "Records/Damage.h"
#include "Records/Modifiers.h"
#include "Records/Projectiles.h"
#include "Utils/Scene/LayerConsts.h"

// Mines lie in wait for the other side.
namespace Gameplay::ECS::Systems {

namespace {

using Common::LayerConsts;

void TriggerMine(Contexts& contexts, MineComponent& mine) {
    if (!mine.isTriggered) CreatePlaySfx(contexts.sfx, mine.mineConfig->minePropertiesRef->alarmSFX, mine.position);
    mine.isTriggered = true;
    mine.lifetimeLeft = mine.mineConfig->minePropertiesRef->lifetimeAfterTrigger;
}

class Handle_CreateMineEventSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _events) {
            event.Set<ToDeleteComponent>(true);
            const auto& request = event.Get<CreateMineEventComponent>();
            const GameEntity owner = _contexts.game.Find<EntityIdComponent>(request.entityCharacterId);
            if (!request.mineConfig || !owner || owner.Has<DeadComponent>() || owner.Has<StunnedComponent>()) continue;
            Lay(request, owner);
            TriggerSurplus(request);
        }
    }

private:
    void Lay(const CreateMineEventComponent& request, GameEntity owner) {
        const GameEntity mine = _contexts.game.CreateEntity();
        mine.Add<EntityIdComponent>(_contexts.game.entityIdFactory->Create());
        mine.Add<PositionComponent>(request.origin);
        mine.Set<EnemyComponent>(owner.Has<EnemyComponent>());
        mine.Add<SpawnedByDataComponent>(owner.Has<BossCharacterComponent>(),
            owner.Has<BotSpawnDataComponent>() ? owner.Get<BotSpawnDataComponent>().waveId : 0);
        mine.Add<MineComponent>(MineComponent{.creationTime = _contexts.game.Get<TimeComponent>().time,
            .instigatorEntityCharacterId = request.entityCharacterId,
            .position = request.origin,
            .mineConfig = request.mineConfig,
            .projectileData = request.projectileData});
    }

    // When there are too many of a kind, the oldest goes off.
    void TriggerSurplus(const CreateMineEventComponent& request) {
        MineComponent* oldest = nullptr;
        int32_t count = 0;
        for (const GameEntity entity : _mines) {
            auto& mine = entity.Get<MineComponent>();
            if (mine.mineConfig->minePropertiesRef != request.mineConfig->minePropertiesRef ||
                mine.projectileData->isSecondary != request.projectileData->isSecondary)
                continue;
            count++;
            if (!oldest || mine.creationTime < oldest->creationTime) oldest = &mine;
        }
        if (count > request.maxNumberOnScene) TriggerMine(_contexts, *oldest);
    }

    const EventsGroup _events = _contexts.events.GetGroup<AllOf<CreateMineEventComponent>, NoneOf<InactiveComponent>>();
    const GameGroup _mines = _contexts.game.GetGroup<AllOf<MineComponent>>();
};
const MatchSystem<Handle_CreateMineEventSystem> handle_CreateMineEventSystem;

class UpdateMineSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const float seconds = _contexts.game.Get<TimeComponent>().deltaTime;
        if (seconds <= 0) return;
        for (const GameEntity entity : _mines) {
            auto& mine = entity.Get<MineComponent>();
            if (!mine.isTriggered) {
                if (IsSomebodyNear(entity)) TriggerMine(_contexts, mine);
            } else if (!mine.isLifetimeComplete) {
                mine.lifetimeLeft -= seconds;
                mine.isLifetimeComplete = mine.lifetimeLeft <= 0;
                if (mine.isLifetimeComplete && !mine.projectileData->isSecondary) Capture(entity);
            } else if (!IsHeldBySingularity(_contexts.game, entity)) {
                Explode(entity);
            }
        }
    }

private:
    bool IsSomebodyNear(GameEntity entity) const {
        const auto& mine = entity.Get<MineComponent>();
        return _characters.Any([&](GameEntity character) {
            const Vector3 toCharacter = GetPosition(character) - mine.position;
            return character.Has<EnemyComponent>() != entity.Has<EnemyComponent>() &&
                   Length(toCharacter) <= mine.mineConfig->minePropertiesRef->triggerRadius &&
                   !Physics::Raycast(
                       {mine.position, Normalize(toCharacter)}, Length(toCharacter), LayerConsts::ExplosionObstacleMask)
                        .collider;
        });
    }

    // Buffs turn it into a point that pulls bots; it explodes when that is gone.
    void Capture(GameEntity entity) {
        const auto& mine = entity.Get<MineComponent>();
        BecomeSingularity(_contexts, entity, mine.instigatorEntityCharacterId, mine.mineConfig->minePropertiesRef,
            mine.position, [&](const ModifierRef& modifier) {
            if (!modifier.vfxNames.IsEmpty())
                VfxEntityFactory(_contexts.vfx).Play(modifier.vfxNames[0], mine.position, nullptr);
        });
    }

    void Explode(GameEntity entity) {
        const auto& mine = entity.Get<MineComponent>();
        const EntityId ownerId = mine.instigatorEntityCharacterId;
        const MinePropertiesRef& record = *mine.mineConfig->minePropertiesRef;
        const float radius = GetRadius(_contexts, ownerId, record.explosionRadius, RadiusOwnerType::Explosion);
        CreateSphereDamageInvokeEventEntity(_contexts.events,
            {.casterId = ownerId,
                .position = mine.position,
                .projectileData = mine.projectileData,
                .damageRadius = radius,
                .isEnemyCaster = entity.Has<EnemyComponent>(),
                .shotHitCameraShakeFX = record.explosionCameraShakeFX,
                .damageTags = record.damageRef ? record.damageRef->tags.Clone() : List<Ref<DamageTagRef>>(),
                .damageSourceRef = &record});
        CreatePlaySfx(_contexts.sfx, record.explosionSFX, mine.position);
        VfxEntityFactory(_contexts.vfx).PlayScalable(record.explosionFX, mine.position, nullptr, radius);
        if (record.damageZoneRef && !_contexts.singleton.uniqueEntity().Has<ScenarioReadyToCompleteComponent>())
            CreateDamageZone(_contexts, ownerId, entity.Has<EnemyComponent>(), entity.Get<SpawnedByDataComponent>(),
                record.damageZoneRef, FindGround(mine.position, LayerConsts::MoveMask));
        CreateEvent<ExplodeMineEventComponent>(
            _contexts.events, ownerId, mine.position, mine.mineConfig, mine.projectileData);
        entity.Set<ToDeleteComponent>(true);
    }

    const GameGroup _mines = _contexts.game.GetGroup<AllOf<MineComponent>, NoneOf<ToDeleteComponent>>();
    const GameGroup _characters =
        _contexts.game.GetGroup<AllOf<CharacterComponent, TransformComponent>, NoneOf<DeadComponent>>();
};
const MatchSystem<UpdateMineSystem> updateMineSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
