#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Combat.h"
#include "Records/Forward/Events.h"
#include "Records/Forward/Rooms.h"

namespace Kvd::Challenge::Rules {

struct ChallengeState {
    std::shared_ptr<Task> expireTask;
    ChallengeDifficultyId currentDifficultyId;
    bool isExpired = false;
    Ref<ChallengeRef> challengeRef;
    int32_t tryCount = 0;
};

struct ChallengeDifficultyState {
    bool isClaimed = false;
    bool isCompleted = false;
    bool isUnlocked = false;
    List<Ref<MutatorRef>> mutators;
    Ref<RegionRef> regionRef;
    ChallengeId challengeId;
    Ref<ChallengeDifficultyRef> difficultyRef;
    Ref<ElementalDamageTagRef> elementalDamageTagRef;
};

struct ChallengeTrackerState {
    Ref<ChallengeRef> challengeRef;
    int32_t timesStarted = 0;
    int32_t timesWon = 0;
    int32_t roomsCleared = 0;
};

struct ChallengeDifficultyTrackerState {
    Ref<ChallengeDifficultyRef> difficultyRef;
    int32_t timesStarted = 0;
    int32_t timesWon = 0;
};

} // namespace Kvd::Challenge::Rules
