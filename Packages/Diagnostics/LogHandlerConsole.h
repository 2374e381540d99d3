#pragma once
#include "Diagnostics/ILogHandler.h"

namespace Kvd::Diagnostics {

// Writes lines to standard error.
class LogHandlerConsole : public ILogHandler {
public:
    void Handle(const LogRecord& record) override;
};

} // namespace Kvd::Diagnostics
