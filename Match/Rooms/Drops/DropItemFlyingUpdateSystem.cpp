#include "Core/Components/ActionEvents.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Events/RoomEvents.h"
#include "Core/MatchSystem.h"
#include "Core/Sfx/PlaySfx.h"
#include "Records/Drops.h"

namespace Gameplay::ECS::Systems {
namespace {

// A drop takes effect when it reaches the hero. Inventory items were booked when they dropped.
struct DropItemFlyingUpdateSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity drop : _flying) {
            const auto& flight = drop.Get<FlyToComponent>();
            if (flight.lifeTime < flight.duration) continue;
            if (drop.Has<AmmoDropComponent>())
                CreateEvent<AmmoDropTakeEventComponent>(
                    _contexts.events, drop.Get<AmmoDropComponent>().ammoDropItemRef);
            if (drop.Has<AbilitiesDropComponent>())
                CreateShowSelectAbilityDialogEventEntity(_contexts.events,
                    std::make_shared<SelectAbilityDialogParameters>(SelectAbilityDialogParameters{
                        .abilityTagRef = drop.Get<AbilitiesDropComponent>().abilitiesDropItemRef->abilityTagRef}));
            if (drop.Has<MasteryDropComponent>())
                CreateEvent<GiveMasterToPlayerEventComponent>(
                    _contexts.events, drop.Get<MasteryDropComponent>().masteryDropItemRef->masteryAmount);
            CreatePlaySfx(_contexts.sfx, drop.Get<DropItemViewComponent>().dropItemRef->lootTakeSFX.id);
            drop.Set<ToDeleteComponent>(true);
        }
    }

private:
    const GameGroup _flying = _contexts.game.GetGroup<AllOf<DropItemViewComponent, FlyToComponent>>();
};
const MatchSystem<DropItemFlyingUpdateSystem> dropItemFlyingUpdateSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
