#pragma once
#include "Core/Components/Events.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Contexts.h"

// What items, med kits and weapons on the ground have in common.
namespace Gameplay {

// The requests for drops that are due in this pass.
inline EventsGroup GetActiveDropEvents(EventsContext& events) {
    return events.GetGroup<AllOf<DropItemEventComponent>, NoneOf<InactiveComponent>>();
}

// Creates an entity whose object is a pooled copy of the template. It vanishes after the request's lifetime, if any.
GameEntity CreateDropEntity(Contexts& contexts, const String& prefabPath, const DropItemEventComponent& request);

// Lets the drop slide off ledges towards the hero, as the MoveToPlayerData on `settings` says.
void AddDropMoveToPlayer(GameContext& game, GameEntity drop, const SceneObject& settings);

// Starts the drop's flight into the character. `duration` is in seconds.
void StartFlyingTo(GameEntity drop, GameEntity character, float duration);

} // namespace Gameplay
