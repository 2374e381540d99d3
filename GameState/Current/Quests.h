#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Events.h"

namespace Kvd::Quests::Rules {

enum class QuestStatus : int32_t { Pending = 1, Started, Completed, Claimed, Expired };
DESCRIBED(QuestStatus)

struct QuestState {
    Ref<QuestRef> questRef;
    QuestStatus status{};
    std::shared_ptr<Task> startTask;
    std::shared_ptr<Task> completeTask; // the quest's goal
    std::shared_ptr<Task> expireTask;
    std::shared_ptr<Task> removeTask;
    int64_t progressCurrentValue = 0;
    int64_t progressTargetValue = 0;
};

struct QuestTrackerState {
    Ref<QuestRef> questRef;
    int32_t timesCompleted = 0;
    int32_t timesClaimed = 0;
};

} // namespace Kvd::Quests::Rules
