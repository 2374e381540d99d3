#include "Core/MatchState.h"

#include "Core/Components/Events.h"
#include "Core/Components/Player.h"
#include "Core/Components/Singleton.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Records/GameplayConfig.h"
#include "Records/Maps.h"
#include "Records/Scenarios.h"

namespace Gameplay {

void HoldPause(SingletonContext& singleton, const void* key) {
    singleton.pauseHolders.Add(key);
    singleton.uniqueEntity().Set<PausedComponent>(true);
}

void ReleasePause(SingletonContext& singleton, const void* key) {
    const SingletonEntity match = singleton.uniqueEntity(); // none once the room is unloaded
    if (singleton.pauseHolders.Remove(key) && singleton.pauseHolders.IsEmpty() && match)
        match.Set<PausedComponent>(false);
}

void RequestMatchEnd(SingletonContext& singleton, RoomEndReasonTypes reason) {
    singleton.uniqueEntity().Replace<MatchEndRequestedComponent>(reason);
}

bool IsScenarioCompleteOrReadyToComplete(SingletonContext& singleton) {
    const SingletonEntity match = singleton.uniqueEntity();
    return match.Has<ScenarioCompletedComponent>() || match.Has<ScenarioReadyToCompleteComponent>();
}

int32_t GetNextFight(SingletonContext& singleton) {
    return singleton.runData().roomIndex + IsScenarioCompleteOrReadyToComplete(singleton);
}

bool HasShieldsAhead(SingletonContext& singleton) {
    const auto& scenarios = singleton.options().scenarioRefs;
    int32_t room = GetNextFight(singleton);
    while (room < scenarios.Count() && !scenarios[room]->HasShields()) room++;
    return singleton.runData().elementalDamageTagRef && room < scenarios.Count();
}

bool IsHordeEventWon(SingletonContext& singleton) {
    const RunDataManager& run = singleton.runData();
    return run.gameplayType == GameplayType::HordeEvent && run.completedScenarios.Contains(run.scenarioRef);
}

Ref<MapRef> GetCurrentMapRef(SingletonContext& singleton) { return singleton.runData().map(); }

bool HaveGameplayOnCurrentMap(SingletonContext& singleton) {
    const MapOptions options = GetCurrentMapRef(singleton)->mapOptions;
    return options != MapOptions::Tutorial && options != MapOptions::Test;
}

bool AreHandsHidden(GameContext& game) { return !game.GetGroup<AllOf<HideFpvRequestedComponent>>().IsEmpty(); }

float GetPassDeltaTime(EventsContext& events) {
    const EventsEntity tick = events.GetGroup<AllOf<GlobalEventComponent, DeltaTimeComponent>>().Single();
    return tick ? tick.Get<DeltaTimeComponent>().deltaTime : 0;
}

} // namespace Gameplay
