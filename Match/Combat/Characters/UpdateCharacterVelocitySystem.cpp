#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Types/Smooth.h"

namespace Gameplay::ECS::Systems {

namespace {

// Estimates in each physics step how fast the bots move, so that grenades can be thrown ahead of them.
struct UpdateCharacterVelocitySystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        constexpr float smoothingSeconds = 0.2f;
        const float seconds = GetPassDeltaTime(_contexts.events);
        if (seconds <= 0) return;
        for (const GameEntity character : _characters) {
            if (!character.Get<TransformComponent>().transform) continue;
            const Vector3 position = GetPosition(character);
            if (!character.Has<ApproximatedCharacterVelocityComponent>())
                character.Add<ApproximatedCharacterVelocityComponent>(position);
            auto& estimate = character.Get<ApproximatedCharacterVelocityComponent>();
            estimate.realVelocity = (position - std::exchange(estimate.prevPosition, position)) / seconds;
            estimate.smoothedVelocity = SmoothDamp(estimate.smoothedVelocity, estimate.realVelocity,
                estimate.currentSmoothVelocity, smoothingSeconds, seconds);
        }
    }

private:
    const GameGroup _characters =
        _contexts.game.GetGroup<AllOf<CharacterComponent, TransformComponent>, NoneOf<ActiveCharacterComponent>>();
};
const MatchSystem<UpdateCharacterVelocitySystem> updateCharacterVelocitySystem;

} // namespace

} // namespace Gameplay::ECS::Systems
