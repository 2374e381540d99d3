/*
 * Reacts to requests to use an object: marks the object as used and raises a drop event at its
 * position. The drop is keyed by the id of the object's record and delayed by the common chest
 * delay.
 */
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Records/Rooms.h"

namespace Gameplay::ECS::Systems {

namespace {

// What the player uses may drop something.
struct Handle_InteractWithObjectEventSystem final : ReactiveSystem<EventsContext> {
    explicit Handle_InteractWithObjectEventSystem(Contexts& contexts)
        : ReactiveSystem({contexts.events.GetGroup<AllOf<InteractWithObjectEventComponent>>().Added()}),
          _contexts(contexts) {}

    void React(const std::vector<EventsEntity>& events) override {
        for (const EventsEntity event : events) {
            // Marked before the checks, so a request that is skipped below is deleted too.
            event.Set<ToDeleteComponent>(true);
            const EntityId id = event.Get<InteractWithObjectEventComponent>().objectEntityId;
            const GameEntity object = _contexts.game.Find<EntityIdComponent>(id);
            // An object that lacks a needed component, or a moment without an active character,
            // drops nothing and leaves the state unchanged.
            if (!object.Has<InteractiveObjectComponent>() || !object.Has<TransformComponent>() ||
                !GetActiveCharacter(_contexts.game))
                continue;
            InteractiveObjectComponent used = object.Get<InteractiveObjectComponent>();
            used.state = InteractiveObjectState::Used;
            // Read before the move below, which may empty the copy.
            const EntityRefId triggerId = used.interactiveObjectRef->id;
            object.Replace<InteractiveObjectComponent>(std::move(used));
            CreateEvent<DropTriggerComponent>(_contexts.events, triggerId, GetPosition(object),
                _contexts.singleton.services().gameplayCommonRef->chestItemDropDelay, id);
        }
    }

private:
    Contexts& _contexts;
};
const MatchSystem<Handle_InteractWithObjectEventSystem> handle_InteractWithObjectEventSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
