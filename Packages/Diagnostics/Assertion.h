#pragma once
#include "Diagnostics/Log.h"

// What must be true, checked in builds for development only: ASSERT(slot < count, "There is no slot {0}", slot)
#ifdef ASSERTION_ENABLED
#define ASSERT(CONDITION, ...)                                                                                         \
    ((CONDITION) ? void() : ::Kvd::Diagnostics::Assertion::AssertFailure(::Kvd::Diagnostics::LogText(__VA_ARGS__)))
#else
#define ASSERT(CONDITION, ...) static_cast<void>(sizeof(!(CONDITION)))
#endif

namespace Kvd::Diagnostics {

// What happens when it is not: the failure is logged, the developer may be asked, and the program ends.
class Assertion {
public:
    // Shows a message and waits for the button that is pressed; returns its index.
    using ShowAlertSyncDelegate = std::function<int32_t(
        const String& title, const String& message, std::initializer_list<std::string_view> buttons)>;
    using BreakDelegate = std::function<void(const std::source_location& caller)>;

    // Sets the function that asks the developer about a failed assertion. Without it, every failure breaks into the
    // debugger.
    static void InitShowAlertSyncDelegate(ShowAlertSyncDelegate showAlert);
    // Replaces what happens otherwise: the program ends with exit code 1.
    static void InitBreakDelegate(BreakDelegate breakOff);

    static void AssertFailure(
        const String& message, const std::source_location& caller = std::source_location::current());
};

} // namespace Kvd::Diagnostics
