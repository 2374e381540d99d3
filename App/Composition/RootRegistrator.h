#pragma once
#include "Clocks/TimeManager.h"
#include "Crashlytics/ANRController.h"
#include "DI/Container.h"
#include "Tasks/Async.h"

namespace Kvd::Ibo {

// Starts the watchdog of a game that stands still. Only the first call counts.
struct StartHangWatchdog : std::function<void(const Features::AnrController::AnrControllerSettings& settings)> {
    using function::function;
};

// Applies the quality configuration that the A/B settings name. Registering it is optional.
struct UpdateQualitySettings : std::function<Async<>(Map<String, String> abTesting)> {
    using function::function;
};

} // namespace Kvd::Ibo

namespace Kvd::Ibo::RootRegistrator {

// The services that live as long as the program. The scope is also given a DeviceClock, RuntimeGameProperties and
// DoSoftRestart.
void RegisterRoot(Jub::DI::IScopeConfiguration& scope);

} // namespace Kvd::Ibo::RootRegistrator
