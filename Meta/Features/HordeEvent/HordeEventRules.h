#pragma once
#include "Current/HordeEvents.h"
#include "Leaderboards/LeaderboardRules.h"
#include "Records/FeatureConditions.h"
#include "Records/HordeEvents.h"
#include "Rules/PendingMessages.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"
#include "Rules/Runs/GameResult.h"
#include "Rules/Runs/IHordeEventPointsCalculator.h"
#include "Rules/Tasks/VisitedPeriods.h"

namespace Kvd::Features::HordeEvent::Rules {

enum class CanStartGameplayErrorCode : int32_t { None, EventNotActive, RewardClaimDeadlineActive, CantPayPrice };
DESCRIBED(CanStartGameplayErrorCode)
enum class CanClaimHordeEventRewardErrorCode : int32_t {
    None,
    EventNotInLastCallState,
    RewardNotCalculatedYet,
    EventNotActive,
    AlreadyClaimed
};
DESCRIBED(CanClaimHordeEventRewardErrorCode)
enum class ClaimMilestoneRewardErrorCode : int32_t { Ok, AlreadyClaimed, NotEnoughPoints, PremiumNotPurchased };
DESCRIBED(ClaimMilestoneRewardErrorCode)

// A milestone by its position in the event's record.
struct HordeEventMilestoneRefId {
    HordeEventId eventId;
    int32_t index = 0;

    friend bool operator==(const HordeEventMilestoneRefId&, const HordeEventMilestoneRefId&) = default;
};
DESCRIBED(HordeEventMilestoneRefId)

// The common or the premium track of a milestone.
struct HordeEventRewardId {
    HordeEventMilestoneRefId milestoneId;
    bool isPremium = false;

    friend bool operator==(const HordeEventRewardId&, const HordeEventRewardId&) = default;
};
DESCRIBED(HordeEventRewardId)

// Tells a backend that an event has ended for the player. No rule publishes it.
struct HordeEventFinishedPendingMessage final : Meta::Rules::IPendingMessage {
    HordeEventId eventId;
    std::optional<LeaderboardRoomId> roomId;
};

struct FutureHordeEventData {
    Ref<HordeEventRef> eventRef;
    Ref<SchedulePeriodRef> nextPeriodRef;
};

// Events in which runs earn points on a leaderboard (HordeEventPoints.cpp) and points earn rewards
// (HordeEventRewards.cpp). After its period an event has a last call for claims; the deadline pays what is left and
// removes it.
class HordeEventRules final : public IStartupRules, public IUpdateRules, public IHordeEventPointsCalculator {
public:
    explicit HordeEventRules(PlayRules& rules);

    // Events. Queries by id throw for an event that is gone.
    const List<Ref<HordeEventRef>>& GetEvents() const { return _rules.reference->GetAll<HordeEventRef>(); }
    List<HordeEventId> GetActiveEvents() const;
    List<HordeEventId> GetFinishedEvents() const {
        return IdsOf(_events.Where(&HordeEventState::status, HordeEventStatus::Finished));
    }
    std::optional<HordeEventId> GetActiveEventByRef(Ref<HordeEventRef> event) const;
    // Returns the event whose next period starts first, among those whose start condition is met.
    std::optional<FutureHordeEventData> GetNearestFutureEventRef() const;
    // Returns the Unix epoch for an event that is not running.
    DateTime GetEventActivationTime(Ref<HordeEventRef> event) const;
    Ref<HordeEventRef> GetEventRef(HordeEventId id) const { return _events.Get(id)->eventRef; }
    HordeEventStatus GetStatus(HordeEventId id) const { return _events.Get(id)->status; }
    bool IsInLastCallState(HordeEventId id) const { return GetStatus(id) != HordeEventStatus::Started; }
    bool IsStatusShown(HordeEventId id) const { return _events.Get(id)->isStatusClaimed; }
    TimeSpan GetTimeToEventFinish(HordeEventId id) const;
    TimeSpan GetTimeToLastCallFinish(HordeEventId id) const {
        return _events.Get(id)->rewardsClaimDeadlineTime - _rules.utcTime();
    }
    Ref<CurrencyRef> GetEnergyCurrencyRef(HordeEventId id) const { return GetEventRef(id)->energyCurrency; }
    Ref<HordeEventPointsRef> GetEventPointsRef(HordeEventId id) const { return GetEventRef(id)->pointsRef; }
    Ref<HordeEventPremiumRef> GetPremiumRef(HordeEventId id) const { return GetEventRef(id)->premiumRef; }
    Ref<StoreProductRef> GetGameplayPremiumProductRef(HordeEventId id) const {
        return GetEventRef(id)->gameplayPremiumProductRef;
    }
    int32_t GetPremiumBonusPointsPercent(HordeEventId id) const { return GetPremiumRef(id)->bonusPointsPercent; }
    bool IsPremiumPurchased(HordeEventId id) const { return _events.Get(id)->premiumPurchased; }

