#include "Core/Components/RoomEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// From now on drops come to the player from anywhere.
struct Handle_AutoCollectDropEventSystem final : System {
    explicit Handle_AutoCollectDropEventSystem(Contexts& contexts) : _contexts(contexts) {}

    void Execute() override {
        if (!_requests.IsEmpty()) _contexts.singleton.uniqueEntity().Set<AutoCollectDropComponent>(true);
    }

private:
    Contexts& _contexts;
    const EventsGroup _requests =
        _contexts.events.GetGroup<AllOf<AutoCollectDropEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<Handle_AutoCollectDropEventSystem> handle_AutoCollectDropEventSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
