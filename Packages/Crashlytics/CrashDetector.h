#pragma once

namespace Kvd::Vitals {

// How the last run ended, when it did not end well. This system keeps no account of it: no run counts as out of memory,
// and of every crash the reason stands in its report.
struct CrashDetector {
    static constexpr bool LastSessionRanOutOfMemory() { return false; }
    static constexpr bool LastSessionHadUnknownCrash() { return false; }
};

} // namespace Kvd::Vitals
