#pragma once
#include "DI/Container.h"

namespace Kvd::Crashlytics {

// Crash reporting and its events, for the root scope.
void RegisterCrashlytics(Jub::DI::IScopeConfiguration& scope);

} // namespace Kvd::Crashlytics
