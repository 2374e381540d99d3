#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Skills.h"
#include "Core/Events/CreateEvent.h"
#include "Core/GameplayGeometry.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {

namespace {

// A dash goes where the character last moved, or ahead.
class Handle_StartEndDashEventSystem final : public ReactiveSystem<EventsContext> {
public:
    explicit Handle_StartEndDashEventSystem(Contexts& contexts)
        : ReactiveSystem({contexts.events.GetGroup<AllOf<StartEndDashEventComponent>>().Added()}), _contexts(contexts) {
    }

private:
    void React(const std::vector<EventsEntity>& events) override {
        for (const EventsEntity event : events) {
            event.Set<ToDeleteComponent>(true);
            const auto& [characterId, isStart, duration] = event.Get<StartEndDashEventComponent>();
            const GameEntity character = _contexts.game.Find<EntityIdComponent>(characterId);
            if (!isStart || duration <= 0) {
                // Whatever has happened to the character: a dash must end.
                RemoveIfPresent<DashComponent>(character);
            } else if (character && !character.Has<DeadComponent>() && !character.Has<StunnedComponent>()) {
                character.Replace<DashComponent>(FindDirection(character), duration, duration);
                CreateEvent<StartDashEventComponent>(_contexts.events, characterId);
                CreatePlaySfx(
                    _contexts.sfx, _contexts.singleton.services().config.soundConfig.dashSFX, GetPosition(character));
            }
        }
    }

    static Vector3 FindDirection(GameEntity character) {
        if (character.Has<LastCharacterMovementComponent>()) {
            const Vector3 movement = character.Get<LastCharacterMovementComponent>().movement;
            if (Dot(movement, movement) >= 0.1f) return Normalize(movement);
        }
        const SceneObject* body =
            character.Has<TransformComponent>() ? character.Get<TransformComponent>().transform.Get() : nullptr;
        return body ? ForwardOf(body->transform) : Vector3();
    }

    Contexts& _contexts;
};
const MatchSystem<Handle_StartEndDashEventSystem> handle_StartEndDashEventSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
