#include "Challenge/ChallengeTrackerRules.h"

#include "Current/Challenges.h"
#include "Records/CounterTasks.h"
#include "Records/FeatureConditions.h"
#include "Rules/MetaFeature.h"

namespace Kvd::Challenge::Rules {

namespace {

const MetaFeature<ChallengeTrackerRules> challengeTrackerFeature;

template<class Row> void Increase(Tracked<Row> row, int32_t Row::* member, int32_t by = 1) {
    row.Set(member, (*row).*member + by);
}

} // namespace

ChallengeTrackerRules::ChallengeTrackerRules(PlayRules& rules) : _challenges(rules.state), _difficulties(rules.state) {
    const auto total = [](const auto& records, auto countOf) {
        int64_t count = 0;
        for (const auto& record : records) count += countOf(record);
        return count;
    };
    const auto starts = [this](const auto& record) { return GetGameplayStartCount(record); };
    const auto wins = [this](const auto& record) { return GetWinsCount(record); };
    using namespace Tasks::Reference;
    rules.taskRules.Add<ClearChallengeRoomsTaskRef>(
        [this](const auto& task) { return GetRoomsCleared(task.challengeRef); });
    rules.taskRules.Add<StartChallengeTaskRef>([=](const auto& task) { return total(task.challenges, starts); });
    rules.taskRules.Add<StartChallengeDifficultyTaskRef>(
        [=](const auto& task) { return total(task.difficulties, starts); });
    rules.taskRules.Add<WinChallengeTaskRef>([=](const auto& task) { return total(task.challenges, wins); });
    rules.taskRules.Add<WinChallengeDifficultyTaskRef>(
        [=](const auto& task) { return total(task.difficulties, wins); });
    rules.conditionRules.Add<ChallengeGameplayStartedConditionRef>([=](const auto& condition) {
        return starts(condition.challengeRef);
    }, &ChallengeGameplayStartedConditionRef::count);
}

int32_t ChallengeTrackerRules::GetRoomsCleared(Ref<ChallengeRef> challenge) const {
    return _challenges.GetOrDefault(&ChallengeTrackerState::challengeRef, challenge).roomsCleared;
}
int32_t ChallengeTrackerRules::GetWinsCount(Ref<ChallengeRef> challenge) const {
    return _challenges.GetOrDefault(&ChallengeTrackerState::challengeRef, challenge).timesWon;
}
int32_t ChallengeTrackerRules::GetWinsCount(Ref<ChallengeDifficultyRef> difficulty) const {
    return _difficulties.GetOrDefault(&ChallengeDifficultyTrackerState::difficultyRef, difficulty).timesWon;
}
int32_t ChallengeTrackerRules::GetGameplayStartCount(Ref<ChallengeRef> challenge) const {
    return _challenges.GetOrDefault(&ChallengeTrackerState::challengeRef, challenge).timesStarted;
}
int32_t ChallengeTrackerRules::GetGameplayStartCount(Ref<ChallengeDifficultyRef> difficulty) const {
    return _difficulties.GetOrDefault(&ChallengeDifficultyTrackerState::difficultyRef, difficulty).timesStarted;
}

void ChallengeTrackerRules::TrackGameplayStarted(Ref<ChallengeRef> challenge, Ref<ChallengeDifficultyRef> difficulty) {
    Increase(
        _challenges.GetOrAdd(&ChallengeTrackerState::challengeRef, challenge), &ChallengeTrackerState::timesStarted);
    Increase(_difficulties.GetOrAdd(&ChallengeDifficultyTrackerState::difficultyRef, difficulty),
        &ChallengeDifficultyTrackerState::timesStarted);
}

void ChallengeTrackerRules::TrackGameplayFinished(Ref<ChallengeRef> challenge, Ref<ChallengeDifficultyRef> difficulty,
    GameResultStatus status, int32_t lastPassedRoomIndex) {
    const auto tracker = _challenges.GetOrAdd(&ChallengeTrackerState::challengeRef, challenge);
    if (status == GameResultStatus::Abandoned) return;
    Increase(tracker, &ChallengeTrackerState::roomsCleared, lastPassedRoomIndex);
    if (status != GameResultStatus::Win) return;
    Increase(tracker, &ChallengeTrackerState::timesWon);
    Increase(_difficulties.GetOrAdd(&ChallengeDifficultyTrackerState::difficultyRef, difficulty),
        &ChallengeDifficultyTrackerState::timesWon);
}

} // namespace Kvd::Challenge::Rules
