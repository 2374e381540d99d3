#pragma once
#include "Diagnostics/LogLevel.h"

namespace Kvd::Diagnostics {

// Logs whatever any code prints to a stream of the C library, for as long as it exists: TrackingStream errors(stderr,
// "Console.Error", LogLevel::Error);
class TrackingStream {
public:
    TrackingStream(FILE*& stream, String loggerName, LogLevel logLevel);
    ~TrackingStream();
    TrackingStream(const TrackingStream&) = delete;
    TrackingStream& operator=(const TrackingStream&) = delete;

private:
    static ssize_t Write(void* self, const char* bytes, size_t size);

    FILE*& _place;
    FILE* _stream; // that was there
    String _loggerName;
    LogLevel _logLevel;
};

} // namespace Kvd::Diagnostics
