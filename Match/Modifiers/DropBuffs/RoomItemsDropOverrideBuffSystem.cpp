#include "Combat/Buffs/BuffSystem.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Singleton.h"

namespace Gameplay::ECS::Systems {

namespace {

// Lasts until the end of the room. The latest buff counts.
struct RoomItemsDropOverrideBuffSystem final : BuffSystem<RoomItemsDropOverrideBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity, const RoomItemsDropOverrideBuffComponent& buff) override {
        const SingletonEntity match = _contexts.singleton.uniqueEntity();
        // A room where nothing lies has no stands for weapons.
        if (match.Has<RoomItemsDropComponent>() && match.Get<RoomItemsDropComponent>().roomItemsDropRef)
            match.Replace<RoomItemsDropComponent>(buff.roomItemsDropRef);
    }
};
const MatchSystem<RoomItemsDropOverrideBuffSystem> roomItemsDropOverrideBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
