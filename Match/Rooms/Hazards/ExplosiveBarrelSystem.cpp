/*
 * Drives each barrel through its states: idle until it is dead, then exploding for a random delay,
 * then exploded until its wreck is removed. The state and the time of the next change live in
 * ExplosiveBarrelComponent, and Execute compares that time with the match clock. Damage, sounds
 * and the warning mark leave as events or sound requests, while the view is told directly what to
 * show.
 */
#include "Combat/Projectiles/Missiles.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Records/Damage.h"
#include "Records/Hazards.h"
#include "Rooms/Hazards/ExplosiveBarrelView.h"

namespace Gameplay::ECS::Systems {
namespace {

// A barrel that was shot to pieces burns for a moment, explodes, and leaves a wreck that soon vanishes.
class ExplosiveBarrelSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const float now = _contexts.game.Get<TimeComponent>().time;
        for (const GameEntity entity : _barrels) {
            auto& barrel = entity.Get<ExplosiveBarrelComponent>();
            // A barrel takes at most one step per call, so even after a long frame it explodes in
            // one call and is removed in a later one. While idle it waits for DeadComponent, and
            // nextStateTime is not looked at.
            if (barrel.state == ExplosiveBarrelState::Idle) {
                if (entity.Has<DeadComponent>()) StartExploding(entity, barrel, now);
            } else if (now >= barrel.nextStateTime) {
                if (barrel.state == ExplosiveBarrelState::Exploding)
                    Explode(entity, barrel, now);
                else
                    Remove(entity, barrel);
            }
        }
    }

private:
    void StartExploding(GameEntity entity, ExplosiveBarrelComponent& barrel, float now) {
        const ExplosiveBarrelRef& record = *barrel.explosiveBarrelRef;
        // One drawn delay serves the timer, the warning mark and the burning sound, so that all
        // three run for the same time.
        const float delay =
            _contexts.singleton.services().random->GetRange(record.explosionDelayMin, record.explosionDelayMax);
        barrel.state = ExplosiveBarrelState::Exploding;
        // With the clock at 10 and a delay of 0.5, the barrel explodes in the first call at 10.5
        // or later.
        barrel.nextStateTime = now + delay;
        CreateEvent<CreateTelegraphZoneCircleEventComponent>(
            _contexts.events, CreateTelegraphZoneCircleEventComponent{.zoneRef = record.telegraph,
                                  .characterId = entity.Get<EntityIdComponent>().id,
                                  .radius = GetMarkRadius(record.explosionRadius),
                                  .duration = delay,
                                  .position = GetPosition(entity)});
        CreatePlaySfx(_contexts.sfx, record.burnSound.id, barrel.explosiveBarrel->ExplosionCenter(), delay);
        barrel.explosiveBarrel->StartBurning();
    }

    // The damage is not dealt here but requested by an event, with the barrel itself as the
    // caster. Sound, damage and mark of origin all come from the barrel's record.
    void Explode(GameEntity entity, ExplosiveBarrelComponent& barrel, float now) {
        const ExplosiveBarrelRef& record = *barrel.explosiveBarrelRef;
        ExplosiveBarrelView& view = *barrel.explosiveBarrel;
        CreatePlaySfx(_contexts.sfx, record.explosionSound.id, view.ExplosionCenter());
        const auto projectile = MakeProjectileData(_contexts.singleton, record.explosionDamageRef);
        projectile->isEnemy = true;
        // The tags are cloned, so a change to the event's set leaves the shared record as it is.
        CreateSphereDamageInvokeEventEntity(_contexts.events, {.casterId = entity.Get<EntityIdComponent>().id,
                                                                  .position = view.ExplosionCenter(),
                                                                  .projectileData = projectile,
                                                                  .damageRadius = record.explosionRadius,
                                                                  .shotHitCameraShakeFX = record.explosionCameraShakeFX,
                                                                  .damageTags = record.explosionDamageRef->tags.Clone(),
                                                                  .damageSourceRef = &record});
        barrel.state = ExplosiveBarrelState::Exploded;
        // Counted from the actual explosion and not from the planned time, so a late explosion
        // doesn't shorten the wreck's life. Exploding at 10.6 with a life of 2 removes it from
        // 12.6 on.
        barrel.nextStateTime = now + view.lifeDurationAfterExplosion;
        view.Explode();
    }

    // The view may be gone already, but the entity must still be marked. It is only marked for
    // deletion here, not destroyed while Execute walks the group.
    static void Remove(GameEntity entity, const ExplosiveBarrelComponent& barrel) {
        if (barrel.explosiveBarrel) barrel.explosiveBarrel->Object().Destroy();
        entity.Set<ToDeleteComponent>(true);
    }

    const GameGroup _barrels = _contexts.game.GetGroup<AllOf<ExplosiveBarrelComponent>>();
};
const MatchSystem<ExplosiveBarrelSystem> explosiveBarrelSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
