/*
 * Switches the listed elements off when the buff is applied and on again when it is reversed.
 */
#include "Match/Components/CharacterBuffs.h"
#include "Match/Events/RoomEvents.h"
#include "Match/Modifiers/BuffSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct HideElementBuffSystem final : ReversibleBuffSystem<HideElementBuffComponent> {
    using ReversibleBuffSystem::ReversibleBuffSystem;

    void Change(const HideElementBuffComponent& buff, int32_t sign) override {
        // A positive sign gives activity false, which raises the element's count; so an element
        // hidden by two buffs is still counted once after one of them is reversed.
        for (const ElementType element : buff.elementTypes)
            CreateGameElementActivityChangeEventEntity(_contexts, element, sign < 0);
    }
};
const MatchSystem<HideElementBuffSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
