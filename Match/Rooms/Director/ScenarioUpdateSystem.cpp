#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Rooms/Director/Scenario.h"

namespace Gameplay::ECS::Systems {
namespace {

// Advances the room's scenario, and announces its end once.
struct ScenarioUpdateSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (!_contexts.game.Has<CurrentScenarioComponent>()) return;
        std::shared_ptr<IScenario>& scenario = _contexts.game.Get<CurrentScenarioComponent>().scenario;
        if (!scenario) return;
        scenario->Update(_contexts.game.Get<TimeComponent>().deltaTime);
        if (scenario->completed())
            CreateEvent<ScenarioCompletedEventComponent>(
                _contexts.events, std::exchange(scenario, nullptr)->scenarioRef());
    }
};
const MatchSystem<ScenarioUpdateSystem> scenarioUpdateSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
