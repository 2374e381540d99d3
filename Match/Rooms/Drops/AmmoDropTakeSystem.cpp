#include "Combat/Weapons/Ammo.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Records/Drops.h"

namespace Gameplay::ECS::Systems {

namespace {

// Ammunition that the player has got fills his stock; buffs may make something of the rest.
struct AmmoDropTakeSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const GameEntity player = GetActiveCharacter(_contexts.game);
        if (!player.Has<AmmoStatesComponent>()) return;
        for (const EventsEntity event : _drops) {
            const AmmoDropItemRef& drop = *event.Get<AmmoDropTakeEventComponent>().dropItemRef;
            const auto [taken, rest] = TakeAmmo(player, drop);
            if (rest > 0) CreateEvent<GetExtraAmmoEventComponent>(_contexts.events, rest, drop.ammoRef);
            if (taken > 0)
                CreateEvent<AmmoPickupEventComponent>(
                    _contexts.events, player.Get<EntityIdComponent>().id, drop.ammoRef, taken);
        }
    }

private:
    const EventsGroup _drops = _contexts.events.GetGroup<AllOf<AmmoDropTakeEventComponent>>();
};
const MatchSystem<AmmoDropTakeSystem> ammoDropTakeSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
