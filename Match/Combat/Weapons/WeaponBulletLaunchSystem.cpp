#include "Combat/Characters/CharacterBody.h"
#include "Combat/Projectiles/LaunchData.h"
#include "Combat/Projectiles/Missiles.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Player.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Physics/Casts.h"
#include "Scene/SceneObject.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::ECS::Systems {

namespace {

using Common::LayerConsts;

// Bullets hit at once, projectiles begin to fly.
class WeaponBulletLaunchSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _shots) {
            const auto& shot = event.Get<WeaponShotDataComponent>().weaponShotData;
            if (shot->isProjectile)
                LaunchMissile(event, shot);
            else
                ShootBullet(event.Get<WeaponShotEventComponent>().ignoreCharacterEntityId, shot);
        }
    }

private:
    void ShootBullet(EntityId ignoredId, const std::shared_ptr<WeaponShotData>& shot) {
        const Vector3 direction = Normalize(shot->shootRay.direction);
        const Ray ray = {shot->shootRay.origin + direction * 0.01f, direction};
        const float range = shot->weaponConfig->GetValue(WeaponStats::maxFireRange);
        const auto isIgnored = [&](const Collider& collider) {
            if (!ignoredId.IsValid() || collider.Object().layer() != LayerConsts::BodyPartsLayer) return false;
            const GameEntity character = GetCharacterEntityFromRootGameObject(_contexts.game, collider.Object());
            return character && character.Get<EntityIdComponent>().id == ignoredId;
        };
        const RaycastHit hit =
            Physics::Raycast(ray, range - shot->bulletPathDistance, LayerConsts::WeaponShootMask, isIgnored);
        shot->bulletPathDistance += hit.distance;
        CreateEvent<WeaponHitEventComponent>(
            _contexts.events, hit, hit.collider ? hit.point : ray.origin + direction * range)
            .Add<WeaponShotDataComponent>(shot);
    }

    void LaunchMissile(EventsEntity event, const std::shared_ptr<WeaponShotData>& shot) {
        const WeaponConfiguration& config = *shot->weaponConfig;
        const Ref<WeaponAssetsRef> assets = config.weaponRef->assetsRef;
        if (!assets || !assets->weaponProjectilePropertiesRef) return;
        const WeaponProjectilePropertiesRef& properties = *assets->weaponProjectilePropertiesRef;
        // A missile that went through a character flies on.
        const auto* last = event.Has<ProjectileHitDataComponent>() ? &event.Get<ProjectileHitDataComponent>() : nullptr;

        SpawnMissileEventComponent missile = MissileOf(properties);
        missile.launchData = last && last->launchData ? last->launchData : MakeLaunchData(*shot, properties);
        missile.instigatorEntityCharacterId = shot->invokerId;
        missile.damageRef = config.weaponRef->damageRef;
        missile.missileSpeedCurve = config.projectileSpeedCurve;
        missile.projectileDamageCurve = config.projectileDamageCurve;
        const GameEntity entity = SpawnMissileEntity(_contexts, missile);
        if (!entity) return;
        if (properties.extraPartRadius > 0)
            entity.Add<MissileExtraPartComponent>(properties.extraPartMask, properties.extraPartRadius);
        if (last && last->elapsedTime > 0) {
            entity.Get<MissileComponent>().elapsedTime = last->elapsedTime;
            entity.Replace<PositionComponent>(last->position);
        }
        entity.Add<WeaponShotDataComponent>(shot);
        entity.Add<MissileExtraDataComponent>(event.Get<WeaponShotEventComponent>().ignoreCharacterEntityId);
    }

    std::shared_ptr<ILaunchData> MakeLaunchData(
        const WeaponShotData& shot, const WeaponProjectilePropertiesRef& properties) const {
        const auto [origin, direction] = shot.shootRay;
        const GameEntity shooter = _contexts.game.Find<EntityIdComponent>(shot.invokerId);
        if (!properties.ballisticMovementRef || !shooter.Has<FirstPersonViewComponent>() ||
            !shooter.Has<AimPointComponent>())
            return std::make_shared<StraightLaunchData>(origin, direction);
        const float distance = Distance(origin, shooter.Get<AimPointComponent>().worldPosition);
        return std::make_shared<BallisticLaunchData>(
            origin, origin + Normalize(direction) * distance, *properties.ballisticMovementRef, properties.speed);
    }

    const EventsGroup _shots =
        _contexts.events
            .GetGroup<AllOf<WeaponShotEventComponent, WeaponShotDataComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<WeaponBulletLaunchSystem> weaponBulletLaunchSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
