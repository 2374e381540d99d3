#include "Errors/ExceptionFormatter.h"

#include "Types/List.h"
#include "Types/StackTrace.h"

namespace Kvd::Ibo {

std::exception_ptr InnerOf(const std::exception_ptr& error) {
    return ErrorAs<Exception>(error).value_or(Exception()).Inner();
}

std::exception_ptr GetBaseException(const std::exception_ptr& error) {
    const std::exception_ptr inner = InnerOf(error);
    return inner ? GetBaseException(inner) : error;
}

String FullTypeNameOf(const std::exception_ptr& error) { return Demangle(error.__cxa_exception_type()->name()); }

static String MessageOf(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& standard) {
        return standard.what();
    } catch (...) {
        return "";
    }
}

static String Describe(const std::exception_ptr& error) {
    const auto own = ErrorAs<Exception>(error);
    String text = FullTypeNameOf(error).Split("::").Last() + "\n" + MessageOf(error) + "\n" +
                  (own ? own->Trace().ToText() : String("")) + "\n";
    if (const std::exception_ptr inner = InnerOf(error)) return text + "Next Inner Exception:\n" + Describe(inner);
    if (const auto aggregate = ErrorAs<AggregateException>(error))
        for (const std::exception_ptr& member : aggregate->errors)
            text = text + "Next Binding Exception:\n" + Describe(member);
    return text;
}

String ExceptionFormatter::Format(const std::exception_ptr& error) {
    return error ? MessageOf(error) + "\n" + Describe(error) : "No exception provided\n";
}

} // namespace Kvd::Ibo
