#pragma once
#include "Current/Leaderboards.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::Leaderboards::Rules {

// The player's scores. Each leaderboard has one as long as it runs.
class LeaderboardRules final : public IStartupRules, public IUpdateRules {
public:
    explicit LeaderboardRules(PlayRules& rules);

    bool IsLeaderboardActive(Ref<LeaderboardRef> leaderboard) const;
    // None when it does not run.
    std::optional<int64_t> GetOwnValueForLeaderboard(Ref<LeaderboardRef> leaderboard) const;

    // The group that the player is compared with; only the server puts him there. An error when he is in none.
    Ref<LeaderboardSegmentationRef> CalculateSegmentationRef(Ref<LeaderboardRef> leaderboard) const;

    // Errors when it does not run.
    void IncrementValueForLeaderboard(Ref<LeaderboardRef> leaderboard, int64_t by);
    void SetValueForLeaderboard(Ref<LeaderboardRef> leaderboard, int64_t score);
    void RemoveFromLeaderboard(Ref<LeaderboardRef> leaderboard);

private:
    void Start() override { AddNew(); }
    void Update() override;
    void AddNew();
    bool IsOpen(Ref<LeaderboardRef> leaderboard) const;

    PlayRules& _rules;
    TrackedTable<LeaderboardState> _leaderboards;
};

} // namespace Kvd::Features::Leaderboards::Rules

using Kvd::Features::Leaderboards::Rules::LeaderboardRules;
