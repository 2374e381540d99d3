#pragma once
#include "Types/DateTime.h"

namespace Kvd::Meta::Protocol {

// Receives the outcome of each command, for the analysts.
class IOperationLogger {
public:
    virtual ~IOperationLogger() = default;

    virtual void LogMessageSendSuccess(const String& command, TimeSpan elapsed) = 0;
    // The status is that of the backend's answer, or 0.
    virtual void LogMessageSendError(
        const String& command, TimeSpan elapsed, const String& error, int32_t httpResponseStatusCode) = 0;
};

} // namespace Kvd::Meta::Protocol