    // Difficulties and runs.
    List<HordeEventDifficultyId> GetDifficulties(HordeEventId id) const {
        return IndexIdsOf<HordeEventDifficultyId>(GetEventRef(id)->difficulties, id);
    }
    Ref<HordeEventDifficultyRef> GetDifficultyRef(HordeEventDifficultyId id) const {
        return GetEventRef(id.eventId)->difficulties[id.index];
    }
    const InventoryItemsPrice& GetGameplayStartPrice(HordeEventDifficultyId id) const {
        return GetDifficultyRef(id)->gameplayPrice;
    }
    const InventoryRewards& GetRewardsForMissionSuccess(HordeEventDifficultyId id) const {
        return GetDifficultyRef(id)->rewardsForMissionSuccess;
    }
    const InventoryRewards& GetRewardsForMissionFail(HordeEventDifficultyId id) const {
        return GetDifficultyRef(id)->rewardsForMissionFail;
    }
    Ref<RegionRef> GetRegionRef(HordeEventDifficultyId id) const;
    Ref<ElementalDamageTagRef> GetElementalDamageTagRef(HordeEventDifficultyId id) const;
    // The set changes at the difficulty's interval, counted from the start of the period.
    const List<Ref<MutatorRef>>& GetMutators(HordeEventDifficultyId id) const;
    Ref<RegionRef> GetMostDifficultRegionStarted(HordeEventId id) const {
        return _events.Get(id)->mostDifficultRegionStarted;
    }
    CanStartGameplayErrorCode CanStartGameplay(HordeEventDifficultyId id) const;
    int32_t GetGamesWinTotal(Ref<HordeEventRef> event, Ref<HordeEventDifficultyRef> difficulty) const {
        return RunsOf(event, difficulty).winTotal;
    }
    int32_t GetGamesWinInRow(Ref<HordeEventRef> event, Ref<HordeEventDifficultyRef> difficulty) const {
        return RunsOf(event, difficulty).winStreak;
    }
    int32_t GetGamesLoseTotal(Ref<HordeEventRef> event, Ref<HordeEventDifficultyRef> difficulty) const {
        return RunsOf(event, difficulty).loseTotal;
    }
    int32_t GetGamesLoseInRow(Ref<HordeEventRef> event, Ref<HordeEventDifficultyRef> difficulty) const {
        return RunsOf(event, difficulty).loseStreak;
    }
    int32_t GetGamesAbandoned(Ref<HordeEventRef> event, Ref<HordeEventDifficultyRef> difficulty) const {
        return RunsOf(event, difficulty).gamesAbandoned;
    }

