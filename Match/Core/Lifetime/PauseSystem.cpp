#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Time stands still in a pause.
class PauseSystem final : public ReactiveSystem<SingletonContext> {
public:
    explicit PauseSystem(Contexts& contexts)
        : ReactiveSystem({contexts.singleton.GetGroup<AllOf<PausedComponent>>().AddedOrRemoved()}),
          _game(contexts.game) {}

    void Initialize() override { _game.Set<PauseProcessingComponent>(true); }

private:
    void React(const std::vector<SingletonEntity>& entities) override {
        const GameEntity time = _game.GetUniqueEntity<PauseProcessingComponent>();
        if (entities.back().Has<PausedComponent>())
            time.Replace<TimeScalingComponent>(0);
        else if (time.Has<TimeScalingComponent>())
            time.Remove<TimeScalingComponent>();
    }

    GameContext& _game;
};
const MatchSystem<PauseSystem> pauseSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
