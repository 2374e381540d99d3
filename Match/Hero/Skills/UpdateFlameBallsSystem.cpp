#include "Combat/Characters/CharacterBody.h"
#include "Core/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Skills.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Hero/Skills/FlameBallController.h"
#include "Physics/Casts.h"
#include "Records/Damage.h"
#include "Records/Skills.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::ECS::Systems {

namespace {

// Moves the flame balls, and burns whom they touch: once in a pass, however many balls do.
class UpdateFlameBallsSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const float seconds = _contexts.game.Get<TimeComponent>().deltaTime;
        _burnt.Clear();
        for (const GameEntity entity : _balls) {
            auto& ball = entity.Get<FlameBallComponent>();
            if (!Move(ball, seconds)) {
                entity.Set<ToDeleteComponent>(true);
                continue;
            }
            ball.interactionTickTimeLeft -= seconds;
            if (ball.interactionTickTimeLeft >= 0) continue;
            ball.interactionTickTimeLeft += ball.interactionTickInterval;
            Physics::Overlap(Physics::Capsule::Ball(ball.controller->position(), ball.damageSphereRadius),
                Common::LayerConsts::BodyPartsMask, _parts);
            for (Collider* part : _parts) Burn(ball, *part);
        }
    }

private:
    // Returns false when the ball has gone as far as it can.
    static bool Move(FlameBallComponent& ball, float seconds) {
        const float speed = ball.config->moveSpeed.Evaluate(ball.lifeTime);
        ball.distanceTravelled += speed * seconds;
        if (ball.controller->hasCollidedLastFrame()) {
            ball.maxDistanceTravelled = std::min(ball.maxDistanceTravelled,
                ball.distanceTravelled + ball.flamethrowerData->skillRef->flameBallMaxRangeAfterCollision);
            ball.speedCollisionFactor = ball.config->moveSpeedCollisionFactor.Evaluate(ball.distanceTravelled);
        }
        ball.controller->SetVelocity(speed * ball.speedCollisionFactor);
        ball.damageSphereRadius = ball.config->damageSphereScale.Evaluate(ball.lifeTime);
        ball.lifeTime += seconds;
        return !ball.isStopped && speed > 0 && ball.distanceTravelled <= ball.maxDistanceTravelled;
    }

    void Burn(const FlameBallComponent& ball, Collider& part) {
        const FlamethrowerSkillData& data = *ball.flamethrowerData;
        const EntityId invokerId = data.invokerEntityCharacterId;
        const GameEntity target = GetCharacterEntityFromRootGameObject(_contexts.game, part.Object());
        const EntityId targetId = target ? target.Get<EntityIdComponent>().id : invokerId;
        if (targetId == invokerId || !_burnt.Add(targetId)) return;

        for (const Ref<EffectOverTimeRef> effect : data.effectOverTimeRefs)
            CreateEffectOverTimeAddEventEntity(_contexts.events, effect, invokerId, targetId, EventLife::NextPass);
        const Vector3 from = GetPosition(_contexts.game.Find<EntityIdComponent>(invokerId));
        const Vector3 point = part.Shape().center, normal = Normalize(point - ball.controller->position());
        const HitEffectType type = GetHitEffectType(GetCharacterBodyPartData(part.Object()).characterBodyPartType);
        CreateEvent<HitPresentationEventComponent>(
            _contexts.events, HitPresentationEventComponent{.shooterId = invokerId,
                                  .targetId = targetId,
                                  .type = type,
                                  .position = point,
                                  .normal = normal,
                                  .invokerPos = from});
        const Ref<DamageRef> record = data.attackRef->damageRef;
        if (!record) return;
        const EventsEntity damage = CreateDamageEventEntity(_contexts, invokerId, targetId, record->tags, data.skillRef,
            record, HitDescriptor{Vector3(), part.Body(), point, from, type});
        if (data.attackRef->elementalDamageRef)
            damage.Add<ElementalDamageEventComponent>(ElementalDamageEventData{
                targetId, data.attackRef->elementalDamageRef, {from, Normalize(point - from)}, point, normal});
        damage.Set<InvokePlayBodyHitAnimationEventComponent>(true);
    }

    const GameGroup _balls = _contexts.game.GetGroup<AllOf<FlameBallComponent, TransformComponent>>();
    Set<EntityId> _burnt; // in this pass
    std::vector<Collider*> _parts;
};
const MatchSystem<UpdateFlameBallsSystem> updateFlameBallsSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
