#include "Analytics/GameAnalytics.h"

#include "Analytics/LevelAnalytics.h"
#include "Crashlytics/CrashDetector.h"
#include "Crashlytics/FreezeDetector.h"
#include "Crashlytics/IAnalytics.h"
#include "Crashlytics/ICrashlytics.h"
#include "Current/Feedback.h"
#include "Partners/FBWrapper.h"
#include "Quality/QelQualitySettings.h"
#include "Records/Abilities.h"
#include "Records/FindItem.h"
#include "Records/GameConfig.h"
#include "Rules/ILocalClientPrefs.h"
#include "Scene/Application.h"
#include "Text/AnyText.h"
#include "Types/Describe.h"

namespace Kvd::Analytics {

DESCRIBED(IClientGameAnalytics::CrashType)
DESCRIBE(IClientGameAnalytics::CrashType, VALUES(UNKNOWN, OUT_OF_MEMORY, FREEZE))

namespace {

constexpr const char* PREFS_SESSION_STARTED_FLAG = "analytics_flag_session_started";

// Limits that this engine doesn't read from the driver are reported as the least that it requires.
JsonObject AndroidInfoFields(const Common::QualitySettings::QelQualitySettings& quality) {
    const SystemInfo& system = SystemInfo::Current();
    JsonObject info;
    info.Set("deviceModel", system.deviceModel).Set("graphicsDeviceVendor", system.gpuVendor);
    info.Set("graphicsDeviceName", system.gpuName).Set("graphicsDeviceType", "OpenGLCore").Set("graphicsMemorySize", 0);
    info.Set("graphicsDeviceVersion", system.graphicsVersion).Set("graphicsShaderLevel", 33);
    info.Set("maxTextureSize", 1024).Set("npotSupport", "Full").Set("operatingSystem", system.operatingSystem);
    info.Set("processorCount", system.processorCount).Set("processorFrequency", system.processorMegahertz);
    info.Set("processorType", system.processorType).Set("supportsComputeShaders", false);
    info.Set("systemMemorySize", system.memoryMegabytes).Set("usesReversedZBuffer", false);
    info.Set("deviceTier", ToText(quality.configuration() ? quality.configuration()->map.Evaluate(system) : -1));
    info.Set("systemOnChip", QualitySettings::DeviceInfo::systemOnChip()).Set("tierFallback", "");
    return info;
}

} // namespace

GameAnalytics::GameAnalytics(std::shared_ptr<EventLog> log, Ref<GameConfigRef> config, OwnScope scope)
    : _log(std::move(log)), _parameters(*_log->parameters), _config(config), _scope(scope),
      _shouldSendHeartbeats(EvaluateProbabilityFromPlayerId(
          config->analyticsHeartBeatProbabilityPercents, *scope->Resolve<String>("playerId"))),
      _shouldSendProtocolEvents(EvaluateProbabilityFromPlayerId(
          config->protocolEventProbabilityPercents, *scope->Resolve<String>("playerId"))),
      _pauses(Application::Get().paused.Skip(1).Subscribe([this](bool paused) { OnApplicationPause(paused); })) {
    scope->Resolve<Crashlytics::ICrashlyticsAnalytics>()->Initialize(*scope->Resolve<String>("playerId"), true);
}

bool GameAnalytics::EvaluateProbabilityFromPlayerId(float percent, const String& playerId) {
    if (percent == 0) return false;
    const int64_t divisor = ToIntegerLimited<int32_t>(RoundToEven(100 / percent));
    const int64_t hash = std::abs(int64_t{static_cast<int32_t>(playerId.Hash())});
    return (divisor == 0 ? hash : hash % divisor) == 0;
}

void GameAnalytics::Breadcrumb(const String& line) const {
    _scope->Resolve<Crashlytics::ICrashlytics>()->Breadcrumbs(line);
}

void GameAnalytics::AddMetric(const String& name) {
    EventLog::Guard([&] { _scope->Resolve<ISharedAnalytics>()->OlvaMetric(name); });
}

void GameAnalytics::LogFacebookEvent(const String& name) const {
    EventLog::Guard([&] { _scope->Resolve<IFacebook>()->LogAppEvent(name); });
}

void GameAnalytics::LogFacebookPurchase(int64_t cents) const {
    EventLog::Guard([&] { _scope->Resolve<IFacebook>()->LogPurchase(static_cast<float>(cents) / 100, nullptr); });
}

void GameAnalytics::LogCrashlyticsEvent(const String& name) const {
    EventLog::Guard([&] { _scope->Resolve<Crashlytics::ICrashlyticsAnalytics>()->LogEvent(name, {}); });
}

void GameAnalytics::OnApplicationPause(bool paused) {
    Breadcrumb(Format("OnApplicationPause paused = {0}", paused));
    // The start-up begins the session, maybe in a hidden window. Until then, the flag is that of an earlier one.
    if (!_parameters.isReady() || _scope->Resolve<ILocalClientPrefs>()->HasKey(PREFS_SESSION_STARTED_FLAG) != paused)
        return;
    if (paused) return LogSessionStop();
    LogSessionStart();
    LogEcoInventory();
}

void GameAnalytics::OnApplicationQuit() {
    Breadcrumb("OnApplicationQuit");
    if (_parameters.isReady()) LogSessionStop();
}

// A flag in the preferences marks a running session, so the next one sees whether it was stopped.
void GameAnalytics::LogSessionStart() {
    if (_log->IsDisposed()) return;
    EventLog::Guard([&] {
        if (_parameters.isReady()) _scope->Resolve<ISharedAnalytics>()->SetRegDate(_parameters.creationTime());
        const auto prefs = _scope->Resolve<ILocalClientPrefs>();
        if (prefs->HasKey(PREFS_SESSION_STARTED_FLAG)) LogAppCrash();
        prefs->SetInt(PREFS_SESSION_STARTED_FLAG, 1);
    });
    Breadcrumb("session_start");
    _log->LogEvent("session_start", [&] {
        return Envelope{.st2 = _parameters.isReady() ? JsonObject::Encode(_parameters.GetQuestProgress()) : ""};
    });
}

void GameAnalytics::LogSessionStop() {
    if (_log->IsDisposed()) return;
    EventLog::Guard([&] {
        const auto prefs = _scope->Resolve<ILocalClientPrefs>();
        if (!prefs->HasKey(PREFS_SESSION_STARTED_FLAG)) return;
        prefs->DeleteKey(PREFS_SESSION_STARTED_FLAG);
        prefs->Save();
    });
    Breadcrumb("session_stop");
    _log->LogEvent("session_stop", [] { return Envelope(); });
}

void GameAnalytics::LogAppCrash() {
    _log->LogEvent("app_crash", FieldGroups::None, [] { return Envelope(); });
    if (Vitals::CrashDetector::LastSessionRanOutOfMemory())
        LogCrashTechStuff(CrashType::OUT_OF_MEMORY);
    else if (Vitals::CrashDetector::LastSessionHadUnknownCrash())
        LogCrashTechStuff(CrashType::UNKNOWN);
    else if (_scope->Resolve<Vitals::FreezeDetector>()->LastSessionFreezed())
        LogCrashTechStuff(CrashType::FREEZE);
}

void GameAnalytics::LogCrashTechStuff(CrashType type) { _log->LogTechStuff("CRASH", {{"crash_type", TextOf(type)}}); }
void GameAnalytics::LogLaunchTechStuff() { _log->LogTechStuff("LAUNCH"); }
void GameAnalytics::LogUpgradeStartTechStuff() { _log->LogTechStuff("UPGRADE_START"); }

void GameAnalytics::LogUpgradeFinishTechStuff(TimeSpan elapsedTime) {
    _log->LogTechStuff("UPGRADE_FINISH", {{"loadTime", ToText(elapsedTime.TotalSeconds())}});
}

void GameAnalytics::LogAndroidDev() {
    _log->LogEvent("android_dev", [&] {
        return Envelope{.v = AndroidInfoFields(*_scope->Resolve<Common::QualitySettings::QelQualitySettings>()).Text()};
    });
}

bool GameAnalytics::IsHeartBeatTimeExpired() const {
    return _parameters.totalTimeInGame().TotalSeconds() / 60 > _config->analyticsHeartBeatTigMaxMins;
}

void GameAnalytics::LogHeartBeatEvent() {
    if (!_shouldSendHeartbeats || !_parameters.isReady() || IsHeartBeatTimeExpired()) return;
    _log->LogEvent("hb", FieldGroups::Main, [&] { return Envelope{(*_scope->Resolve<GetCurrentWindow>())()}; });
}

void GameAnalytics::LogMilestoneEvent(const String& milestone) {
    AddMetric(milestone);
    LogFacebookEvent(milestone);
    LogCrashlyticsEvent(milestone);
}

void GameAnalytics::LogMessageSendSuccess(const String& commandName, TimeSpan timeElapsed) {
    LogOperation("op_success", commandName, timeElapsed, "");
}

void GameAnalytics::LogMessageSendError(
    const String& commandName, TimeSpan timeElapsed, const String& errorMessage, int32_t httpResponseStatusCode) {
    LogOperation("op_error", commandName, timeElapsed,
        errorMessage.IsNullOrEmpty() ? "" : Format("httpResponseStatusCode_{0}", httpResponseStatusCode));
}

void GameAnalytics::LogOperation(
    const char* evtName, const String& commandName, TimeSpan timeElapsed, const String& status) const {
    if (!_shouldSendProtocolEvents) return;
    _log->LogEvent(evtName, FieldGroups::Main, [&] {
        const float milliseconds = std::ceil(static_cast<float>(timeElapsed.TotalSeconds() * 1000));
        Envelope envelope{commandName, status, ToText(ToIntegerLimited<int32_t>(milliseconds)), "",
            ToText(static_cast<float>(_config->protocolEventProbabilityPercents) / 100)};
        envelope.additional.Set("network_reachability", GameAnalyticsParams::networkConnectionType());
        envelope.additional.Set("dfsk", GameAnalyticsParams::freeDiskSpace());
        return envelope;
    });
}

std::shared_ptr<ILevelAnalytics> GameAnalytics::StartLevelAnalytics(AnalyticsLevelData&& data) {
    return std::make_shared<LevelAnalytics>(_log, std::move(data), _shouldSendHeartbeats);
}

void GameAnalytics::SetGameplayType(GameplayType gameplayType) { _parameters.lastStartedGameplayType = gameplayType; }

void GameAnalytics::LogFirstGameplay() {
    AddMetric("first_gameplay");
    LogFacebookEvent("first_gameplay");
}

void GameAnalytics::LogGamePlayLoadingTime(TimeSpan loadingTime) {
    _log->LogEvent("game_play_loading_time", [&] { return Envelope{.v = ToText(loadingTime.TotalSeconds())}; });
}

void GameAnalytics::LogTutorialEvent(const String& tutorialName, const String& stepId) {
    _log->LogTutorialEvent(tutorialName, stepId);
}

void GameAnalytics::LogGameplayTutorialComplete() {
    AddMetric("tutorial_complete");
    LogFacebookEvent("fb_mobile_tutorial_completion");
    LogCrashlyticsEvent("TUTORIAL_COMPLETE");
}

void GameAnalytics::LogInquirerDialogShowed(InquirerTags tag) {
    _log->LogEvent("inquirer_show", [&] { return Envelope{TextOf(tag).ToLower()}; });
}

void GameAnalytics::LogInquirerClaimed(InquirerTags tag) {
    _log->LogEvent("inquirer_claim", [&] { return Envelope{TextOf(tag).ToLower()}; });
}

void GameAnalytics::LogNetPromoterScoreResult(int32_t userRating) {
    _log->LogEvent("survey_question", [&] { return Envelope{.st3 = "NPS", .v = ToText(userRating)}; });
}

void GameAnalytics::LogSkillSurveyResult(SkillSurvey::Rules::Skill skill) {
    _log->LogEvent("skill_level_check", [&] { return Envelope{TextOf(skill).ToLower()}; });
}

void GameAnalytics::LogRateMeClose(bool confirmedRate) {
    _log->LogEvent("rate_me_popup", [&] { return Envelope{"1", confirmedRate ? "yes" : "no"}; });
}

void GameAnalytics::LogRateMeFeedbackClose(bool confirmFeedback) {
    _log->LogEvent("rate_me_popup", [&] { return Envelope{"2", confirmFeedback ? "yes" : "no"}; });
}

void GameAnalytics::LogHardLockClose(const String& closedBy, int32_t hardLockLevel) {
    _log->LogEvent("lower_power_popup_closed", [&] { return Envelope{ToText(hardLockLevel), closedBy}; });
}

void GameAnalytics::LogFindinPopup(const String& currentScreenName, const List<Ref<InventoryRef>>& itemsToFind,
    Ref<ItemRetrievePlaceRef> closedPickedEntityName, const List<Ref<ItemRetrievePlaceRef>>& optionList) {
    _log->LogEvent("findin_popup_action", [&] {
        return Envelope{currentScreenName, JsonObject::Encode(itemsToFind),
            closedPickedEntityName ? IdOf(closedPickedEntityName) : "closed", JsonObject::Encode(optionList)};
    });
}

} // namespace Kvd::Analytics
