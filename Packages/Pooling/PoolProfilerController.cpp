#include "Pooling/PoolProfilerController.h"

#include "Scene/Application.h"
#include "Types/Utf8.h"

namespace Kvd::Pooling {

PoolProfilerController::PoolProfilerController(Profiler profiler)
    : _profiler(std::move(profiler)),
      _frames(Application::Get().Frames(Phase::LateUpdate).Subscribe([this] { CollectProfilerData(); })) {}

void PoolProfilerController::Unregister(const std::shared_ptr<const GameObjectPool>& pool) {
    std::erase_if(_instances, [&](auto& known) { return known.expired() || known.lock() == pool; });
}

void PoolProfilerController::CollectProfilerData() {
    _stats = {};
    for (const auto& known : _instances) {
        const auto pool = known.lock();
        if (!pool) continue;
        std::vector<PooledInstanceFrameMetaData> records;
        for (const PrefabUsageStatistics& own : pool->GetStatistics()) {
            auto& record = records.emplace_back(
                PooledInstanceFrameMetaData{own.poolId, own.active, own.loaded, own.spawned, own.preLoaded, {}});
            _stats.totalActive += own.active;
            _stats.totalSpawned += own.spawned;
            _stats.totalLoaded += own.loaded;
            _stats.totalPreLoaded += own.preLoaded;
            Utf8::ToUtf16(own.prefabName).copy(record.prefabName, std::size(record.prefabName));
        }
        _profiler(records);
    }
}

} // namespace Kvd::Pooling
