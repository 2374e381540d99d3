#include "Core/Components/Singleton.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Counts the passes in a room.
struct UpdateFrameCounterSystem final : System {
    explicit UpdateFrameCounterSystem(Contexts& contexts)
        : _counters(contexts.singleton.GetGroup<AllOf<FrameCounterComponent>>()),
          _zeroFrames(contexts.singleton.GetGroup<AllOf<ZeroFrameComponent>>()) {}

    void Execute() override {
        for (const SingletonEntity entity : _counters) entity.Get<FrameCounterComponent>().currentFrameNumber++;
        for (const SingletonEntity entity : _zeroFrames) entity.Set<ZeroFrameComponent>(false);
    }

private:
    const SingletonGroup _counters, _zeroFrames;
};
const MatchSystem<UpdateFrameCounterSystem> updateFrameCounterSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
