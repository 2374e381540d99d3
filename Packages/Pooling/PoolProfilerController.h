#pragma once
#include "Pooling/GameObjectPool.h"
#include "Streams/CompositeDisposable.h"

namespace Kvd::Pooling {

// How a pool stands with one template in a frame, as a profiler stores it.
struct PooledInstanceFrameMetaData {
    int32_t poolId, active, loaded, spawned, preLoaded;
    char16_t prefabName[128]; // cut, or filled up with zeros
};
static_assert(sizeof(PooledInstanceFrameMetaData) == 276);

// What a profiler calls these records, and their sums over all pools. Not used by the game.
struct PoolingProfilerStats {
    static constexpr const char *ModuleId = "df202ecd-9563-4c9f-9256-f5e320f4a112", *PoolingCategory = "Pooling";

    int32_t totalActive = 0, totalSpawned = 0, totalLoaded = 0, totalPreLoaded = 0;
};

// Reports the state of all registered pools to a profiler in each frame, one pool after the other, while the controller
// exists.
class PoolProfilerController {
public:
    using Profiler = std::function<void(std::span<const PooledInstanceFrameMetaData>)>;

    explicit PoolProfilerController(Profiler profiler);

    void Register(const std::shared_ptr<const GameObjectPool>& pool) { _instances.push_back(pool); }
    void Unregister(const std::shared_ptr<const GameObjectPool>& pool);

    // Sums over all pools in the last frame.
    const PoolingProfilerStats& Stats() const { return _stats; }

private:
    void CollectProfilerData();

    Profiler _profiler;
    PoolingProfilerStats _stats;
    std::vector<std::weak_ptr<const GameObjectPool>> _instances;
    Disposable _frames;
};

} // namespace Kvd::Pooling
