#pragma once
#include "Core/Components/RoomEvents.h"
#include "Core/Contexts.h"
#include "Core/Events/CreateEvent.h"

namespace Gameplay {

// The item of this index, from 1 to the count of the trigger's items, flies out of who was killed or opened. Items come
// one by one when the trigger says so, the first one in the next pass.
EventsEntity CreateDropItemEvent(Contexts& contexts, GameEntity receiver, Ref<DropItemRef> item, int64_t amount,
    const DropTriggerComponent& trigger, int32_t index, int32_t count);

// The drop is a weapon that somebody has put away, with what is left in its clip.
void AddWeaponDropItemEvent(
    SingletonContext& singleton, EventsEntity drop, Ref<WeaponRef> weapon, int32_t ammoAmount, int32_t clipSize);

} // namespace Gameplay
