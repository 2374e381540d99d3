#pragma once
#include "Diagnostics/LogFormatter.h"

namespace Kvd::Diagnostics {

// Puts the number of the frame before each message of the main thread, and the memory in use behind it:
// [120] Wave done [300 Mb]
class TimeFrameLogFormatterDecorator : public ILogFormatter {
public:
    explicit TimeFrameLogFormatterDecorator(std::shared_ptr<ILogFormatter> formatter)
        : _formatter(std::move(formatter)) {}

    String Format(const FormatSettings& settings, const LogRecord& record) const override;

private:
    std::shared_ptr<ILogFormatter> _formatter;
};

} // namespace Kvd::Diagnostics
