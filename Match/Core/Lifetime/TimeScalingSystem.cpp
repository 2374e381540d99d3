#include "Core/Components/Room.h"
#include "Core/MatchSystem.h"
#include "Scene/Application.h"

namespace Gameplay::ECS::Systems {

namespace {

// Sets the engine's time scale to the smallest one that is requested, or to 1.
class TimeScalingSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Initialize() override {
        if (Application::IsThere()) _game.Replace<CurrentTimeScalingComponent>(Application::Get().GetTime().scale);
    }

    void Execute() override {
        if (!_game.Has<CurrentTimeScalingComponent>()) return;
        float wanted = _requests.IsEmpty() ? 1 : std::numeric_limits<float>::max();
        for (const GameEntity request : _requests)
            wanted = std::min(wanted, request.Get<TimeScalingComponent>().timeScale);
        if (std::exchange(_game.Get<CurrentTimeScalingComponent>().timeScale, wanted) != wanted)
            Application::Get().SetTimeScale(wanted);
    }

    void TearDown() override {
        if (Application::IsThere()) Application::Get().SetTimeScale(1);
    }

private:
    GameContext& _game = _contexts.game;
    const GameGroup _requests = _game.GetGroup<AllOf<TimeScalingComponent>>();
};
const MatchSystem<TimeScalingSystem> timeScalingSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
