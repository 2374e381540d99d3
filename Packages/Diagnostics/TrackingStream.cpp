#include "Diagnostics/TrackingStream.h"

#include "Diagnostics/Logging.h"

namespace Kvd::Diagnostics {

TrackingStream::TrackingStream(FILE*& stream, String loggerName, LogLevel logLevel)
    : _place(stream), _stream(stream), _loggerName(std::move(loggerName)), _logLevel(logLevel) {
    FILE* tracked = fopencookie(this, "w", {.write = Write});
    if (!tracked) return;
    setvbuf(tracked, nullptr, _IONBF, 0); // each call that prints is a message
    _place = tracked;
}

TrackingStream::~TrackingStream() {
    if (_place != _stream) fclose(std::exchange(_place, _stream));
}

ssize_t TrackingStream::Write(void* self, const char* bytes, size_t size) {
    const TrackingStream& stream = *static_cast<TrackingStream*>(self);
    fwrite(bytes, 1, size, stream._stream);
    fflush(stream._stream);
    Logging::Log({.loggerName = stream._loggerName,
        .level = stream._logLevel,
        .message = std::string_view(bytes, size),
        .isOnConsole = true});
    return size;
}

} // namespace Kvd::Diagnostics
