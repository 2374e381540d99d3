#pragma once
#include "Diagnostics/Logging.h"
#include "Text/Format.h"

// Any object logs on itself, and a function without one as a class:
//
//     LOG(Warn, "Wave {0} is late", wave);
//     LOG_AS(AppLogger, Error, "The settings are damaged");
//
// With values behind it the text is a pattern of Format. A level that no handler receives costs a comparison, and the
// values are not even looked at. Whatever goes wrong, no error leaves the call.
#define LOG(LEVEL, ...) LOG_BY(*this, LEVEL, __VA_ARGS__)
#define LOG_AS(T, LEVEL, ...) LOG_BY(::Kvd::Diagnostics::StaticLogger<T>(), LEVEL, __VA_ARGS__)

#define LOG_BY(SENDER, LEVEL, ...)                                                                                     \
    (::Kvd::Diagnostics::Logging::IsOn(::Kvd::Diagnostics::LogLevel::LEVEL)                                            \
            ? ::Kvd::Diagnostics::Log(SENDER, ::Kvd::Diagnostics::LogLevel::LEVEL,                                     \
                  [&] { return ::Kvd::Diagnostics::LogText(__VA_ARGS__); })                                            \
            : void())

namespace Kvd::Diagnostics {

// Stands for a class where there is no object of it.
template<class T> struct StaticLogger {};

// Loggers bear the full name of the object's class, or the name that the class or a base gives itself:
// static constexpr const char* LoggerName = "Gameplay.ECS.Systems";
template<class T> String LoggerNameOf(const std::type_info& exact) {
    if constexpr (requires { T::LoggerName; }) {
        static const String name = T::LoggerName;
        return name;
    } else {
        return ClassName(exact);
    }
}

inline String LogText(const String& text = "") { return text; }
template<class... T> String LogText(std::string_view pattern, const T&... values) { return Format(pattern, values...); }

// Inlined and unseen by the debugger, so that stack traces begin with the function that logs.
template<class T, class F>
[[gnu::always_inline, gnu::nodebug]] inline void Log(const T& object, LogLevel level, const F& text,
    const std::source_location& caller = std::source_location::current()) noexcept {
    Logging::Log(LoggerNameOf<T>(typeid(object)), level, caller, [&](LogRecord& record) {
        record.message = text();
        if constexpr (requires { ToText(object); })
            record.context = ToText(object);
        else
            record.context = ClassName(typeid(object));
    });
}
template<class T, class F>
[[gnu::always_inline, gnu::nodebug]] inline void Log(StaticLogger<T>, LogLevel level, const F& text,
    const std::source_location& caller = std::source_location::current()) noexcept {
    Logging::Log(LoggerNameOf<T>(typeid(T)), level, caller, [&](LogRecord& record) { record.message = text(); });
}

} // namespace Kvd::Diagnostics

// The logger for code that belongs to no class.
struct AppLogger {
    static constexpr const char* LoggerName = "App";
};
