#include "Types/Exception.h"

#include <cxxabi.h>
#include <execinfo.h>

namespace Engine {

namespace {

String JoinTexts(const std::vector<std::exception_ptr>& errors) {
    std::string message = "Several errors occurred together.";
    for (const auto& error : errors) message.append("\n").append(ErrorText(error));
    return message;
}

} // namespace

struct Exception::Calls {
    std::array<void*, 32> addresses{};
    int count = 0;
};

Exception::Exception(String message, std::exception_ptr inner)
    : _message(std::move(message)), _inner(std::move(inner)) {
    auto calls = std::make_shared<Calls>();
    calls->count = backtrace(calls->addresses.data(), static_cast<int>(calls->addresses.size()));
    _calls = std::move(calls);
}

String Exception::Trace() const {
    const std::unique_ptr<char*, void (*)(void*)> lines(
        backtrace_symbols(_calls->addresses.data(), _calls->count), free);
    std::string trace;
    for (int i = 1; lines && i < _calls->count; i++) {
        // A line reads "program(_ZN6Engine3RunEv+0x12) [0x...]".
        std::string_view line = lines.get()[i];
        const size_t open = line.find('('), plus = line.find('+', open);
        if (open == std::string_view::npos || plus == std::string_view::npos || plus == open + 1) continue;
        trace.append(Demangle(std::string(line.substr(open + 1, plus - open - 1)).c_str())).append("\n");
    }
    return trace;
}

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

String Demangle(const char* name) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(name, nullptr, nullptr, &status), free);
    return text ? text.get() : name;
}

} // namespace Engine
