#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Combat.h"
#include "Records/Forward/Events.h"

namespace Kvd::Features::Trials::Rules {

struct TrialsChapterState {
    std::shared_ptr<Task> updateTask;
    Ref<TrialsChapterRef> chapterRef;
    int32_t bestPassedSector = 0;
    int32_t selectedCollectionIndex = 0;
    bool expired = false;
};

struct TrialsSectorState {
    bool rewardClaimed = false;
    TrialsChapterId parentChapterId;
    int32_t collectionIndex = 0;
    Ref<ElementalDamageTagRef> elementalDamageTagRef;
};

} // namespace Kvd::Features::Trials::Rules
