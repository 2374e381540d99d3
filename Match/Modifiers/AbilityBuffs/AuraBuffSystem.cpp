#include "Combat/Buffs/BuffSystem.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Room.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Events/DamageEvents.h"
#include "Core/Events/RoomEvents.h"
#include "Core/PlayTime.h"
#include "Records/Modifiers.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {

namespace {

// Puts an effect on the enemies around its owner, again and again, but not while the hero is down.
struct AuraBuffSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (!IsBeingPlayed(_contexts)) return;
        for (const ModifiersEntity entity : _buffs) {
            auto& aura = entity.Get<AuraBuffComponent>();
            if (aura.periodTimeLeft > 0) {
                aura.periodTimeLeft -= _contexts.game.Get<TimeComponent>().deltaTime;
            } else {
                Pulse(entity.Get<BuffComponent>(), aura);
                aura.periodTimeLeft = aura.period;
            }
        }
    }

private:
    void Pulse(const BuffComponent& buff, const AuraBuffComponent& aura) {
        const EntityId ownerId = buff.sourceEntityCharacterId;
        const GameEntity owner = _contexts.game.Find<EntityIdComponent>(ownerId);
        if (!owner.Has<TransformComponent>()) return;
        const Vector3 center = owner.Get<TransformComponent>().transform->transform.position();
        for (const GameEntity enemy : _enemies) {
            const Vector3 offset = enemy.Get<TransformComponent>().transform->transform.position() - center;
            if (Dot(offset, offset) > aura.sqrRadius) continue;
            CreateEffectOverTimeAddEventEntity(_contexts.events, aura.effectOfTimeRef, ownerId,
                enemy.Get<EntityIdComponent>().id, EventLife::NextPass);
            CreateEvent<HUDVfxEventComponent>(_contexts.events, buff.modifierRef->hudVFXName, ownerId);
        }
    }

    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<AuraBuffComponent, BuffComponent>>();
    const GameGroup _enemies =
        _contexts.game.GetGroup<AllOf<CharacterComponent, EnemyComponent, TransformComponent, EntityIdComponent>,
            NoneOf<DeadComponent>>();
};
const MatchSystem<AuraBuffSystem> auraBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
