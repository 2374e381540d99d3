#pragma once
#include "Diagnostics/ILogHandler.h"
#include "Diagnostics/LoggingSettings.h"

namespace Kvd::Diagnostics {

// Makes a line of a message.
class ILogFormatter {
public:
    virtual ~ILogFormatter() = default;
    virtual String Format(const FormatSettings& settings, const LogRecord& record) const = 0;
};

// The standard line: [14:03:07] WARNING : Wave done (Systems at Waves.cpp:42)
class LogFormatter : public ILogFormatter {
public:
    String Format(const FormatSettings& settings, const LogRecord& record) const override;
};

} // namespace Kvd::Diagnostics
