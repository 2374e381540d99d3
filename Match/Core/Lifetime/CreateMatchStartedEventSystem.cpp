#include "Core/Components/RoomEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct CreateMatchStartedEventSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (_contexts.singleton.uniqueEntity().Has<ZeroFrameComponent>())
            CreateEvent<MatchStartedEventComponent>(_contexts.events);
    }
};
const MatchSystem<CreateMatchStartedEventSystem> createMatchStartedEventSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
