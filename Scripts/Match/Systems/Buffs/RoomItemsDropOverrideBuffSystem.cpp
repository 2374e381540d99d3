#include "Match/Components/DamageBuffs.h"
#include "Match/Components/Singleton.h"
#include "Match/Modifiers/BuffSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Lasts until the end of the room. The latest buff counts.
struct RoomItemsDropOverrideBuffSystem final : BuffSystem<RoomItemsDropOverrideBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity, const RoomItemsDropOverrideBuffComponent& buff) override {
        _contexts.singleton.uniqueEntity().Replace<RoomItemsDropComponent>(buff.roomItemsDropRef);
    }
};
const MatchSystem<RoomItemsDropOverrideBuffSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
