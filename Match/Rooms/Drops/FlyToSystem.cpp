#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/MatchSystem.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {
namespace {

// Moves drops to the characters that take them, slowly at first.
struct FlyToSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity entity : _flying) {
            auto& flight = entity.Get<FlyToComponent>();
            flight.lifeTime += _game.Get<TimeComponent>().deltaTime;
            if (!flight.to) continue;
            const float progress = flight.lifeTime < flight.duration ? flight.lifeTime / flight.duration : 1;
            const float t = 1 - std::cos(progress * std::numbers::pi_v<float> / 2);
            flight.flyingObject->transform.position(flight.from + (flight.to->transform.position() - flight.from) * t);
        }
    }

private:
    GameContext& _game = _contexts.game;
    const GameGroup _flying = _game.GetGroup<AllOf<FlyToComponent>>();
};
const MatchSystem<FlyToSystem> flyToSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
