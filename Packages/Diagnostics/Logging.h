#pragma once
#include "Diagnostics/ILogHandler.h"

namespace Kvd::Diagnostics {

class ILogFormatter;
struct LoggingSettings;

// Calls below this level are not even in the program.
#ifdef LOGGING_LEVEL_WARN
constexpr LogLevel compiledLevel = LogLevel::Warn;
#else
constexpr LogLevel compiledLevel = LogLevel::Debug;
#endif

// Leads every message of the program to the handler groups that the settings name. To log, see Diagnostics/Log.h.
class Logging {
public:
    // Could a message of this level reach any handler?
    static bool IsOn(LogLevel level) {
        return level >= compiledLevel && level >= _lowestLevel.load(std::memory_order_relaxed);
    }

    // Hands a message out. No error leaves this: one of a handler costs its group this line.
    static void Log(LogRecord record) noexcept;
    // Logs a message that is only made when a handler receives it. An error while it is made becomes its text.
    static void Log(const String& loggerName, LogLevel level, const std::source_location& caller,
        const std::function<void(LogRecord&)>& fill) noexcept;

    static LoggingSettings GetSettings();
    static void SetSettings(LoggingSettings settings);

    // Makes the lines of all groups that have format settings. Without one they receive the bare message.
    static void SetLogFormatter(std::shared_ptr<ILogFormatter> formatter);

    // Puts a handler in the place of the group's old one; without a handler the group receives nothing. Groups receive
    // a message in the order in which they were first set.
    static void SetLogHandler(const String& group, std::shared_ptr<ILogHandler> handler);

private:
    struct Core;

    static inline std::atomic<LogLevel> _lowestLevel{LogLevel::NotSet};
};

// "Kvd.Heroes.HeroesRules"
String ClassName(const std::type_info& type);

} // namespace Kvd::Diagnostics
