#pragma once
#include "HordeEvent/HordeEventRules.h"
#include "Records/Bots.h"
#include "Rules/Command.h"
#include "Rules/Runs/GameResult.h"

namespace Kvd::Features::HordeEvent::Model {

class HordeEventModel final : public FeatureModel<HordeEventRules, "hordeEvent"> {
public:
    using FeatureModel::FeatureModel;

    // Returns the task of the server's answer, which a run awaits before its first room.
    Async<> StartGameplayWithResponse(HordeEventMatchId matchId, HordeEventDifficultyId difficultyId) const {
        return StartGameplay.Confirmed(matchId, difficultyId);
    }

    COMMAND(ClaimMilestoneReward, rewardId);
    COMMAND(ClaimRewardForEvent, eventId);
    COMMAND(ClaimAllMilestoneRewards, eventId);
    COMMAND(StartGameplay, matchId, difficultyId);
    COMMAND(MarkStatusAsShown, eventId);
    COMMAND(ClaimCompleteEventReport, reportId);
    COMMAND(Update);
    // Each of these goes to the server, too. To only read the points, use `rules`.
    COMMAND(GetMissionSuccessPoints, difficultyId, killedBots, winStreak);
    COMMAND(GetMissionFailPoints, difficultyId, killedBots);
    COMMAND(GetPointsForKilledBots, difficultyId, bot);
};

} // namespace Kvd::Features::HordeEvent::Model

using Kvd::Features::HordeEvent::Model::HordeEventModel;
