#include "Combat/Buffs/Radius.h"
#include "Combat/Characters/CharacterBody.h"
#include "Combat/Projectiles/Missiles.h"
#include "Combat/Projectiles/Zones.h"
#include "Core/Characters.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Core/Views/IDetachablePartsView.h"
#include "Physics/Collider.h"
#include "Physics/Rigidbody.h"
#include "Records/Damage.h"
#include "Scene/SceneObject.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::ECS::Systems {

namespace {

using Common::LayerConsts;

// What the bullets and missiles of this pass have hit: damage, explosions, and how it is shown.
class HandleWeaponHitSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        _detachableHits.Clear();
        for (const EventsEntity event : _hits) {
            if (event.Has<ProjectileHitDataComponent>())
                HandleMissile(event);
            else
                HandleBullet(event);
        }
        // Only the first hit pushes.
        for (const auto& [character, push] : _detachableHits)
            character.Get<DetachablePartsViewComponent>().detachablePartsView->ApplyForce(push.impulse, *push.part);
    }

private:
    GameEntity Character(EntityId id) const { return _contexts.game.Find<EntityIdComponent>(id); }

    void HandleBullet(EventsEntity event) {
        auto& hit = event.Get<WeaponHitEventComponent>();
        const auto& shot = event.Get<WeaponShotDataComponent>().weaponShotData;
        const SceneObject* object = hit.hit.collider ? &hit.hit.collider->Object() : nullptr;

        CharacterHit found{.type = object ? HitEffectType::Environment : HitEffectType::Empty};
        if (object && 1 << object->layer() & LayerConsts::HitableMask)
            found = GetCharacterHit(_contexts.game, *object, shot->invokerId);
        const auto& [target, part, type, isHurt] = found;
        EntityId damageEventId;
        if (isHurt) {
            if (part.characterBodyPartType == CharacterBodyPartType::Detachable &&
                target.Has<DetachablePartsViewComponent>() && !_detachableHits.Contains(target))
                _detachableHits.Add(target, {ImpulseOf(*shot), &hit.hit.collider->Object()});
            damageEventId = Damage(target, shot, hit, part, type);
        }

        const EventsEntity presentation = CreateEvent<HitPresentationEventComponent>(
            _contexts.events, HitPresentationEventComponent{.shooterId = shot->invokerId,
                                  .targetId = target ? target.Get<EntityIdComponent>().id : EntityId::None,
                                  .type = type,
                                  .position = hit.hitPos,
                                  .normal = object ? hit.hit.normal : Vector3{1, 1, 1},
                                  .invokerPos = shot->shootRay.origin});
        presentation.Add<HitWeaponEventComponent>(shot->isSecondaryShot);
        event.Add<WeaponHitResultComponent>(AddId(presentation), damageEventId);
        if (!target) return;
        hit.targetId = target.Get<EntityIdComponent>().id;
        CreateEvent<HitTriggerEffectEventComponent>(
            _contexts.events, shot->invokerId, List<EntityId>{hit.targetId}, shot->weaponConfig);
    }

    EntityId AddId(EventsEntity event) {
        return event.Add<EntityIdComponent>(_contexts.events.entityIdFactory->Create()).id;
    }

    static Vector3 ImpulseOf(const WeaponShotData& shot) {
        return shot.weaponConfig->GetValue(WeaponStats::hitFactor) * shot.shootRay.direction;
    }

    EntityId Damage(GameEntity target, const std::shared_ptr<WeaponShotData>& shot, const WeaponHitEventComponent& hit,
        const CharacterBodyPartData& part, HitEffectType type) {
        const EntityId targetId = target.Get<EntityIdComponent>().id;
        const WeaponRef& weapon = *shot->weaponConfig->weaponRef;
        if (!shot->bulletGroupHits->Contains(targetId)) shot->bulletGroupHits->Add(targetId, shot->bulletGroupIndex);
        const EventsEntity event = CreateDamageEventEntity(_contexts, shot->invokerId, targetId, weapon.damageRef->tags,
            &weapon, weapon.damageRef,
            HitDescriptor{.hitDirection = ImpulseOf(*shot),
                .hitRigidbody = hit.hit.collider->Body(),
                .hitPosition = hit.hitPos,
                .invokerPosition = GetPosition(Character(shot->invokerId)),
                .type = type});
        event.Add<WeaponShotDamageDataComponent>(shot, part);
        if (weapon.elementalDamageRef)
            event.Add<ElementalDamageEventComponent>(ElementalDamageEventData{
                targetId, weapon.elementalDamageRef, shot->shootRay, hit.hitPos, hit.hit.normal});
        event.Set<InvokePlayBodyHitAnimationEventComponent>(true);
        return AddId(event);
    }

    void HandleMissile(EventsEntity event) {
        auto& hit = event.Get<WeaponHitEventComponent>();
        const GameEntity missile = Character(event.Get<ProjectileHitDataComponent>().missileId);
        if (!missile) return;
        const auto& data = missile.Get<MissileComponent>();
        const WeaponShotData& shot = *event.Get<WeaponShotDataComponent>().weaponShotData;
        hit.targetId = data.targetId;
        if (!shot.bulletGroupHits->Contains(data.targetId))
            shot.bulletGroupHits->Add(data.targetId, shot.bulletGroupIndex);

        const float radius = GetRadius(_contexts, data.casterId, data.damageRadius, RadiusOwnerType::WeaponProjectile);
        CreateMissileSphereDamageInvokeEventEntity(_contexts.events, missile, hit.hit, radius);
        CreateMissileDamageZone(_contexts, missile, LayerConsts::MoveMask);
        ShowExplosion(data, radius, !Character(data.targetId) || !HitsBody(hit.hit));
    }

    static bool HitsBody(const RaycastHit& hit) {
        if (!hit.collider) return true;
        const CharacterBodyPartType part = GetCharacterBodyPartData(hit.collider->Object()).characterBodyPartType;
        return part == CharacterBodyPartType::Head || part == CharacterBodyPartType::Body;
    }

    void ShowExplosion(const MissileComponent& missile, float radius, bool isEnvironment) {
        const MissileHitAssets assets = HitAssetsOf(missile, isEnvironment);
        CreatePlaySfx(_contexts.sfx, assets.sound, missile.hitPos);
        VfxEntityFactory(_contexts.vfx).PlayScalable(assets.effect, missile.hitPos, nullptr, radius);
    }

    struct Push {
        Vector3 impulse;
        SceneObject* part;
    };

    const EventsGroup _hits = _contexts.events.GetGroup<AllOf<WeaponHitEventComponent, WeaponShotDataComponent>>();
    Map<GameEntity, Push> _detachableHits; // of this pass
};
const MatchSystem<HandleWeaponHitSystem> handleWeaponHitSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
