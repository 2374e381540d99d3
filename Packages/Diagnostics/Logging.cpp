#include "Diagnostics/Logging.h"

#include "Diagnostics/LogFormatter.h"
#include "Diagnostics/LogHandlerConsole.h"
#include "Types/Exception.h"

namespace Kvd::Diagnostics {

namespace {

// "Update" of "void Kvd::(anonymous namespace)::Waves::Update(int)::(lambda)::operator()() const"
std::string_view MemberName(std::string_view function) {
    size_t end = 0;
    for (int depth = 0; end < function.size(); end++) {
        depth += (function[end] == '<') - (function[end] == '>');
        if (depth == 0 && function[end] == '(' && !function.substr(end).starts_with("(anonymous")) break;
    }
    function = function.substr(0, end);
    return function.substr(function.find_last_of(" :*&") + 1);
}

} // namespace

struct Logging::Core {
    struct Group {
        std::shared_ptr<ILogHandler> handler;
        bool isHandling = false;
    };

    std::recursive_mutex mutex; // a handler may log, too
    LoggingSettings settings;
    std::shared_ptr<ILogFormatter> formatter = std::make_shared<LogFormatter>();
    Map<String, Group> groups;
    Map<String, LogLevel> lowestLevels; // by logger, as far as they were asked for

    Core() {
        settings.formatSettings.Add("Console", {.addTimeStamp = true,
                                                   .addLevel = true,
                                                   .addLoggerName = true,
                                                   .addCallerFile = true,
                                                   .addCallerLineNumber = true});
        settings.loggerSettings.Add("", {LoggerCaptureStackTrace::DontCapture, {{"Console", LogLevel::Warn}}});
        groups.Add("Console", {std::make_shared<LogHandlerConsole>()});
        Renew();
    }

    static Core& Get() {
        static Core& core = *new Core; // messages may come until the program has ended
        return core;
    }

    // What the closest logger says that says anything, up from this one to the root.
    template<class F> auto Closest(std::string_view logger, const F& ask) const {
        while (true) {
            const LoggerSettings* found = settings.loggerSettings.Find(logger);
            const auto answer = found ? ask(*found) : decltype(ask(*found))();
            if (answer != decltype(answer)() || logger.empty()) return answer;
            const size_t dot = logger.rfind('.');
            logger = logger.substr(0, dot == std::string_view::npos ? 0 : dot);
        }
    }

    LogLevel LevelOf(std::string_view logger, const String& group) const {
        return Closest(logger, [&](const LoggerSettings& own) {
            const LogLevel* level = own.logLevels.Find(group);
            return level ? *level : LogLevel::NotSet;
        });
    }

    LogLevel LowestLevelOf(const String& logger) {
        if (const LogLevel* known = lowestLevels.Find(logger)) return *known;
        LogLevel lowest = LogLevel::Nothing;
        for (const auto& [name, group] : groups)
            if (group.handler) lowest = std::min(lowest, LevelOf(logger, name));
        return lowestLevels.Add(logger, lowest);
    }

    bool CapturesStackTrace(const String& logger) const {
        return Closest(logger, [](const LoggerSettings& own) { return own.captureStackTrace; }) ==
               LoggerCaptureStackTrace::Capture;
    }

    // After a change of the groups or the settings.
    void Renew() {
        lowestLevels.Clear();
        LogLevel lowest = LowestLevelOf("");
        for (const auto& [logger, own] : settings.loggerSettings) lowest = std::min(lowest, LowestLevelOf(logger));
        _lowestLevel = lowest;
    }
};

void Logging::Log(LogRecord record) noexcept {
    Core& core = Core::Get();
    const std::lock_guard lock(core.mutex);
    if (record.level < core.LowestLevelOf(record.loggerName)) return;
    record.time = DateTime::ReadSystemClock();
    for (auto& [name, group] : core.groups) {
        // What a handler logs goes to all others.
        if (!group.handler || group.isHandling || record.level < core.LevelOf(record.loggerName, name)) continue;
        group.isHandling = true;
        try {
            const FormatSettings* format = core.settings.formatSettings.Find(name);
            record.formattedMessage =
                format && core.formatter ? core.formatter->Format(*format, record) : record.message;
            group.handler->Handle(record);
        } catch (...) {
            // There is no other place to report it.
        }
        group.isHandling = false;
    }
}

void Logging::Log(const String& loggerName, LogLevel level, const std::source_location& caller,
    const std::function<void(LogRecord&)>& fill) noexcept {
    LogRecord record{loggerName, level};
    {
        Core& core = Core::Get();
        const std::lock_guard lock(core.mutex);
        if (level < core.LowestLevelOf(loggerName)) return;
        if (core.CapturesStackTrace(loggerName)) record.stackTrace.emplace(__builtin_return_address(0));
    }
    record.callerMemberName = MemberName(caller.function_name());
    record.callerFilePath = caller.file_name();
    record.callerLineNumber = caller.line();
    try {
        fill(record);
    } catch (...) {
        record.message = record.message + ErrorText(std::current_exception());
    }
    Log(std::move(record));
}

LoggingSettings Logging::GetSettings() {
    Core& core = Core::Get();
    const std::lock_guard lock(core.mutex);
    return core.settings.Clone();
}

void Logging::SetSettings(LoggingSettings settings) {
    Core& core = Core::Get();
    const std::lock_guard lock(core.mutex);
    core.settings = std::move(settings);
    core.Renew();
}

void Logging::SetLogFormatter(std::shared_ptr<ILogFormatter> formatter) {
    Core& core = Core::Get();
    const std::lock_guard lock(core.mutex);
    core.formatter = std::move(formatter);
}

void Logging::SetLogHandler(const String& group, std::shared_ptr<ILogHandler> handler) {
    Core& core = Core::Get();
    const std::lock_guard lock(core.mutex);
    for (const auto& [name, other] : core.groups)
        if (other.isHandling) throw InvalidOperationException("A log handler can't change the handlers.");
    core.groups.GetOrAdd(group).handler = std::move(handler);
    core.Renew();
}

String ClassName(const std::type_info& type) {
    static std::mutex mutex;
    static auto& names = *new Map<const std::type_info*, String>;
    const std::lock_guard lock(mutex);
    String& name = names.GetOrAdd(&type);
    if (name.IsNull()) name = Demangle(type.name()).Replace("::", ".");
    return name;
}

} // namespace Kvd::Diagnostics
