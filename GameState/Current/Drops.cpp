#include "Current/Drops.h"

#include "Types/Describe.h"

namespace Kvd::Features::DropCounters::Rules {

DESCRIBE(DropCounterState, FIELDS(dropCounterRef, countToNextActivation, activationCount) UNIQUE(dropCounterRef))

} // namespace Kvd::Features::DropCounters::Rules

namespace Kvd::Features::Drop::Rules {

DESCRIBE(PityCounterState, FIELDS(counterRef, countLeft, timesTriggered) UNIQUE(counterRef))
DESCRIBE(RandomDropCollectionTrackerState, FIELDS(randomDropCollectionRef, timesGiven) UNIQUE(randomDropCollectionRef))
DESCRIBE(RandomDropQueueState, FIELDS(queueRef, lastOutIndex, resetTask) UNIQUE(queueRef))
DESCRIBE(RandomDropElementState, FIELDS(queueId, index))

} // namespace Kvd::Features::Drop::Rules

namespace Kvd::Features::ConditionRewards::State {

DESCRIBE(ConditionRewardsState, FIELDS(conditionRewardsRef, lastConditionMet) UNIQUE(conditionRewardsRef))

} // namespace Kvd::Features::ConditionRewards::State

namespace Kvd::Features::Randomizer::State {

DESCRIBE(RandomizerState, FIELDS(seed))

} // namespace Kvd::Features::Randomizer::State
