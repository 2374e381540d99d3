#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Items.h"

namespace Kvd::Features::DropCounters::Rules {

struct DropCounterState {
    Ref<DropCounterRef> dropCounterRef;
    Decimal countToNextActivation;
    int64_t activationCount = 0;
};

} // namespace Kvd::Features::DropCounters::Rules

namespace Kvd::Features::Drop::Rules {

struct PityCounterState {
    Ref<PityCounterRef> counterRef;
    int32_t countLeft = 0; // drops until the next sure one
    int32_t timesTriggered = 0;
};

struct RandomDropCollectionTrackerState {
    Ref<RandomDropCollectionRef> randomDropCollectionRef;
    int32_t timesGiven = 0;
};

struct RandomDropQueueState {
    Ref<RandomDropQueueRef> queueRef;
    int32_t lastOutIndex = 0; // of the item that was drawn last
    std::shared_ptr<Task> resetTask;
};

// An item that was drawn from a queue.
struct RandomDropElementState {
    RandomDropQueueId queueId;
    int32_t index = 0; // among the items of the queue
};

} // namespace Kvd::Features::Drop::Rules

namespace Kvd::Features::ConditionRewards::State {

// Rewards that are given whenever a condition comes to be met.
struct ConditionRewardsState {
    Ref<ConditionRewardsRef> conditionRewardsRef;
    bool lastConditionMet = false;
};

} // namespace Kvd::Features::ConditionRewards::State

namespace Kvd::Features::Randomizer::State {

struct RandomizerState {
    std::optional<int32_t> seed; // of the next draw; none before the first
};

} // namespace Kvd::Features::Randomizer::State