    // Points.
    int32_t GetTotalProgress(HordeEventId id) const;
    int32_t GetBaseRewardPointsForMissionSuccess(HordeEventDifficultyId id) const {
        return GetDifficultyRef(id)->basePointsMissionSuccess;
    }
    int32_t GetBaseRewardPointsForMissionFail(HordeEventDifficultyId id) const {
        return GetDifficultyRef(id)->basePointsMissionFail;
    }
    PointsCalculationReport GetMissionSuccessPoints(
        HordeEventDifficultyId id, const KilledBots& killedBots, int32_t winStreak) const override;
    PointsCalculationReport GetMissionFailPoints(
        HordeEventDifficultyId id, const KilledBots& killedBots) const override;
    int32_t GetPointsForKilledBots(HordeEventDifficultyId id, Ref<BotAssemblyRef> bot) const override;
    // Calculates the points of a run for analytics: with the streak that the run leads to, whereas the run is paid by
    // the streak before it.
    int32_t CalculatePointsFromGameResult(const GameResultForPlayerPayload& result, HordeEventDifficultyId id) const;
    // Returns the points of a run that began with this streak.
    PointsCalculationReport CalculatePoints(
        const GameResultForPlayerPayload& result, HordeEventDifficultyId id, int32_t winStreak) const;
    int32_t GetWinStreakLimit(HordeEventId id) const { return GetEventRef(id)->winStreakLimit; }
    int32_t GetCurrentWinStreak(HordeEventId id) const {
        return GetTimeToWinStreakFinish(id) > TimeSpan() ? _events.Get(id)->currentWinStreak : 0;
    }
    int32_t GetCurrentWinStreakBonusPercents(HordeEventId id) const {
        return GetCurrentWinStreak(id) * GetEventRef(id)->winStreakRewardBonusStepPercents;
    }
    TimeSpan GetTimeToWinStreakFinish(HordeEventId id) const {
        return _events.Get(id)->winStreakResetTime - _rules.utcTime();
    }

    // Milestones.
    List<HordeEventMilestoneRefId> GetMilestones(HordeEventId id) const {
        return IndexIdsOf<HordeEventMilestoneRefId>(GetEventRef(id)->milestones, id);
    }
    // Returns the first whose target is not exceeded, or else the last.
    HordeEventMilestoneRefId GetCurrentMilestone(HordeEventId id) const;
    Ref<HordeEventMilestoneRef> GetMilestoneRef(HordeEventMilestoneRefId id) const {
        return GetEventRef(id.eventId)->milestones[id.index];
    }
    bool IsMilestoneReached(HordeEventMilestoneRefId id) const {
        return GetTotalProgress(id.eventId) >= GetMilestoneTargetProgress(id);
    }
    bool IsMilestoneCurrent(HordeEventMilestoneRefId id) const { return id == GetCurrentMilestone(id.eventId); }
    bool IsMilestoneChased(HordeEventMilestoneRefId id) const { return GetMilestoneRef(id)->isChased; }
    bool IsPremiumPurchased(HordeEventMilestoneRefId id) const { return IsPremiumPurchased(id.eventId); }
    int32_t GetMilestoneTargetProgress(HordeEventMilestoneRefId id) const {
        return GetMilestoneRef(id)->targetProgress;
    }
    // Returns the target of the milestone's neighbour; 0 past the ends of the list.
    int32_t GetPreviousMilestoneTargetProgress(HordeEventMilestoneRefId id) const;
    int32_t GetNextMilestoneTargetProgress(HordeEventMilestoneRefId id) const;
    static HordeEventRewardId GetCommonMilestoneReward(HordeEventMilestoneRefId id) { return {id, false}; }
    static HordeEventRewardId GetPremiumMilestoneReward(HordeEventMilestoneRefId id) { return {id, true}; }
    const InventoryRewards& GetInventoryRewards(HordeEventRewardId id) const;
    bool IsMilestoneRewardClaimed(HordeEventRewardId id) const;
    ClaimMilestoneRewardErrorCode GetClaimMilestoneRewardError(HordeEventRewardId id) const;
    bool CanClaimMilestoneReward(HordeEventRewardId id) const {
        return GetClaimMilestoneRewardError(id) == ClaimMilestoneRewardErrorCode::Ok;
    }
    bool HasClaimableMilestoneRewards(HordeEventId id) const { return !GetAllClaimableMilestoneRewards(id).IsEmpty(); }

    // The reward for the final rank, which comes from the server and is paid from the last call on.
    std::optional<int64_t> GetFinalRank(HordeEventId id) const { return _events.Get(id)->finalRankInLeaderboard; }
    // Returns none for a rank outside all bands.
    Ref<HordeEventRewardRef> GetHordeEventRewardRef(HordeEventId id, int64_t rank) const;
    const InventoryRewards& GetRewardForEvent(HordeEventId id, int64_t rank) const;
    const InventoryRewards& GetFinalRewardForEvent(HordeEventId id) const;
    CanClaimHordeEventRewardErrorCode CanClaimHordeEventReward(HordeEventId id) const;

