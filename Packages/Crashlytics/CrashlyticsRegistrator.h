#pragma once
#include "DI/Container.h"

namespace Kvd::Crashlytics {

// Crash reporting with its events, and the watchers of a game that stands still; for the root scope.
void RegisterCrashlytics(Jub::DI::IScopeConfiguration& scope);

// Returns where the reports of errors and crashes lie.
String ReportsFolder();

} // namespace Kvd::Crashlytics
