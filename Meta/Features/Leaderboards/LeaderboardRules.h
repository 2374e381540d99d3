#pragma once
#include "Current/Leaderboards.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::Leaderboards::Rules {

// A change that a backend forwards to its leaderboard service.
struct LeaderboardChangeOperation {
    Ref<LeaderboardRef> leaderboardRef;
    Ref<LeaderboardSegmentationRef> segmentationRef;
    std::optional<LeaderboardRoomId> roomId;
    std::optional<int64_t> score; // the new total; none removes the player from the board
};

// The player's scores. Each leaderboard has one as long as it runs.
class LeaderboardRules final : public IStartupRules, public IUpdateRules {
public:
    explicit LeaderboardRules(PlayRules& rules);

    List<Ref<LeaderboardRef>> GetActiveLeaderboards() const;
    bool IsLeaderboardActive(Ref<LeaderboardRef> leaderboard) const { return bool(RowOf(leaderboard).leaderboardRef); }
    // Returns none for a board that is not running.
    std::optional<int64_t> GetOwnValueForLeaderboard(Ref<LeaderboardRef> leaderboard) const;
    // The player's segment and bracket; none until a backend has assigned them.
    Ref<LeaderboardSegmentationRef> GetSegmentationForLeaderboard(Ref<LeaderboardRef> leaderboard) const {
        return RowOf(leaderboard).segmentationRef;
    }
    std::optional<LeaderboardRoomId> GetRoomId(Ref<LeaderboardRef> leaderboard) const {
        return RowOf(leaderboard).roomId;
    }
    // Returns the first segment whose condition is met; throws when there is none.
    Ref<LeaderboardSegmentationRef> CalculateSegmentationRef(Ref<LeaderboardRef> leaderboard) const;
    // Returns the changes since these rules were constructed, in order. They are not saved.
    const List<LeaderboardChangeOperation>& GetPendingChanges() const { return _pendingChanges; }

    // Changes the player's entry on a board; throws for a board that is not running.
    void SetRoomId(
        Ref<LeaderboardRef> leaderboard, Ref<LeaderboardSegmentationRef> segmentation, LeaderboardRoomId roomId);
    void IncrementValueForLeaderboard(Ref<LeaderboardRef> leaderboard, int64_t by);
    void SetValueForLeaderboard(Ref<LeaderboardRef> leaderboard, int64_t score);
    void RemoveFromLeaderboard(Ref<LeaderboardRef> leaderboard);

private:
    void Start() override { AddNew(); }
    void Update() override;

    const LeaderboardState& RowOf(Ref<LeaderboardRef> leaderboard) const {
        return _leaderboards.GetOrDefault(&LeaderboardState::leaderboardRef, leaderboard);
    }
    void AddPendingChange(const LeaderboardState& row, std::optional<int64_t> score);
    void AddNew();
    bool IsOpen(Ref<LeaderboardRef> leaderboard) const;

    PlayRules& _rules;
    TrackedTable<LeaderboardState> _leaderboards;
    List<LeaderboardChangeOperation> _pendingChanges;
};

} // namespace Kvd::Features::Leaderboards::Rules

using Kvd::Features::Leaderboards::Rules::LeaderboardChangeOperation;
using Kvd::Features::Leaderboards::Rules::LeaderboardRules;
