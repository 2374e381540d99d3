#include "Combat/Characters/CharacterBody.h"
#include "Combat/Damage/CalculateDamage.h"
#include "Core/Characters.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/Views/IDetachablePartsView.h"
#include "Physics/Casts.h"
#include "Physics/Rigidbody.h"
#include "Records/Damage.h"
#include "Scene/SceneObject.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::ECS::Systems {

namespace {

// An explosion hurts each character that it reaches once, by the part that is most exposed to it.
class Handle_SphereDamageInvokeEventSystem final : public ReactiveSystem<EventsContext> {
public:
    explicit Handle_SphereDamageInvokeEventSystem(Contexts& contexts)
        : ReactiveSystem(
              {contexts.events.GetGroup<AllOf<SphereDamageInvokeEventComponent>, NoneOf<InactiveComponent>>().Added()}),
          _contexts(contexts) {}

private:
    struct Exposed {
        float exposure = 0;
        ProjectileDamageDataComponent damage;
        HitEffectType type{};
        Handle<Rigidbody> body; // that a shot pushes
    };

    void React(const std::vector<EventsEntity>& events) override {
        for (const EventsEntity event : events)
            Explode(event.Get<SphereDamageInvokeEventComponent>(),
                event.Has<WeaponShotDataComponent>() ? event.Get<WeaponShotDataComponent>().weaponShotData : nullptr);
    }

    void Explode(const SphereDamageInvokeEventComponent& explosion, const std::shared_ptr<WeaponShotData>& shot) {
        _exposed.Clear();
        // A head suffers only from a hit of its own.
        const Collider* struck = explosion.hitData ? explosion.hitData->collider.Get() : nullptr;
        if (struck) Expose(explosion, shot, struck->Object());
        for (const Collider* collider :
            Physics::OverlapSphere(explosion.position, explosion.damageRadius, Common::LayerConsts::HitableMask))
            if (collider != struck &&
                GetCharacterBodyPartData(collider->Object()).characterBodyPartType != CharacterBodyPartType::Head)
                Expose(explosion, shot, collider->Object());

        List<EntityId> others;
        for (auto& [character, exposed] : _exposed) {
            const EntityId id = character.Get<EntityIdComponent>().id;
            if (id != explosion.casterId) others.Add(id);
            Damage(explosion, character, exposed);
        }
        if (shot && !others.IsEmpty())
            CreateEvent<HitTriggerEffectEventComponent>(
                _contexts.events, explosion.casterId, std::move(others), shot->weaponConfig);
    }

    void Expose(const SphereDamageInvokeEventComponent& explosion, const std::shared_ptr<WeaponShotData>& shot,
        SceneObject& object) {
        if (!(1 << object.layer() & Common::LayerConsts::HitableMask)) return;
        const GameEntity character = GetCharacterEntityFromRootGameObject(_contexts.game, object);
        if (!character || character.Has<DeadComponent>() || IsHidden(object, explosion.position)) return;
        const CharacterBodyPartData part = GetCharacterBodyPartData(object);
        if (shot && part.characterBodyPartType == CharacterBodyPartType::Detachable &&
            character.Has<DetachablePartsViewComponent>())
            character.Get<DetachablePartsViewComponent>().detachablePartsView->ApplyForce(
                shot->weaponConfig->GetValue(WeaponStats::hitFactor) * shot->shootRay.direction, object);

        const ProjectileDamageDataComponent damage{explosion.projectileData, shot, part, object.transform.position(),
            explosion.position, explosion.damageRadius};
        const std::optional<float> exposure = CalculateExposure(damage);
        if (!exposure) return;
        if (const Exposed* last = _exposed.Find(character); last && last->exposure >= *exposure) return;
        _exposed.Set(character, {*exposure, damage, GetHitEffectType(part.characterBodyPartType),
                                    shot ? object.GetComponent<Rigidbody>() : nullptr});
    }

    void Damage(const SphereDamageInvokeEventComponent& explosion, GameEntity character, Exposed& exposed) {
        const EntityId id = character.Get<EntityIdComponent>().id;
        const WeaponShotData* shot = exposed.damage.weaponShotData.get();
        Vector3 push = Normalize(exposed.damage.hitPoint - explosion.position);
        if (shot)
            push = push * shot->weaponConfig->GetValue(WeaponStats::explosionHitFactor) +
                   shot->shootRay.direction * shot->weaponConfig->GetValue(WeaponStats::hitFactor);
        const EventsEntity event = CreateDamageEventEntity(_contexts, explosion.casterId, id, explosion.damageTags,
            explosion.damageSourceRef, explosion.projectileData->damageRef,
            HitDescriptor{.hitDirection = push,
                .hitRigidbody = exposed.body,
                .hitPosition = explosion.position,
                .invokerPosition = explosion.position,
                .type = exposed.type == HitEffectType::Head ? HitEffectType::Head : HitEffectType::Explosion},
            AnalyticDamageEventInfo{
                explosion.shooterBotPrototypeRef, explosion.shooterBotAttackRef, ShieldOf(explosion.casterId)});
        const Ref<ElementalDamageRef> elemental = shot && explosion.damageSourceRef.As<WeaponRef>()
                                                      ? shot->weaponConfig->weaponRef->elementalDamageRef
                                                      : nullptr;
        if (elemental)
            event.Add<ElementalDamageEventComponent>(ElementalDamageEventData{
                id, elemental, shot->shootRay, GetPosition(character), -shot->shootRay.direction});
        event.Add<ProjectileDamageDataComponent>(std::move(exposed.damage));
        event.Set<InvokePlayBodyHitAnimationEventComponent>(true);
        event.Add<HitPresentationEventComponent>(HitPresentationEventComponent{.shooterId = explosion.casterId,
            .targetId = id,
            .type = exposed.type,
            .position = GetPosition(character) + Vector3{0, 1, 0},
            .normal = Vector3(),
            .invokerPos = explosion.position});
    }

    Ref<ElementalDamageTagRef> ShieldOf(EntityId casterId) const {
        return GetAnalyticDamageEventInfo(_contexts.game.Find<EntityIdComponent>(casterId)).botShieldTagRef;
    }

    Contexts& _contexts;
    Map<GameEntity, Exposed> _exposed; // to the explosion at hand
};
const MatchSystem<Handle_SphereDamageInvokeEventSystem> handle_SphereDamageInvokeEventSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
