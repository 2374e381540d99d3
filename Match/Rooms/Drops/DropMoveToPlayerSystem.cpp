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
            const Vector3 way = drop.playerTransform->transform.position() - position;
            if (-way.y <= drop.minHeightDifferenceWithPlayer || Dot(way, way) < drop.stopDistanceFromPlayerSqr)
                continue;
            const float step = drop.toPlayerVelocity * GetPassDeltaTime(_contexts.events);
            drop.rigidBody->MovePosition(position + Normalize(Vector3{way.x, 0, way.z}) * step);
        }
    }

private:
    const GameGroup _drops = _contexts.game.GetGroup<AllOf<DropMoveToPlayerComponent>>();
};
const MatchSystem<DropMoveToPlayerSystem> dropMoveToPlayerSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
