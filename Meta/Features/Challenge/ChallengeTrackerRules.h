#pragma once
#include "Records/GameFlow.h"
#include "Rules/PlayRules.h"

namespace Kvd::Challenge::Rules {

// Counts the runs of challenges and of their difficulties; 0 for those that were never tried.
class ChallengeTrackerRules {
public:
    explicit ChallengeTrackerRules(PlayRules& rules);

    int32_t GetRoomsCleared(Ref<ChallengeRef> challenge) const;
    int32_t GetWinsCount(Ref<ChallengeRef> challenge) const;
    int32_t GetWinsCount(Ref<ChallengeDifficultyRef> difficulty) const;
    int32_t GetGameplayStartCount(Ref<ChallengeRef> challenge) const;
    int32_t GetGameplayStartCount(Ref<ChallengeDifficultyRef> difficulty) const;

    void TrackGameplayStarted(Ref<ChallengeRef> challenge, Ref<ChallengeDifficultyRef> difficulty);
    void TrackGameplayFinished(Ref<ChallengeRef> challenge, Ref<ChallengeDifficultyRef> difficulty,
        GameResultStatus status, int32_t lastPassedRoomIndex);

private:
    TrackedTable<ChallengeTrackerState> _challenges;
    TrackedTable<ChallengeDifficultyTrackerState> _difficulties;
};

} // namespace Kvd::Challenge::Rules

using Kvd::Challenge::Rules::ChallengeTrackerRules;
