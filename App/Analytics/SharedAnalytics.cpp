#include "Rules/SharedAnalytics.h"

#include "Analytics/AnalyticsJson.h"
#include "BuildTag/BuildInfo.h"
#include "DI/OwnScope.h"
#include "Diagnostics/Log.h"
#include "Files/Guid.h"
#include "Partners/OLVATracker.h"
#include "QualitySettings/HardwareMap.h"
#include "QualitySettings/PerformanceAnalytics.h"
#include "Scene/Application.h"
#include "Startup/RootScopeEntry.h"
#include "Utils/Scene/ApplicationUtilities.h"

namespace Kvd::Analytics {
namespace {

// The last step of every event: stamps it with the time and the player, and hands it to the publisher's tracker.
class SharedAnalytics final : public ISharedAnalytics {
public:
    SharedAnalytics(std::shared_ptr<OLVA::OLVATracker> tracker, OwnScope scope)
        : _tracker(std::move(tracker)), _logger(scope->TryResolve<IAnalyticsLogger>()) {}

    void SetRegDate(DateTime time) override { _regDate = time; }
    void SetPlayerId(const String& playerId) override { _playerId = playerId; }
    void OnApplicationLoad(const String& bksEnv) override {
        _bksEnv = bksEnv;
        LogEvent("app_loaded", GetMainInfoFields());
    }
    void LogGDPR(bool isRequest) override {
        JSON::NodeMap fields = GetMainInfoFields();
        fields.Set("st1", isRequest ? "REQUEST" : "CANCEL");
        LogEvent("gdpr", std::move(fields));
    }
    void LogStateStartTechStuff() override { LogTechStuff("STATE_START", {}); }
    void LogStateFinishTechStuff(int32_t stateLoadTimeSeconds) override {
        LogTechStuff("STATE_FINISH", {{"loadTime", ToText(stateLoadTimeSeconds)}});
    }

    void OlvaMetric(const String& name) override {
        if (const int32_t* id = _eventToMetricId.Find(name)) {
            LOG(Info, "OLVA Adding metric '{0}' with metric id '{1}'", name, *id);
            return _tracker->AddMetric(*id, 1, 0, 0);
        }
        LOG(Info, "No mapping to metric {0}D found.", name);
        _tracker->AddMetric(name, 1, 0, 0);
    }
    void LogEvent(const String& evtName, JSON::NodeMap dict) override {
        dict.Add("eventTime", DateTime::ReadSystemClock().UnixSeconds());
        dict.Add("player_id", _playerId);
        if (_logger) _logger->LogEvent(evtName, dict);
        _tracker->TrackEvent(evtName, std::move(dict));
    }

private:
    JSON::NodeMap GetMainInfoFields() const {
        JSON::NodeMap fields;
        fields.Set("build", EngineBuildSystem::BuildInfo::buildTag());
        fields.Set("device_version", SystemInfo::Current().deviceModel);
        fields.Set("installation_date", ToText(std::clamp<int64_t>(_regDate.UnixSeconds(), INT32_MIN, INT32_MAX)));
        fields.Set("os_version", ApplicationUtilities::OSVersion);
        fields.Set("sess_dur", ToText(static_cast<float>(Application::Get().GetTime().scaled)));
        fields.Set("sid", _sessionId);
        fields.Set("test_group", "");
        fields.Set("env", _bksEnv);
        return fields;
    }

    void LogTechStuff(const char* type, const Map<String, String>& extra) {
        Map<String, String> values = QualitySettings::PerformanceAnalytics::GetDeviceInfo();
        values.Add("analyticDeviceId", QualitySettings::DeviceInfo::AnalyticDeviceId());
        for (const auto& [name, value] : extra) values.Add(name, value);
        JSON::NodeMap fields;
        fields.Set("st3", type);
        fields.Set("tech_json", JsonObject::Encode(values));
        LogEvent("tech_stuff", std::move(fields));
    }

    const std::shared_ptr<OLVA::OLVATracker> _tracker;
    const std::shared_ptr<IAnalyticsLogger> _logger; // may be null
    const String _sessionId = NewGuid();
    const Map<String, int32_t> _eventToMetricId{{"first_gameplay", 1150}};
    String _playerId = "", _bksEnv = nullptr;
    DateTime _regDate = DateTime::Min;
};

const RootScopeEntry sharedAnalyticsRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<ISharedAnalytics, SharedAnalytics>(); });

} // namespace
} // namespace Kvd::Analytics
