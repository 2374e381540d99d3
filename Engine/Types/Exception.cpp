#include "Types/Exception.h"

#include "Types/StackTrace.h"

#include <cxxabi.h>

namespace Engine {

namespace {

String JoinTexts(const std::vector<std::exception_ptr>& errors) {
    std::string message = "Several errors occurred together.";
    for (const auto& error : errors) message.append("\n").append(ErrorText(error));
    return message;
}

} // namespace

Exception::Exception(String message, std::exception_ptr inner)
    : _message(std::move(message)), _inner(std::move(inner)),
      _trace(std::make_shared<StackTrace>(__builtin_return_address(0))) {}

Exception::~Exception() = default;

void ThrowNullReference() { throw NullReferenceException(); }

AggregateException::AggregateException(std::vector<std::exception_ptr> all)
    : Exception(JoinTexts(all)), errors(std::move(all)) {}

String ErrorText(const std::exception_ptr& error) {
    if (!error) return {};
    try {
        std::rethrow_exception(error);
    } catch (const Exception& exception) {
        const String text = Demangle(typeid(exception).name()) + ": " + exception.Message();
        return exception.Inner() ? text + "\n---> " + ErrorText(exception.Inner()) : text;
    } catch (const std::exception& exception) {
        return Demangle(typeid(exception).name()) + ": " + exception.what();
    } catch (...) {
        return "An error of an unknown class";
    }
}

String ErrorTextWithTrace(const std::exception_ptr& error) {
    try {
        if (error) std::rethrow_exception(error);
    } catch (const Exception& exception) {
        return ErrorText(error) + "\n" + exception.Trace().ToText();
    } catch (...) {
    }
    return ErrorText(error);
}

String Demangle(const char* name) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(name, nullptr, nullptr, &status), free);
    return text ? text.get() : name;
}

} // namespace Engine
