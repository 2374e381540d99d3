#pragma once
#include "Rules/MetaServices.h"
#include "Server/NewTransport/EnvironmentState.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"
#include "Types/Disposable.h"

namespace Kvd::Features::Maintenance::Runtime {

// The game can't be played now: the backend is being worked on, or the game is too old.
struct MaintenanceException : Exception {
    explicit MaintenanceException(const StartupEnvironmentState::EnvironmentPlatformState& state)
        : Exception(state.message), forcedUpdate(state.forcedUpdate && !state.maintenance),
          forcedUpdateUrl(state.forcedUpdateUrl) {}

    bool forcedUpdate;
    String forcedUpdateUrl;
};

// Checks now and then, but not during a match, whether the backend still lets players in.
class MetaMaintenanceService final : public IExecuteMetaService,
                                     public IDisposable,
                                     public std::enable_shared_from_this<MetaMaintenanceService> {
public:
    using ReadEnvironment = std::function<Async<EnvironmentState>()>;
    // Throws when the state leaves no way to go on.
    using Monitor = std::function<void(const EnvironmentState&)>;

    MetaMaintenanceService(ReadEnvironment read, int32_t updatePeriodSeconds, std::function<bool()> isGameplayStarted,
        std::vector<Monitor> monitors, std::function<void(const std::exception_ptr&)> processException)
        : _read(std::move(read)), _updatePeriodSeconds(updatePeriodSeconds),
          _isGameplayStarted(std::move(isGameplayStarted)), _monitors(std::move(monitors)),
          _processException(std::move(processException)) {}

    // Called in each frame.
    void Execute() override;
    void Dispose() override { _end.Cancel(); }

    // The monitor for the whole game. A player with a pass may stay.
    static void CheckPlatform(const EnvironmentState& state, const String& platform, bool hasPass = false);

private:
    Async<> Check();

    ReadEnvironment _read;
    int32_t _updatePeriodSeconds;
    std::function<bool()> _isGameplayStarted;
    std::vector<Monitor> _monitors;
    std::function<void(const std::exception_ptr&)> _processException;
    std::optional<double> _lastCheck; // when it began
    bool _isChecking = false;
    CancellationSource _end;
};

} // namespace Kvd::Features::Maintenance::Runtime
