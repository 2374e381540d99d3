#include "Core/Components/Drops.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Physics/Rigidbody.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {
namespace {

// A drop that rests above the hero slides towards him until it falls off its ledge.
struct DropMoveToPlayerSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity entity : _drops) {
            const auto& drop = entity.Get<DropMoveToPlayerComponent>();
            if (drop.rigidBody->isKinematic || !drop.playerTransform) continue;
            const Vector3 position = drop.transform->transform.position();
            const Vector3 toPlayer = drop.playerTransform->transform.position() - position;
            if (-toPlayer.y <= drop.minHeightDifferenceWithPlayer ||
                Dot(toPlayer, toPlayer) < drop.stopDistanceFromPlayerSqr)
                continue;
            const float step = drop.toPlayerVelocity * GetPassDeltaTime(_contexts.events);
            drop.rigidBody->MovePosition(position + Normalize(Vector3{toPlayer.x, 0, toPlayer.z}) * step);
        }
    }

private:
    const GameGroup _drops = _contexts.game.GetGroup<AllOf<DropMoveToPlayerComponent>>();
};
const MatchSystem<DropMoveToPlayerSystem> dropMoveToPlayerSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
