#pragma once
#include "Core/RunData/GameplayOptions.h"
#include "Rules/ClientGameAnalytics.h"
#include "Rules/Runs/ILevelAnalytics.h"
#include "Run/RegionGameplay.h"

namespace Kvd::Ibo::Gameplay {

// Turns what happens in a run into reports to the level analytics.
class RegionGameplayEventsForAnalyticsProvider final {
public:
    RegionGameplayEventsForAnalyticsProvider(std::shared_ptr<::Gameplay::RunDataManager> run,
        std::shared_ptr<::Gameplay::AnalyticGameplayStats> stats, std::shared_ptr<::Gameplay::GameplayOptions> options,
        std::shared_ptr<IClientGameAnalytics> analytics)
        : _run(std::move(run)), _stats(std::move(stats)), _options(std::move(options)),
          _analytics(std::move(analytics)) {}

    // The callbacks may be called as long as the provider lives.
    ::Gameplay::RegionGameplayEvents GetEvents(
        int32_t runNumber, int32_t runNumberInRegion, const EquipmentData& equipment);

private:
    // Returns a level analytics over a snapshot of the run as it is now.
    std::shared_ptr<ILevelAnalytics> Level() const;
    void AddRoomStats(AnalyticsLevelData& data) const;
    void OnGameStarted() const;
    void OnGameFinished(::Gameplay::RoomEndReasonTypes reason, const GameplayResult& result) const;
    void OnTutorialStep(
        ::Gameplay::GameplayTutorialCommonStep finished, ::Gameplay::GameplayTutorialCommonStep started) const;
    static void LogPerformance(ILevelAnalytics& level);

    const std::shared_ptr<::Gameplay::RunDataManager> _run;
    const std::shared_ptr<::Gameplay::AnalyticGameplayStats> _stats;
    const std::shared_ptr<::Gameplay::GameplayOptions> _options;
    const std::shared_ptr<IClientGameAnalytics> _analytics;
    int32_t _runNumber = 0, _runNumberInRegion = 0;
    float _attack = 0;
};

} // namespace Kvd::Ibo::Gameplay
