#pragma once
#include "Types/Exception.h"

namespace Kvd::Ibo {

// Returns a copy of the error if it is a T.
template<class T> std::optional<T> ErrorAs(const std::exception_ptr& error) {
    try {
        if (error) std::rethrow_exception(error);
    } catch (const T& wanted) {
        return wanted;
    } catch (...) {
    }
    return {};
}

// Returns the error that caused this one; nullptr when there is none.
std::exception_ptr InnerOf(const std::exception_ptr& error);
// Returns the error, or the nearest of its causes, that is a T. The members of an aggregate count as its causes.
template<class T> std::optional<T> FindCause(const std::exception_ptr& error) {
    if (!error) return {};
    if (std::optional<T> own = ErrorAs<T>(error)) return own;
    if (const auto aggregate = ErrorAs<AggregateException>(error))
        for (const std::exception_ptr& member : aggregate->errors)
            if (std::optional<T> found = FindCause<T>(member)) return found;
    return FindCause<T>(InnerOf(error));
}
// Returns the first cause of an error: the error itself when nothing caused it.
std::exception_ptr GetBaseException(const std::exception_ptr& error);
// Returns the name of the error's class, with its namespaces.
String FullTypeNameOf(const std::exception_ptr& error);

namespace ExceptionFormatter {

// Returns the message, then class, message and stack trace of the error and of each of its causes.
String Format(const std::exception_ptr& error);

} // namespace ExceptionFormatter

} // namespace Kvd::Ibo
