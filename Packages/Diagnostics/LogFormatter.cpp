#include "Diagnostics/LogFormatter.h"

#include "Text/Format.h"

namespace Kvd::Diagnostics {

namespace {

constexpr std::string_view levelTags[] = {"", "DEBUG   :", "INFO    :", "WARNING :", "ERROR   :", "CRITICAL:", ""};

std::string_view Last(std::string_view text, char separator) { return text.substr(text.rfind(separator) + 1); }

// Adds to the text, behind the separator when something stands before it.
void Append(std::string& text, std::string_view separator, std::initializer_list<std::string_view> parts) {
    if (!text.empty()) text.append(separator);
    for (const std::string_view part : parts) text.append(part);
}

} // namespace

String LogFormatter::Format(const FormatSettings& settings, const LogRecord& record) const {
    const std::string_view message =
        record.message.View().substr(0, record.message.View().find_last_not_of(" \t\r\n\v\f") + 1);
    const std::string_view lineOrBlank = message.find('\n') == std::string_view::npos ? " " : "\n";
    const bool isLeading = settings.loggerNamePosition == LoggerNamePosition::Leading;
    std::string_view name;
    if (settings.addLoggerName)
        name = settings.addLoggerNamePrefix ? record.loggerName.View() : Last(record.loggerName, '.');

    std::string line;
    if (settings.addTimeStamp) {
        const std::string_view picture = settings.addDateToTimeStamp ? "MM/dd/yyyy HH:mm:ss" : "HH:mm:ss";
        Append(line, "", {"[", ToText(record.time.ToLocal(), picture), "]"});
    }
    const std::string_view tag = levelTags[static_cast<size_t>(record.level)];
    if (settings.addLevel && !tag.empty()) Append(line, " ", {tag});
    if (isLeading && !name.empty()) Append(line, " ", {name, ":"});
    Append(line, " ", {message});
    if (settings.addContext && !record.context.IsNull()) Append(line, lineOrBlank, {"(context: ", record.context, ")"});

    std::string caller;
    if (!isLeading) caller = name;
    if (settings.addCallerMemberName && !record.callerMemberName.IsNull())
        Append(caller, ":", {record.callerMemberName, "()"});
    if (settings.addCallerFile && !record.callerFilePath.IsNull()) {
        Append(caller, " ",
            {"at ", settings.addCallerFilePath ? record.callerFilePath.View() : Last(record.callerFilePath, '/')});
        if (settings.addCallerLineNumber && record.callerLineNumber >= 0)
            Append(caller, ":", {NumberText(record.callerLineNumber)});
    }
    if (!caller.empty()) Append(line, lineOrBlank, {"(", caller, ")"});
    if (settings.addStackTrace && record.stackTrace)
        Append(line, "\n", {record.stackTrace->ToText(settings.addStackTracePaths)});
    return line;
}

} // namespace Kvd::Diagnostics
