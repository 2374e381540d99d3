#include "Diagnostics/LoggingSettingsSerialization.h"

#include "Files/Files.h"
#include "Files/Xml.h"
#include "Text/Parse.h"

namespace Kvd::Diagnostics::LoggingSettingsSerialization {

namespace {

constexpr const char* Root = "LoggingSettings";

// A truth value, or an enumeration's value by name or number.
int64_t ReadValue(const Type& type, const String& text) {
    if (type.kind == Kind::Bool) {
        const String lower = text.ToLower();
        if (lower != "true" && lower != "false") throw FormatException("\"" + text + "\" is neither True nor False.");
        return lower == "true";
    }
    if (const auto value = type.ValueOf(text)) return *value;
    if (const auto number = TryParse<int32_t>(text)) return *number;
    throw FormatException("\"" + text + "\" is no " + type.name + ".");
}

String WriteValue(const Type& type, int64_t value) {
    return type.kind == Kind::Bool ? ToText(value != 0) : type.NameOf(value);
}

template<class E> E ReadEnum(const String& text) {
    return text == nullptr ? E() : static_cast<E>(ReadValue(TypeOf<E>(), text));
}
template<class E> String WriteEnum(E value) { return WriteValue(TypeOf<E>(), static_cast<int64_t>(value)); }

String NameOf(const XmlElement& element, const char* error) {
    const String name = element.Attribute("name");
    if (name == nullptr) throw InvalidDataException(error);
    return name;
}

} // namespace

Bytes Serialize(const LoggingSettings& settings) {
    XmlElement root(Root);
    XmlElement formats = root.Add("formatSettings");
    for (const auto& [group, format] : settings.formatSettings) {
        XmlElement element = formats.Add("Format");
        element.SetAttribute("name", group);
        for (const Member& member : TypeOf<FormatSettings>().members)
            if (const int64_t value = member.type().ReadInteger(MemberValue(member, &format).Get()))
                element.SetAttribute(member.name, WriteValue(member.type(), value));
    }
    XmlElement loggers = root.Add("loggerSettings");
    for (const auto& [name, logger] : settings.loggerSettings) {
        XmlElement element = loggers.Add("Logger");
        element.SetAttribute("name", name);
        if (logger.captureStackTrace != LoggerCaptureStackTrace::NotSet)
            element.SetAttribute("captureStackTrace", WriteEnum(logger.captureStackTrace));
        if (logger.logLevels.IsEmpty()) continue;
        XmlElement levels = element.Add("logLevels");
        for (const auto& [group, level] : logger.logLevels) {
            XmlElement own = levels.Add("Format");
            own.SetAttribute("name", group);
            own.SetAttribute("LogLevel", WriteEnum(level));
        }
    }
    return Bytes(String(root.ToText()).Replace("\n", "\r\n"));
}

std::optional<LoggingSettings> Deserialize(std::string_view document) {
    const XmlElement root = XmlElement::Parse(document);
    if (root.Name() != Root) throw InvalidDataException("The document holds no logging settings, but " + root.Name());
    if (root.Select("formatSettings | loggerSettings").IsEmpty()) return {};

    LoggingSettings settings;
    for (const XmlElement& element : root.Select("formatSettings/Format")) {
        FormatSettings& format = settings.formatSettings.Add(NameOf(element, "Format has no name attribute"), {});
        for (const Member& member : TypeOf<FormatSettings>().members)
            if (const String text = element.Attribute(member.name); text != nullptr)
                member.type().WriteInteger(member.Find(&format), ReadValue(member.type(), text));
    }
    for (const XmlElement& element : root.Select("loggerSettings/Logger")) {
        LoggerSettings& logger = settings.loggerSettings.Add(NameOf(element, "Logger has no name attribute"), {});
        logger.captureStackTrace = ReadEnum<LoggerCaptureStackTrace>(element.Attribute("captureStackTrace"));
        for (const XmlElement& own : element.Select("logLevels/Format"))
            logger.logLevels.Add(NameOf(own, "Format inside Logger must have name attribute"),
                ReadEnum<LogLevel>(own.Attribute("LogLevel")));
    }
    return settings;
}

void SaveToFile(const LoggingSettings& settings, const String& path) { Files::Write(path, Serialize(settings)); }

std::optional<LoggingSettings> LoadFromFile(const String& path) { return Deserialize(Files::Read(path)); }

} // namespace Kvd::Diagnostics::LoggingSettingsSerialization
