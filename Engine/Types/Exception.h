#pragma once
#include "Types/String.h"

namespace Engine {

class StackTrace;

// The base of all exceptions: a message, a cause and a stack trace.
class Exception : public std::exception {
public:
    Exception() : Exception("") {}
    explicit Exception(String message, std::exception_ptr inner = nullptr);
    Exception(const Exception&) = default;
    ~Exception() override;

    const char* what() const noexcept override { return _message.CString(); }
    const String& Message() const { return _message; }
    const std::exception_ptr& Inner() const { return _inner; }

    // Returns the stack trace of the throw.
    const StackTrace& Trace() const { return *_trace; }

private:
    String _message;
    std::exception_ptr _inner;
    std::shared_ptr<const StackTrace> _trace;
};

struct ArgumentException : Exception {
    ArgumentException(String message, String parameter)
        : Exception(std::move(message)), parameter(std::move(parameter)) {}

    String parameter;
};
struct ArgumentNullException : ArgumentException {
    explicit ArgumentNullException(const String& parameter)
        : ArgumentNullException("The argument " + parameter + " is missing.", parameter) {}
    ArgumentNullException(String message, String parameter)
        : ArgumentException(std::move(message), std::move(parameter)) {}
};
struct ArgumentOutOfRangeException : ArgumentException {
    explicit ArgumentOutOfRangeException(const String& parameter)
        : ArgumentException("The value of " + parameter + " is out of range.", parameter) {}
};

// The text is not what was expected.
struct FormatException : Exception {
    using Exception::Exception;
};
// What was read is cut, damaged or too large.
struct InvalidDataException : Exception {
    using Exception::Exception;
};
// A number does not fit.
struct OverflowException : Exception {
    using Exception::Exception;
};
struct DivideByZeroException : Exception {
    DivideByZeroException() : Exception("A number was divided by zero.") {}
};
struct InvalidCastException : Exception {
    using Exception::Exception;
};
struct InvalidOperationException : Exception {
    using Exception::Exception;
};
struct NotSupportedException : Exception {
    using Exception::Exception;
};
struct KeyNotFoundException : Exception {
    using Exception::Exception;
};
struct NullReferenceException : Exception {
    NullReferenceException() : Exception("Something was asked of an object that is not there.") {}
};
// Throws a NullReferenceException, which is a lot of code for each -> to hold.
[[noreturn]] void ThrowNullReference();

struct ObjectDisposedException : InvalidOperationException {
    using InvalidOperationException::InvalidOperationException;
};
// Thrown when work was cancelled, which is no failure.
struct OperationCanceledException : Exception {
    OperationCanceledException() : Exception("The operation was cancelled.") {}
};
struct TimeoutException : Exception {
    using Exception::Exception;
};
// Files, folders and devices.
struct IOException : Exception {
    using Exception::Exception;
};

// Several errors raised together.
struct AggregateException : Exception {
    explicit AggregateException(std::vector<std::exception_ptr> errors);

    std::vector<std::exception_ptr> errors;
};

// Returns the class and message of any exception, with its causes.
String ErrorText(const std::exception_ptr& error);
// Like ErrorText, with the stack trace if one is known.
String ErrorTextWithTrace(const std::exception_ptr& error);

// The name of a class as it is written in the source.
String Demangle(const char* name);

} // namespace Engine
