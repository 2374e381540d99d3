#include "MetaCheats/CSVAnalyticsLogger.h"

#include "Cheats/CheatsOption.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "MetaCheats/MetaCheats.h"
#include "Startup/RootScopeEntry.h"

namespace Kvd::Analytics {

namespace {

// They stand between the event's name and the JSON text of all its other fields.
constexpr const char* Columns[] = {"eventTime", "st1", "st2", "st3", "st4", "v", "level"};

std::string Quoted(const String& text) { return std::string(("\"" + text.Replace("\"", "\"\"") + "\"").View()); }

const RootScopeEntry csvAnalyticsLoggerRegistration([](Jub::DI::IScopeConfiguration& scope) {
    if (!Cheats::cheatsOption.IsGiven()) return;
    scope.Share<CSVAnalyticsLogger>([](Jub::DI::IScope& root) {
        return std::make_shared<CSVAnalyticsLogger>(
            Folders::Current().cache + "/CSVAnalyticsLogger_log.csv", root.Resolve<Preferences>());
    });
    scope.Register<IAnalyticsLogger>([](Jub::DI::IScope& root) { return root.Resolve<CSVAnalyticsLogger>(); });
});

const Fyr::Meta::MetaCheatsFolder analyticsCheats(
    "Analytics", [](Jub::DI::IScope& meta, const String& path, Cheats::CheatItems& items) {
        const auto logger = meta.Resolve<CSVAnalyticsLogger>();
        Cheats::CheatBuilder::Configure("write-csv", path)
            .AddParam("enabled", true)
            .WithUserInfo([logger](bool) {
            return logger->GetLogPath();
        }).AddTo(items, [logger](bool enabled) { logger->SetEnabled(enabled); });
        Cheats::CheatBuilder::Configure("clear-csv", path).AddTo(items, [logger] { logger->Clear(); });
    });

} // namespace

CSVAnalyticsLogger::CSVAnalyticsLogger(String logPath, std::shared_ptr<Preferences> preferences)
    : _logPath(std::move(logPath)), _preferences(std::move(preferences)) {
    Open(std::ios::app);
}

void CSVAnalyticsLogger::Open(std::ios::openmode mode) {
    Files::CreateFolder(Files::FolderOf(_logPath));
    _writer.close();
    _writer.open(std::string(_logPath.View()), mode);
    if (!_writer) throw IOException("Can't open " + _logPath + ".");
    if (Files::Size(_logPath) == 0) {
        _writer << "eventName;";
        for (const char* column : Columns) _writer << column << ';';
        _writer << "json";
    }
    _writer << std::endl;
}

void CSVAnalyticsLogger::LogEvent(const String& eventName, const JSON::NodeMap& eventData) {
    if (!IsEnabled()) return;
    JSON::NodeMap rest;
    for (const auto& [name, value] : eventData) rest.Add(name, value.Clone());
    _writer << Quoted(eventName) << ';';
    for (const char* column : Columns) {
        const JSON::Node* value = eventData.Find(column);
        _writer << Quoted(!value || value->IsNull() ? ""
                          : value->Is<String>()     ? value->Text()
                                                    : value->ToJson())
                << ';';
        rest.Remove(column);
    }
    _writer << Quoted(JSON::Node(std::move(rest)).ToJson()) << std::endl;
}

} // namespace Kvd::Analytics
