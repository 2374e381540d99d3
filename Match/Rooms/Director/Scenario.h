#pragma once
#include "Rooms/Director/Wave.h"

#include <deque>

namespace Gameplay {

// The fight of one room, as the match sees it.
struct IScenario {
    virtual ~IScenario() = default;

    virtual void Update(float dt) = 0;
    virtual Ref<BaseScenarioRef> scenarioRef() const = 0;
    virtual bool completed() const = 0;
    virtual float distancePercentage() const = 0;
    virtual const std::deque<Wave>& waves() const = 0;
};

// Runs the waves of a scenario record. It is completed when every wave has released its regular bots, and no bot and no
// spawner is left. Its clocks stand still while the hero is absent, dead or being revived.
class Scenario final : public IScenario {
public:
    // `start` and `finish` are the room's entrance and exit. Throws when a spawn record is used twice, or when a wave
    // waits for the death of a spawn that the scenario lacks.
    Scenario(
        Ref<BaseScenarioRef> scenario, Contexts& contexts, Vector3 start, Vector3 finish, const PlaceBots& placeBots);

    void Update(float dt) override;
    Ref<BaseScenarioRef> scenarioRef() const override { return _runtimeInfo.scenarioRef(); }
    bool completed() const override { return _completed; }
    float distancePercentage() const override { return _runtimeInfo.distancePercentage(); }
    const std::deque<Wave>& waves() const override { return _waves; }

private:
    void LinkWaves();

    ScenarioRuntimeInfo _runtimeInfo;
    const GameGroup _spawnersGroup, _activeCharacterGroup;
    std::deque<Wave> _waves;
    bool _completed = false;
};

// Makes the scenario the current one of the loaded level. Its bots appear at the level's spawn points.
void StartScenario(Contexts& contexts, Ref<BaseScenarioRef> scenario);

} // namespace Gameplay
