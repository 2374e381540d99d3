#include "Diagnostics/LogHandlerConsole.h"

#include <unistd.h>

namespace Kvd::Diagnostics {

void LogHandlerConsole::Handle(const LogRecord& record) {
    if (record.isOnConsole) return;
    const String line = record.formattedMessage + "\n";
    // At once and past all buffers, so that it is there when the program breaks down, and whole among others' lines.
    if (write(STDERR_FILENO, line.CString(), line.View().size()) < 0) return; // the reader is gone
}

} // namespace Kvd::Diagnostics
