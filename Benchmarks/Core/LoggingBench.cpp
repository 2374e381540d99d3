/*
 * Measures what a log call costs when it is a Warn and the console is set to Error.
 */
#include "Benchmarks/Support/Compare.h"
#include "Diagnostics/Log.h"
#include "Diagnostics/LoggingSettings.h"

using namespace Kvd::Diagnostics;

BENCH(core, LogLevels) {
    constexpr int count = 1000;
    LoggingSettings before = Logging::GetSettings(), settings;
    settings.loggerSettings.Add("", {.logLevels = {{"Console", LogLevel::Error}}});
    Logging::SetSettings(std::move(settings));

    // Atomic, so that it is loaded in each pass; i stays below it, and Keep never runs.
    std::atomic<int> threshold = count;
    Bench::Compare("LOG: a level that nobody listens to, beside a comparison", 1.5, count, [&] {
        for (int i = 0; i < count; i++) LOG_AS(AppLogger, Warn, "Wave {0} is late", i);
    }, [&] {
        for (int i = 0; i < count; i++)
            if (i >= threshold.load(std::memory_order_relaxed)) Bench::Keep(i);
    });
    Logging::SetSettings(std::move(before));
}
