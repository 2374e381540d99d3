#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Drops stay for the shortest time that a buff says. What a room itself offers, on a stand or in a chest, stays, and so
// does a weapon that the hero lays down.
struct DropLifetimeOverrideBuffSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        std::optional<float> shortest;
        for (const ModifiersEntity buff : _buffs) {
            const float lifetime = buff.Get<DropLifetimeOverrideBuffComponent>().lifetime;
            shortest = std::min(shortest.value_or(lifetime), lifetime);
        }
        if (!shortest) return;
        for (const EventsEntity drop : _drops)
            if (!IsOfferedByRoom(drop) && !drop.Has<WeaponDropItemEventComponent>())
                drop.Get<DropItemEventComponent>().lifeTime = shortest;
    }

private:
    bool IsOfferedByRoom(EventsEntity drop) const {
        if (drop.Get<DropItemEventComponent>().dropPointTransform) return true;
        if (!drop.Has<DropItemTriggerObjectComponent>()) return false;
        const EntityId source = drop.Get<DropItemTriggerObjectComponent>().triggerObjectEntityId;
        return _game.Find<EntityIdComponent>(source).Has<InteractiveObjectComponent>();
    }

    const GameContext& _game = _contexts.game;
    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<DropLifetimeOverrideBuffComponent>>();
    const EventsGroup _drops = _contexts.events.GetGroup<AllOf<DropItemEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<DropLifetimeOverrideBuffSystem> dropLifetimeOverrideBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
