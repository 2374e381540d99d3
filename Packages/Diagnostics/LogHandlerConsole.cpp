#include "Diagnostics/LogHandlerConsole.h"

#include <unistd.h>

namespace Kvd::Diagnostics {

void LogHandlerConsole::Handle(const LogRecord& record) {
    if (record.isOnConsole) return;
    const String line = record.formattedMessage + "\n";
    // A single write past all buffers: the line is out before a crash, and other threads can't split it.
    if (write(STDERR_FILENO, line.CString(), line.View().size()) < 0) return; // the reader is gone
}

} // namespace Kvd::Diagnostics
