#pragma once
#include "Current/Forward.h"
#include "Current/InventoryReports.h"
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Events.h"
#include "Records/Forward/Rooms.h"

namespace Kvd::Features::HordeEvent::Rules {

struct HordeEventState {
    Ref<HordeEventRef> eventRef;
    DateTime activationTime;
    bool premiumPurchased = false;
    int32_t currentWinStreak = 0;
    DateTime winStreakResetTime;
    std::optional<int64_t> finalRankInLeaderboard;
    HordeEventStatus status{};
    bool isStatusClaimed = false;
    bool isRewardForEventClaimed = false;
    DateTime rewardsClaimDeadlineTime;
    int32_t pendingPointsForBattlePass = 0;
    std::optional<HordeEventMatchId> matchId;
    Ref<RegionRef> mostDifficultRegionStarted;
    int32_t greatestDifficultyStarted = 0;
};

struct HordeEventMilestoneState {
    Ref<HordeEventMilestoneRef> milestoneRef;
    HordeEventId eventId;
    bool commonRewardClaimed = false;
    bool premiumRewardClaimed = false;
};

struct HordeEventRunTrackerState {
    Ref<HordeEventRef> eventRef;
    Ref<HordeEventDifficultyRef> difficultyRef;
    int32_t gamesAbandoned = 0;
    int32_t winStreak = 0;
    int32_t winTotal = 0;
    int32_t loseStreak = 0;
    int32_t loseTotal = 0;
};

enum class HordeEventCompleteReportType : int32_t { CurrencyExchange, Milestones, EventComplete };
DESCRIBED(HordeEventCompleteReportType)

// What the end of an event gave, until it was shown.
struct HordeEventCompleteReportState {
    std::shared_ptr<InventoryGiveReport> report = std::make_shared<InventoryGiveReport>();
    Ref<HordeEventRef> eventRef;
    HordeEventCompleteReportType type{};
};

} // namespace Kvd::Features::HordeEvent::Rules
