#include "Core/Components/Room.h"
#include "Core/Events/RoomEvents.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Core/PlayTime.h"

namespace Gameplay::ECS::Systems {

namespace {

// Counts the room's time limit down, and ends the room once when it has run out. A won room has no limit any more.
struct UpdateMissionTimerSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (!_contexts.game.Has<MissionTimerComponent>() || IsScenarioCompleteOrReadyToComplete(_contexts.singleton))
            return;
        float& timeLeft = _contexts.game.Get<MissionTimerComponent>().time;
        if (timeLeft <= 0) return;
        timeLeft = std::max(timeLeft - GetPlayTime(_contexts), 0.f);
        if (timeLeft == 0) CreateRequestMatchEndEventEntity(_contexts.events, RoomEndReasonTypes::TimeIsUp);
    }
};
const MatchSystem<UpdateMissionTimerSystem> updateMissionTimerSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
