#include "Diagnostics/LoggingSettings.h"

#include "Types/Describe.h"

namespace Kvd::Diagnostics {

DESCRIBE(LogLevel, VALUES(NotSet, Debug, Info, Warn, Error, Critical, Nothing))
DESCRIBE(LoggerNamePosition, VALUES(Trailing, Leading))
DESCRIBE(LoggerCaptureStackTrace, VALUES(NotSet, DontCapture, Capture))
DESCRIBE(FormatSettings, FIELDS(addCallerFilePath, addCallerFile, addCallerLineNumber, addCallerMemberName, addContext,
                             addDateToTimeStamp, addLevel, addLoggerName, addLoggerNamePrefix, addStackTrace,
                             addStackTracePaths, addTimeStamp, loggerNamePosition))

LoggingSettings LoggingSettings::Clone() const {
    LoggingSettings copy{formatSettings.Clone()};
    for (const auto& [name, own] : loggerSettings)
        copy.loggerSettings.Add(name, {own.captureStackTrace, own.logLevels.Clone()});
    return copy;
}

} // namespace Kvd::Diagnostics
