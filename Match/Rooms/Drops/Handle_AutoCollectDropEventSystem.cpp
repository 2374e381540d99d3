#include "Core/Components/RoomEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// From now on drops come to the player from anywhere.
struct Handle_AutoCollectDropEventSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (!_requests.IsEmpty()) _contexts.singleton.uniqueEntity().Set<AutoCollectDropComponent>(true);
    }

private:
    const EventsGroup _requests =
        _contexts.events.GetGroup<AllOf<AutoCollectDropEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<Handle_AutoCollectDropEventSystem> handle_AutoCollectDropEventSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
