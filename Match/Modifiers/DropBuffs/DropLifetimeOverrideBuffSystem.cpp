#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Events.h"
#include "Core/Components/RoomEvents.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Drops stay for the shortest time that a buff says.
struct DropLifetimeOverrideBuffSystem final : System {
    explicit DropLifetimeOverrideBuffSystem(Contexts& contexts)
        : _buffs(contexts.modifiers.GetGroup<AllOf<DropLifetimeOverrideBuffComponent>>()),
          _drops(contexts.events.GetGroup<AllOf<DropItemEventComponent>, NoneOf<InactiveComponent>>()) {}

    void Execute() override {
        std::optional<float> shortest;
        for (const ModifiersEntity buff : _buffs) {
            const float lifetime = buff.Get<DropLifetimeOverrideBuffComponent>().lifetime;
            shortest = std::min(shortest.value_or(lifetime), lifetime);
        }
        if (!shortest) return;
        for (const EventsEntity drop : _drops) drop.Get<DropItemEventComponent>().lifeTime = shortest;
    }

private:
    const ModifiersGroup _buffs;
    const EventsGroup _drops;
};
const MatchSystem<DropLifetimeOverrideBuffSystem> dropLifetimeOverrideBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
