#pragma once
#include "Diagnostics/LogLevel.h"
#include "Types/DateTime.h"
#include "Types/StackTrace.h"

namespace Kvd::Diagnostics {

// A message on its way to the handlers. What is not known is absent, or -1.
struct LogRecord {
    String loggerName;
    LogLevel level = LogLevel::NotSet;
    String message;
    String context; // the text of the object that the message is about
    String callerMemberName, callerFilePath;
    int32_t callerLineNumber = -1;
    bool isOnConsole = false; // it was printed to standard error already
    DateTime time;            // UTC
    std::optional<StackTrace> stackTrace;
    String formattedMessage; // the line for the group that receives it
};

// Writes or keeps what its group receives. One message comes after the other, from any thread.
class ILogHandler {
public:
    virtual ~ILogHandler() = default;
    virtual void Handle(const LogRecord& record) = 0;
};

} // namespace Kvd::Diagnostics
