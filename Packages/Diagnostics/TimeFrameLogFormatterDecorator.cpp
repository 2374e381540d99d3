#include "Diagnostics/TimeFrameLogFormatterDecorator.h"

#include "Diagnostics/FPSMem.h"
#include "Scene/Application.h"
#include "Text/Format.h"

namespace Kvd::Diagnostics {

String TimeFrameLogFormatterDecorator::Format(const FormatSettings& settings, const LogRecord& record) const {
    if (!MainThread::IsCurrent() || !Application::IsThere()) return _formatter->Format(settings, record);
    LogRecord marked = record;
    marked.message = ::Format("[{0}] {1} [{2} Mb]", Application::Get().GetTime().frame, record.message.Trim(),
        FPSMemorySpy::FPSMem::memorySize().inMb());
    return _formatter->Format(settings, marked);
}

} // namespace Kvd::Diagnostics
