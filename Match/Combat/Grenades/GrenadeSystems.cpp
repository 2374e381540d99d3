// What becomes of a flying grenade in each physics step.
#include "Combat/Buffs/Radius.h"
#include "Combat/Grenades/GrenadeBehaviour.h"
#include "Combat/Projectiles/Zones.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Configurations/ProjectileConfiguration.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Records/Damage.h"
#include "Records/Modifiers.h"
#include "Records/Projectiles.h"
#include "Types/Numbers.h"

namespace Gameplay::ECS::Systems {

namespace {

GameGroup GetFlyingGrenades(GameContext& game) {
    return game.GetGroup<AllOf<GrenadeBehaviourComponent, ProjectileComponent>, NoneOf<ToDeleteComponent>>();
}

// A grenade slows down while it touches the level.
struct GrenadeCollisionSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity grenade : _grenades) {
            const GrenadeBehaviour& body = *grenade.Get<GrenadeBehaviourComponent>().grenadeBehaviour;
            const float drag = grenade.Get<ProjectileComponent>().projectileConfig->projectileRef->collisionStopDrag;
            if (body.isColliding()) body.rigidbodyLink->velocity *= Clamp01(1 - drag);
        }
    }

private:
    const GameGroup _grenades = GetFlyingGrenades(_contexts.game);
};
const MatchSystem<GrenadeCollisionSystem> grenadeCollisionSystem;

// Runs the fuse. A grenade that became a singularity explodes when that has ended.
class UpdateGrenadeSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity grenade : _grenades) {
            auto& projectile = grenade.Get<ProjectileComponent>();
            GrenadeBehaviour& body = *grenade.Get<GrenadeBehaviourComponent>().grenadeBehaviour;
            if (!projectile.lifetimeComplete) {
                projectile.lifetimeComplete = HasFuseEnded(projectile, body);
                if (!projectile.lifetimeComplete) continue;
                if (!projectile.projectileData->isSecondary) Capture(grenade, body);
            }
            if (!IsHeldBySingularity(_contexts.game, grenade)) Explode(grenade);
        }
    }

private:
    bool HasFuseEnded(ProjectileComponent& projectile, const GrenadeBehaviour& body) const {
        const ProjectilePropertiesRef& record = *projectile.projectileConfig->projectileRef;
        const float now = _contexts.game.Get<TimeComponent>().time;
        if (now - projectile.creationTime >= record.lifetime) return true;
        if (projectile.firstCollisionTime >= 0) return now - projectile.firstCollisionTime >= projectile.lifetime;
        if (!body.isColliding() && !body.isCollidingHitParts()) return false;
        projectile.firstCollisionTime = now;
        projectile.lifetime =
            body.isCollidingHitParts() ? record.lifetimeAfterHitPartCollision : record.lifetimeAfterCollision;
        return record.lifetimeAfterCollision == 0;
    }

    void Capture(GameEntity grenade, GrenadeBehaviour& body) {
        const auto& projectile = grenade.Get<ProjectileComponent>();
        const Vector3 position = GetPosition(grenade);
        BecomeSingularity(_contexts, grenade, projectile.instigatorEntityCharacterId,
            projectile.projectileConfig->projectileRef, position, [&](const ModifierRef& modifier) {
            body.Freeze();
            if (!modifier.vfxNames.IsEmpty())
                VfxEntityFactory(_contexts.vfx).PlayScalable(modifier.vfxNames[0], position, nullptr, 1);
            CreatePlaySfx(_contexts.sfx, modifier.sfxName.id, position);
        });
    }

    void Explode(GameEntity grenade) {
        const auto& projectile = grenade.Get<ProjectileComponent>();
        const ProjectilePropertiesRef& record = *projectile.projectileConfig->projectileRef;
        const EntityId throwerId = projectile.instigatorEntityCharacterId;
        const bool isEnemy = grenade.Has<EnemyComponent>();
        const Vector3 center = GetPosition(grenade) + Vector3{0, 0.2f, 0};
        const float radius = GetRadius(_contexts, throwerId, record.explosionRadius, RadiusOwnerType::Explosion);
        CreateSphereDamageInvokeEventEntity(_contexts.events,
            {.casterId = throwerId,
                .position = center,
                .projectileData = projectile.projectileData,
                .damageRadius = radius,
                .isEnemyCaster = isEnemy,
                .shotHitCameraShakeFX = record.explosionCameraShakeFX,
                .damageTags = record.damageRef ? record.damageRef->tags.Clone() : List<Ref<DamageTagRef>>(),
                .damageSourceRef = &record},
            nullptr, EventLife::NextPass);
        VfxEntityFactory(_contexts.vfx).PlayScalable(record.explosionFX, center, nullptr, radius);
        CreatePlaySfx(_contexts.sfx, record.explosionSFX, center);
        CreateEvent<ExplodeGrenadeEventComponent>(
            _contexts.events, ExplodeGrenadeEventComponent{.entityCharacterId = throwerId,
                                  .origin = center,
                                  .projectileConfig = projectile.projectileConfig,
                                  .projectileData = projectile.projectileData,
                                  .targetCharacterId = projectile.targetEntityCharacterId});
        grenade.Set<ToDeleteComponent>(true);

        const bool doesBoth = record.projectileType == ProjectileType::NapalmStun;
        if ((doesBoth || record.projectileType == ProjectileType::Napalm) && record.damageZoneRef)
            CreateDamageZone(_contexts, throwerId, isEnemy, grenade.Get<SpawnedByDataComponent>(), record.damageZoneRef,
                GetPosition(grenade));
        if (doesBoth || record.projectileType == ProjectileType::Stun)
            CreateEvent<StunInvokeEventComponent>(_contexts.events,
                StunInvokeEventComponent{.invokerEntityCharacterId = throwerId,
                    .position = center,
                    .radius = GetRadius(_contexts, throwerId, record.explosionRadius, RadiusOwnerType::Stun),
                    .duration = record.duration,
                    .isInvokedByEnemy = isEnemy});
    }

    const GameGroup _grenades = GetFlyingGrenades(_contexts.game);
};
const MatchSystem<UpdateGrenadeSystem> updateGrenadeSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