    // What the deadline paid, kept until it was shown.
    List<HordeEventCompleteReportId> GetCompleteReportIds() const { return IdsOf(_reports.All()); }
    const InventoryGiveReport& GetCompleteReport(HordeEventCompleteReportId id) const {
        return *_reports.Get(id)->report;
    }
    HordeEventCompleteReportType GetCompleteReportType(HordeEventCompleteReportId id) const {
        return _reports.Get(id)->type;
    }
    Ref<HordeEventRef> GetCompleteReportEventRef(HordeEventCompleteReportId id) const {
        return _reports.Get(id)->eventRef;
    }

    // The commands throw when their check refuses.
    void StartGameplay(HordeEventMatchId matchId, HordeEventDifficultyId id);
    InventoryGiveReport ClaimMilestoneReward(HordeEventRewardId id);
    InventoryGiveReport ClaimAllMilestoneRewards(HordeEventId id);
    InventoryGiveReport ClaimRewardForEvent(HordeEventId id);
    void MarkStatusAsShown(HordeEventId id) { _events.Get(id).Set(&HordeEventState::isStatusClaimed, true); }
    void ClaimCompleteEventReport(HordeEventCompleteReportId id) { _reports.Remove(id); }
    void Update() override;

    // Returns whether the result is that of the run in progress. Throws for the result of another run of the event.
    bool IsAwaitedResult(const GameResultForPlayerPayload& result) const;
    void ApplyGameplayResults(const GameResultForPlayerPayload& result);
    // Does nothing for an event that is gone.
    void AccumulateRewardForEvent(HordeEventId id, int64_t rank);

private:
    using Row = Tracked<HordeEventState>;

    void Start() override;

    void AddConditions();
    const HordeEventState& RowOf(Ref<HordeEventRef> event) const {
        return _events.GetOrDefault(&HordeEventState::eventRef, event);
    }
    Ref<SchedulePeriodRef> GetPeriodAt(Ref<HordeEventRef> event, DateTime time) const;
    void TryStartEvent(Ref<HordeEventRef> event);
    void EndEvent(const Row& row);
    void RemoveEvent(const Row& row);

    Tracked<HordeEventRunTrackerState> FindRuns(
        Ref<HordeEventRef> event, Ref<HordeEventDifficultyRef> difficulty) const;
    HordeEventRunTrackerState RunsOf(Ref<HordeEventRef> event, Ref<HordeEventDifficultyRef> difficulty) const;
    PointsCalculationReport AddBonuses(HordeEventId id, int32_t basePoints, int32_t winStreak) const;
    int32_t CalculateNewWinStreak(const GameResultForPlayerPayload& result, HordeEventId id) const;
    void AddPoints(Ref<HordeEventRef> event, int32_t points);
    void PayHeldBackPoints(Ref<StoreProductRef> product);

    Tracked<HordeEventMilestoneState> FindClaims(HordeEventMilestoneRefId id) const;
    void SetClaimed(HordeEventRewardId id);
    List<HordeEventRewardId> GetAllClaimableMilestoneRewards(HordeEventId id) const;
    void GivePremium(const HordeEventPremiumRef& premium, int64_t count, InventoryGiveReporter& reporter);

    PlayRules& _rules;
    LeaderboardRules& _leaderboards;
    TrackedTable<HordeEventState> _events;
    TrackedTable<HordeEventMilestoneState> _claims;
    TrackedTable<HordeEventRunTrackerState> _runs;
    TrackedTable<HordeEventCompleteReportState> _reports;
    VisitedPeriods _visited;
};

} // namespace Kvd::Features::HordeEvent::Rules

using Kvd::Features::HordeEvent::Rules::CanClaimHordeEventRewardErrorCode;
using Kvd::Features::HordeEvent::Rules::CanStartGameplayErrorCode;
using Kvd::Features::HordeEvent::Rules::ClaimMilestoneRewardErrorCode;
using Kvd::Features::HordeEvent::Rules::FutureHordeEventData;
using Kvd::Features::HordeEvent::Rules::HordeEventCompleteReportType;
using Kvd::Features::HordeEvent::Rules::HordeEventMilestoneRefId;
using Kvd::Features::HordeEvent::Rules::HordeEventRewardId;
using Kvd::Features::HordeEvent::Rules::HordeEventRules;
