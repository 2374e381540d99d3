#pragma once
#include "Analytics/EventLog.h"
#include "Rules/Runs/ILevelAnalytics.h"

namespace Kvd::Analytics {

// Turns what happens in a room into events that describe one snapshot of the run.
class LevelAnalytics final : public ILevelAnalytics {
public:
    LevelAnalytics(std::shared_ptr<EventLog> log, AnalyticsLevelData data, bool logHeartBeats)
        : _log(std::move(log)), _data(std::move(data)), _logHeartBeats(logHeartBeats) {}

    void LogGameStarted() override;
    void LogGameFinished(const String& reason, const GameplayResult* result, const String& killerBotPrototypeRefId,
        const String& killerBotAttackRefId, const String& killerDamageZoneId) override;
    void LogLevelEntered() override;
    void LogCharacterPositionHeartBeatEvent(Vector3 position, bool isAlive) override;
    void LogGameplayTutorialCommonStepStarted(const String& step) override { _log->LogTutorialEvent("gameplay", step); }
    void LogGameplayTutorialElementalStepStarted(::Gameplay::GameplayTutorialElementalStep step) override;
    void LogItemsReceived(const InventoryRewards& items) override;
    void LogAbilitiesLevelsSelected(const ::Gameplay::SelectAbilityDialogResult& result) override;
    void LogDamageStatistics(const ::Gameplay::DamageStatsDescriptor& statistics) override;
    void LogGameplayPerformance(const QualitySettings::PerformanceAnalytics::FrametimeSamplingReport& report) override;
    void LogWeaponPresetEdit() override;

private:
    JsonObject MatchInfo() const;
    // Returns the match info with the game mode and the act.
    JsonObject ModeInfo() const;
    String GameStart() const;
    String GameFinish(const GameplayResult* result) const;
    String ElementName() const;
    String Abilities() const { return JsonObject::Encode(_data.abilitiesLevels); }

    const std::shared_ptr<EventLog> _log;
    const AnalyticsLevelData _data;
    const bool _logHeartBeats;
};

} // namespace Kvd::Analytics
