#include "Combat/Characters/CharacterBody.h"
#include "Combat/Projectiles/LaunchData.h"
#include "Combat/Projectiles/Missiles.h"
#include "Combat/Projectiles/Zones.h"
#include "Combat/Weapons/WeaponShootCast.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/Skills.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Physics/Collider.h"
#include "Scene/SceneObject.h"
#include "Types/Curve.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::ECS::Systems {

namespace {

using Common::LayerConsts;

// Missiles fly until they hit something or their time is over.
class UpdateMissileSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const float seconds = _contexts.game.Get<TimeComponent>().deltaTime;
        if (seconds <= 0) return;
        for (const GameEntity missile : _missiles) Fly(missile, seconds);
    }

private:
    void Fly(GameEntity entity, float seconds) {
        auto& missile = entity.Get<MissileComponent>();
        Vector3& position = entity.Get<PositionComponent>().position;
        missile.elapsedTime += seconds;
        const Vector3 next = Move(missile, position, seconds);
        const RaycastHit hit = FindHit(entity, position, next);
        const Vector3 motion = next - position;
        // A missile that starts inside a character finishes its step; one that starts at a wall never gets behind it.
        position = hit.collider && (hit.distance > 0 || !missile.targetId.IsValid()) ? hit.point : next;
        if (hit.collider || missile.elapsedTime > missile.lifeTime) {
            missile.hasCollided = true;
            missile.hitPos = position;
            if (hit.collider) Explode(entity, hit);
            entity.Set<ToDeleteComponent>(true);
        } else if (Length(motion) > 0.003f) {
            entity.Get<RotationComponent>().rotation = Quaternion::LookRotation(motion);
        }
    }

    Vector3 Move(MissileComponent& missile, Vector3 position, float seconds) {
        if (const auto* arc = dynamic_cast<const BallisticLaunchData*>(missile.launchData.get())) {
            const Vector3 next = arc->PositionAt(missile.elapsedTime);
            missile.direction = Normalize(next - position);
            return next;
        }
        TurnToTarget(missile, position, seconds);
        const float coef = missile.missileSpeedCurve ? missile.missileSpeedCurve->Evaluate(missile.elapsedTime) : 1;
        return position + missile.direction * (missile.speed * coef * seconds);
    }

    // A target that dashes has shaken it off for good.
    void TurnToTarget(MissileComponent& missile, Vector3 position, float seconds) {
        const auto* launch = dynamic_cast<const StraightLaunchData*>(missile.launchData.get());
        if (!launch || launch->homingAngleSpeed <= 0) return;
        const GameEntity target = _contexts.game.Find<EntityIdComponent>(launch->targetCharacterId);
        if (!target || target.Has<DeadComponent>() || target.Has<InvisibleComponent>()) return;
        if (target.Has<DashComponent>()) {
            auto straight = std::make_shared<StraightLaunchData>(*launch);
            straight->targetCharacterId = {};
            missile.launchData = std::move(straight);
            return;
        }
        const Vector3 wanted = Normalize(GetPosition(target) + launch->homigOffset - position);
        const Vector3 axis = Normalize(Cross(missile.direction, wanted));
        const float angle =
            std::acos(std::clamp(Dot(missile.direction, wanted), -1.f, 1.f)) * 180 / std::numbers::pi_v<float>;
        missile.direction =
            Quaternion::AngleAxis(std::min(angle, launch->homingAngleSpeed * seconds), axis) * missile.direction;
    }

    RaycastHit FindHit(GameEntity entity, Vector3 from, Vector3 to) {
        auto& missile = entity.Get<MissileComponent>();
        ShotSweep sweep{from, to, missile.radius, missile.height, entity, true};
        if (entity.Has<MissileExtraDataComponent>())
            sweep.ignoredCharacterId = entity.Get<MissileExtraDataComponent>().ignoreEntityCharacterId;
        RaycastHit hit = WeaponShootCast(_contexts.game, sweep);
        if (!hit.collider && entity.Has<MissileExtraPartComponent>()) {
            sweep.layers = entity.Get<MissileExtraPartComponent>().partMask;
            sweep.radius = entity.Get<MissileExtraPartComponent>().partRadius;
            hit = WeaponShootCast(_contexts.game, sweep);
        }
        if (hit.collider)
            if (const GameEntity target = GetCharacterEntityFromRootGameObject(_contexts.game, hit.collider->Object()))
                missile.targetId = target.Get<EntityIdComponent>().id;
        return hit;
    }

    void Explode(GameEntity entity, const RaycastHit& hit) {
        const auto& missile = entity.Get<MissileComponent>();
        if (entity.Has<WeaponShotDataComponent>()) {
            const EventsEntity event = CreateEvent<WeaponHitEventComponent>(_contexts.events, hit, missile.hitPos);
            event.Add<WeaponShotDataComponent>(entity.Get<WeaponShotDataComponent>());
            event.Add<ProjectileHitDataComponent>(
                entity.Get<EntityIdComponent>().id, missile.hitPos, missile.elapsedTime, missile.launchData);
            return;
        }
        CreateMissileSphereDamageInvokeEventEntity(_contexts.events, entity, hit, missile.damageRadius);
        const MissileHitAssets assets = HitAssetsOf(missile, !missile.targetId.IsValid());
        CreatePlaySfx(_contexts.sfx, assets.sound, missile.hitPos);
        VfxEntityFactory(_contexts.vfx).Play(assets.effect, missile.hitPos, nullptr);
        CreateMissileDamageZone(_contexts, entity, LayerConsts::MoveMask | LayerConsts::ShootColliderMask);
    }

    const GameGroup _missiles =
        _contexts.game
            .GetGroup<AllOf<MissileComponent, PositionComponent, RotationComponent>, NoneOf<ToDeleteComponent>>();
};
const MatchSystem<UpdateMissileSystem> updateMissileSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
