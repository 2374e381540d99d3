#include "Core/Components/Singleton.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Counts the passes in a room.
struct UpdateFrameCounterSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const SingletonEntity entity : _counters) entity.Get<FrameCounterComponent>().currentFrameNumber++;
        for (const SingletonEntity entity : _zeroFrames) entity.Set<ZeroFrameComponent>(false);
    }

private:
    const SingletonGroup _counters = _contexts.singleton.GetGroup<AllOf<FrameCounterComponent>>();
    const SingletonGroup _zeroFrames = _contexts.singleton.GetGroup<AllOf<ZeroFrameComponent>>();
};
const MatchSystem<UpdateFrameCounterSystem> updateFrameCounterSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
