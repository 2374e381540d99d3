#pragma once
#include "Streams/Observable.h"

namespace Kvd::Ibo {

// The one sink of fatal failures. Every unhandled error reaches it by itself.
class IRootExceptionProcessor {
public:
    virtual ~IRootExceptionProcessor() = default;

    // Shows the error dialog or, without `showWindow`, restarts the meta game at once. Failures are dropped while
    // another one is being handled.
    virtual void ProcessException(const std::exception_ptr& error, bool showWindow = true) = 0;
    // Emits each failure before its dialog opens.
    virtual const Observable<std::exception_ptr>& onException() const = 0;

    // Switches the processing of content updates. While it is off, as during a match, requests for an update are
    // dropped: the next command repeats them.
    virtual void SetProcessContentUpdates(bool isOn) = 0;
    // Unhandled errors whose class name contains this text are only logged.
    virtual void SetIgnoreExceptionsPattern(const String& text) = 0;
};
using IRootExceptionHandler = IRootExceptionProcessor;

// The game was in the background for too long.
struct SuspendTimeoutException : Exception {};

} // namespace Kvd::Ibo

using Kvd::Ibo::IRootExceptionProcessor;
