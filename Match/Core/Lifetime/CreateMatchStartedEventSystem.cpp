#include "Core/Components/RoomEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct CreateMatchStartedEventSystem final : System {
    explicit CreateMatchStartedEventSystem(Contexts& contexts) : _contexts(contexts) {}

    void Execute() override {
        if (_contexts.singleton.uniqueEntity().Has<ZeroFrameComponent>())
            CreateEvent<MatchStartedEventComponent>(_contexts.events);
    }

private:
    Contexts& _contexts;
};
const MatchSystem<CreateMatchStartedEventSystem> createMatchStartedEventSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
