#pragma once
#include "Files/Preferences.h"
#include "Rules/SharedAnalytics.h"

#include <fstream>

namespace Kvd::Analytics {

// Writes each event as a line of fields between semicolons, for a spreadsheet. An empty line parts two runs.
class CSVAnalyticsLogger final : public IAnalyticsLogger {
public:
    // Throws when the file can't be opened.
    CSVAnalyticsLogger(String logPath, std::shared_ptr<Preferences> preferences);

    void LogEvent(const String& eventName, const JSON::NodeMap& eventData) override;
    // Leaves only the header in the file.
    void Clear() { Open(std::ios::trunc); }
    const String& GetLogPath() const { return _logPath; }
    bool IsEnabled() const { return _preferences->GetInt(EnabledKey, 1) == 1; }
    void SetEnabled(bool enabled) { _preferences->SetInt(EnabledKey, enabled); }

private:
    static constexpr const char* EnabledKey = "CSVAnalyticsLoggerEnabled";

    void Open(std::ios::openmode mode);

    const String _logPath;
    const std::shared_ptr<Preferences> _preferences;
    std::ofstream _writer;
};

} // namespace Kvd::Analytics
