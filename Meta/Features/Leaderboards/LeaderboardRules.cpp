#include "Leaderboards/LeaderboardRules.h"

#include "Records/FeatureConditions.h"
#include "Records/Leaderboards.h"
#include "Rules/MetaFeature.h"
#include "Text/Format.h"

namespace Kvd::Features::Leaderboards::Rules {

namespace {

const MetaFeature<LeaderboardRules> leaderboardFeature;

} // namespace

LeaderboardRules::LeaderboardRules(PlayRules& rules) : _rules(rules), _leaderboards(rules.state) {
    rules.conditionRules.Add<LeaderboardPointsConditionRef>([this](const auto& condition) {
        return GetOwnValueForLeaderboard(condition.leaderboardRef).value_or(0);
    }, &LeaderboardPointsConditionRef::count);
}

bool LeaderboardRules::IsLeaderboardActive(Ref<LeaderboardRef> leaderboard) const {
    return bool(_leaderboards.Find(&LeaderboardState::leaderboardRef, leaderboard));
}

std::optional<int64_t> LeaderboardRules::GetOwnValueForLeaderboard(Ref<LeaderboardRef> leaderboard) const {
    const auto own = _leaderboards.Find(&LeaderboardState::leaderboardRef, leaderboard);
    if (!own) return {};
    return own->score;
}

Ref<LeaderboardSegmentationRef> LeaderboardRules::CalculateSegmentationRef(Ref<LeaderboardRef> leaderboard) const {
    for (const Ref<LeaderboardSegmentationRef> segmentation : leaderboard->bracketSegmentationRefList)
        if (_rules.conditionRules.IsMet(segmentation->conditionRef)) return segmentation;
    throw InvalidOperationException(Format("No valid segmentation found for leaderboard {0}", leaderboard->id));
}

void LeaderboardRules::IncrementValueForLeaderboard(Ref<LeaderboardRef> leaderboard, int64_t by) {
    if (by < 0) throw ArgumentException("Trying to decrease player leaderboard score", "by");
    auto own = _leaderboards.Get(&LeaderboardState::leaderboardRef, leaderboard);
    own.Set(&LeaderboardState::score, own->score + by);
}

void LeaderboardRules::SetValueForLeaderboard(Ref<LeaderboardRef> leaderboard, int64_t score) {
    _leaderboards.Get(&LeaderboardState::leaderboardRef, leaderboard).Set(&LeaderboardState::score, score);
}

void LeaderboardRules::RemoveFromLeaderboard(Ref<LeaderboardRef> leaderboard) {
    _leaderboards.Remove(_leaderboards.Get(&LeaderboardState::leaderboardRef, leaderboard).id());
}

void LeaderboardRules::Update() {
    AddNew();
    for (const auto& own : _leaderboards.All())
        if (!IsOpen(own->leaderboardRef)) _leaderboards.Remove(own.id());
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
