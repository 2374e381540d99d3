#include "Server/NewTransport/MetaMaintenanceService.h"

#include "Diagnostics/Log.h"
#include "Scene/Application.h"

namespace Kvd::Features::Maintenance::Runtime {

void MetaMaintenanceService::Execute() {
    if (_isChecking) return;
    if (_isGameplayStarted()) {
        _lastCheck.reset(); // the first frame after the match checks at once
        return;
    }
    const double now = Application::Get().GetTime().unscaled;
    if (_lastCheck && now - *_lastCheck < _updatePeriodSeconds) return;
    _lastCheck = now;
    Check().Detach();
}

Async<> MetaMaintenanceService::Check() {
    _isChecking = true;
    try {
        const EnvironmentState state = co_await _read();
        if (!_end.IsCancellationRequested())
            for (const Monitor& monitor : _monitors) monitor(state);
    } catch (const OperationCanceledException&) {
    } catch (const MaintenanceException&) {
        _processException(std::current_exception());
    } catch (const Exception& error) {
        if (!_end.IsCancellationRequested()) {
            LOG(Error, "MaintenanceService exception {0}", error.Message());
            _processException(std::current_exception());
        }
    }
    _isChecking = false;
}

void MetaMaintenanceService::CheckPlatform(const EnvironmentState& state, const String& platform, bool hasPass) {
    const auto* platformState = state.GetPlatformState(platform);
    if (platformState && !hasPass && (platformState->maintenance || platformState->forcedUpdate))
        throw MaintenanceException(*platformState);
}

} // namespace Kvd::Features::Maintenance::Runtime
