#pragma once
#include "Diagnostics/LogLevel.h"
#include "Types/Map.h"

namespace Kvd::Diagnostics {

enum class LoggerNamePosition : int32_t { Trailing, Leading };
DESCRIBED(LoggerNamePosition)

// What the lines of a handler group show beside the message.
struct FormatSettings {
    bool addTimeStamp = false, addDateToTimeStamp = false; // local time
    bool addLevel = false;
    bool addLoggerName = false, addLoggerNamePrefix = false; // the last part of the name, or all of it
    LoggerNamePosition loggerNamePosition = LoggerNamePosition::Trailing;
    bool addContext = false;
    bool addCallerMemberName = false;
    bool addCallerFile = false, addCallerFilePath = false, addCallerLineNumber = false;
    bool addStackTrace = false, addStackTracePaths = false;

    friend bool operator==(const FormatSettings&, const FormatSettings&) = default;
};
DESCRIBED(FormatSettings)

enum class LoggerCaptureStackTrace : int32_t { NotSet, DontCapture, Capture };
DESCRIBED(LoggerCaptureStackTrace)

// What is not set here is taken from the logger above.
struct LoggerSettings {
    LoggerCaptureStackTrace captureStackTrace = LoggerCaptureStackTrace::NotSet;
    Map<String, LogLevel> logLevels; // by handler group: the lowest that it receives
};

// Loggers stand in a tree by the dots in their names: "Gameplay.ECS" is below "Gameplay", and all are below the root,
// whose name is empty. A group that no logger above a message has a level for receives everything.
struct LoggingSettings {
    Map<String, FormatSettings> formatSettings; // by handler group; without any it receives the bare message
    Map<String, LoggerSettings> loggerSettings; // by logger name

    LoggingSettings Clone() const;
};

} // namespace Kvd::Diagnostics
