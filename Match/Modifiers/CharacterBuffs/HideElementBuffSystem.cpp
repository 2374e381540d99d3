#include "Combat/Buffs/BuffSystem.h"
#include "Core/Components/CharacterBuffs.h"
#include "Core/Events/RoomEvents.h"

namespace Gameplay::ECS::Systems {

namespace {

struct HideElementBuffSystem final : ReversibleBuffSystem<HideElementBuffComponent> {
    using ReversibleBuffSystem::ReversibleBuffSystem;

    void Change(const HideElementBuffComponent& buff, int32_t sign) override {
        for (const ElementType element : buff.elementTypes)
            CreateGameElementActivityChangeEventEntity(_contexts, element, sign < 0);
    }
};
const MatchSystem<HideElementBuffSystem> hideElementBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
