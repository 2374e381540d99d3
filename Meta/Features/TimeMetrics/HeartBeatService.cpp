#include "TimeMetrics/HeartBeatService.h"

#include "Diagnostics/Log.h"
#include "Records/GameConfig.h"

namespace Kvd::Features::TimeMetrics {

void HeartBeatService::Register(Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<HeartBeatService>();
    scope.Register<Meta::IMetaService>(
        "HeartBeatService", [](Jub::DI::IScope& services) { return services.Resolve<HeartBeatService>(); });
}

void HeartBeatService::Start() {
    if (_isDisposed) return LOG(Error, "HeartBeatService already disposed!");
    _isStarted = true;
}

void HeartBeatService::Execute() {
    if (!_isStarted || !_tracker->lastReceiveTime || !_tracker->lastTransceiveTime) return;
    const double now = _tracker->now();
    // A heartbeat that fails at once counts, too: the next one comes a period later, not in the next frame.
    const double quiet =
        now - std::max({*_tracker->lastReceiveTime, *_tracker->lastTransceiveTime, _lastHeartBeatTime.value_or(0)});
    const bool isForced = !_lastHeartBeatTime || now - *_lastHeartBeatTime >= _config->metaForcedHeartBeatPeriodSecs;
    if (quiet < _config->metaHeartBeatPeriodSecs && !isForced) return;
    _lastHeartBeatTime = now;
    _model->HeartBeat();
}

void HeartBeatService::TearDown() {
    _isDisposed = true;
    Stop();
}

} // namespace Kvd::Features::TimeMetrics
