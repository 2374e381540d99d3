#include "Leaderboards/LeaderboardRules.h"

#include "Records/FeatureConditions.h"
#include "Records/Leaderboards.h"
#include "Rules/MetaFeature.h"
#include "Text/Format.h"

namespace Kvd::Features::Leaderboards::Rules {

static const MetaFeature<LeaderboardRules> leaderboardFeature;

LeaderboardRules::LeaderboardRules(PlayRules& rules) : _rules(rules), _leaderboards(rules.state) {
    rules.conditionRules.Add<LeaderboardPointsConditionRef>([this](const auto& condition) {
        return RowOf(condition.leaderboardRef).score;
    }, &LeaderboardPointsConditionRef::count);
}

List<Ref<LeaderboardRef>> LeaderboardRules::GetActiveLeaderboards() const {
    List<Ref<LeaderboardRef>> leaderboards;
    for (const auto& row : _leaderboards.All()) leaderboards.Add(row->leaderboardRef);
    return leaderboards;
}

std::optional<int64_t> LeaderboardRules::GetOwnValueForLeaderboard(Ref<LeaderboardRef> leaderboard) const {
    return IsLeaderboardActive(leaderboard) ? std::optional(RowOf(leaderboard).score) : std::nullopt;
}

Ref<LeaderboardSegmentationRef> LeaderboardRules::CalculateSegmentationRef(Ref<LeaderboardRef> leaderboard) const {
    for (const Ref<LeaderboardSegmentationRef> segmentation : leaderboard->bracketSegmentationRefList)
        if (_rules.conditionRules.IsMet(segmentation->conditionRef)) return segmentation;
    throw InvalidOperationException(Format("No valid segmentation found for leaderboard {0}", leaderboard->id));
}

void LeaderboardRules::SetRoomId(
    Ref<LeaderboardRef> leaderboard, Ref<LeaderboardSegmentationRef> segmentation, LeaderboardRoomId roomId) {
    auto row = _leaderboards.Find(&LeaderboardState::leaderboardRef, leaderboard);
    if (!row) throw InvalidOperationException("Trying to set bracket id to inactive leaderboard");
    row.Set(&LeaderboardState::roomId, std::move(roomId));
    row.Set(&LeaderboardState::segmentationRef, segmentation);
}

void LeaderboardRules::IncrementValueForLeaderboard(Ref<LeaderboardRef> leaderboard, int64_t by) {
    if (by < 0) throw ArgumentException("Trying to decrease player leaderboard score", "by");
    if (by > 0) SetValueForLeaderboard(leaderboard, RowOf(leaderboard).score + by);
}

void LeaderboardRules::SetValueForLeaderboard(Ref<LeaderboardRef> leaderboard, int64_t score) {
    auto row = _leaderboards.Get(&LeaderboardState::leaderboardRef, leaderboard);
    row.Set(&LeaderboardState::score, score);
    AddPendingChange(*row, score);
}

void LeaderboardRules::RemoveFromLeaderboard(Ref<LeaderboardRef> leaderboard) {
    const auto row = _leaderboards.Get(&LeaderboardState::leaderboardRef, leaderboard);
    AddPendingChange(*row, std::nullopt);
    _leaderboards.Remove(row.id());
}

// While the board's condition is not met, changes stay local.
void LeaderboardRules::AddPendingChange(const LeaderboardState& row, std::optional<int64_t> score) {
    const Ref<ConditionRef> condition = row.leaderboardRef->addToLeaderboardConditionRef;
    if (condition && _rules.conditionRules.IsMet(condition))
        _pendingChanges.Add({row.leaderboardRef, row.segmentationRef, row.roomId, score});
}

void LeaderboardRules::Update() {
    AddNew();
    for (const auto& row : _leaderboards.All())
        if (row->leaderboardRef->endTime <= _rules.utcTime()) _leaderboards.Remove(row.id());
}

void LeaderboardRules::AddNew() {
    for (const Ref<LeaderboardRef> leaderboard : _rules.reference->GetAll<LeaderboardRef>())
        if (IsOpen(leaderboard)) _leaderboards.GetOrAdd(&LeaderboardState::leaderboardRef, leaderboard);
}

bool LeaderboardRules::IsOpen(Ref<LeaderboardRef> leaderboard) const {
    const DateTime now = _rules.utcTime();
    return leaderboard->startTime <= now && now < leaderboard->endTime;
}

} // namespace Kvd::Features::Leaderboards::Rules
