#pragma once
#include "Core/Components/RoomEvents.h"
#include "Core/Contexts.h"
#include "Core/Events/CreateEvent.h"

namespace Gameplay {

// Returns a velocity for a drop: upwards, and tilted towards `forward`, or without it to any side.
Vector3 GetRandomVelocity(SingletonContext& singleton, std::optional<Vector3> forward = {});

// Drops the item with this index (from 1) out of the killed or opened entity. If the trigger has a delay, items drop
// one by one, the first in the next pass.
EventsEntity CreateDropItemEvent(Contexts& contexts, GameEntity receiver, Ref<DropItemRef> item, int64_t amount,
    const DropTriggerComponent& trigger, int32_t index, int32_t count);

// Marks the drop as a discarded weapon, with the rounds left in its clip.
void AddWeaponDropItemEvent(
    SingletonContext& singleton, EventsEntity drop, Ref<WeaponRef> weapon, int32_t ammoAmount, int32_t clipSize);

} // namespace Gameplay
