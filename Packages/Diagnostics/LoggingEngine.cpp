#include "Diagnostics/LoggingEngine.h"

#include "Diagnostics/Log.h"
#include "Diagnostics/LogHandlerConsole.h"
#include "Diagnostics/LogHandlerFile.h"
#include "Diagnostics/LoggingSettingsSerialization.h"
#include "Diagnostics/TrackingStream.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/StartupHook.h"
#include "Tasks/MainThread.h"

namespace Kvd::Diagnostics::LoggingEngine {

namespace {

struct Logger {
    static constexpr const char* LoggerName = "EngineLog";
};

LoggingSettings DefaultSettings() {
    const FormatSettings line{.addTimeStamp = true,
        .addLevel = true,
        .addLoggerName = true,
        .addCallerFile = true,
        .addCallerLineNumber = true};
    FormatSettings screenLine = line;
    screenLine.addCallerMemberName = screenLine.addStackTrace = true;
    FormatSettings fileLine = screenLine;
    fileLine.addDateToTimeStamp = fileLine.addContext = true;

    LoggingSettings settings{
        {{"Console", line}, {"Engine log", line}, {"log.txt", fileLine}, {"OnScreenLog", screenLine}}};
    LoggerSettings& root = settings.loggerSettings.Add("", {LoggerCaptureStackTrace::DontCapture});
    for (const auto& [group, format] : settings.formatSettings) root.logLevels.Add(group, LogLevel::Warn);
    return settings;
}

// From the first file that is there and can be read.
std::optional<LoggingSettings> ReadSettings() {
    const Folders& folders = Folders::Current();
    for (const String& path : {folders.config + "/loggingSettings.xml", folders.content + "/Conf/loggingSettings.xml"})
        try {
            if (!Files::Exists(path)) continue;
            if (auto settings = LoggingSettingsSerialization::LoadFromFile(path)) return settings;
        } catch (const Exception& error) {
            LOG_AS(Logger, Error, "The logging settings in {0} can't be used: {1}", path, error.Message());
        }
    return {};
}

void LogUnhandled(const String& loggerName, const std::exception_ptr& error) {
    Logging::Log({.loggerName = loggerName, .level = LogLevel::Error, .message = ErrorTextWithTrace(error)});
}

// Errors that end the program, and those that only end a callback or a task.
void CatchUnhandledErrors() {
    static std::terminate_handler before;
    before = std::set_terminate([] {
        if (const auto error = std::current_exception()) LogUnhandled("AppDomain.UnhandledException", error);
        before();
    });
    SetUnhandledErrorHandler([](const std::exception_ptr& error) { LogUnhandled(Logger::LoggerName, error); });
}

const StartupHook hook(StartupStage::Reset, Init);

} // namespace

void Init() {
    if (static bool isDone = false; std::exchange(isDone, true)) return;
    Logging::SetSettings(DefaultSettings());
    Logging::SetLogHandler("Console", nullptr);
    Logging::SetLogHandler("Engine log", std::make_shared<LogHandlerConsole>());
    Logging::SetLogHandler("log.txt", std::make_shared<LogHandlerFile>(Folders::Current().cache + "/log.txt"));
    CatchUnhandledErrors();
    static const TrackingStream errors(stderr, "Console.Error", LogLevel::Error);
    if (auto settings = ReadSettings()) Logging::SetSettings(std::move(*settings));
}

} // namespace Kvd::Diagnostics::LoggingEngine
