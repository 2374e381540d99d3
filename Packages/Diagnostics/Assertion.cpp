#include "Diagnostics/Assertion.h"

#include "Diagnostics/LogFormatter.h"
#include "Types/Set.h"

#include <cstdlib>

namespace Kvd::Diagnostics {

namespace {

constexpr const char* LoggerName = "Assertion";

Assertion::ShowAlertSyncDelegate showAlertNow;
Assertion::BreakDelegate breakNow = [](const std::source_location&) { _Exit(1); };

} // namespace

void Assertion::InitShowAlertSyncDelegate(ShowAlertSyncDelegate showAlert) { showAlertNow = std::move(showAlert); }
void Assertion::InitBreakDelegate(BreakDelegate breakOff) { breakNow = std::move(breakOff); }

void Assertion::AssertFailure(const String& message, const std::source_location& caller) {
    Logging::Log(LoggerName, LogLevel::Critical, caller, [&](LogRecord& record) { record.message = message; });
    if (showAlertNow) {
        static Set<String> ignored;
        const String location = Format("{0}:{1}", caller.file_name(), caller.line());
        if (ignored.Contains(location)) return;
        const String trace = StackTrace(__builtin_return_address(0)).ToText(false);
        switch (showAlertNow(LoggerName, message + "\n" + trace, {"Break", "Ignore", "IgnoreAlways"})) {
        case 0: break;
        case 2: ignored.Add(location); [[fallthrough]];
        default: return;
        }
    }
    breakNow(caller);
}

} // namespace Kvd::Diagnostics
