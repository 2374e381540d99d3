#pragma once
#include "Records/Features.h"
#include "Records/Forward/Events.h"
#include "Records/Forward/Store.h"
#include "Reference/Expressions.h"

namespace Kvd::Quests::Reference {

// Something to do for a reward. Its tasks start when it is added, the goal when the quest starts.
struct QuestRef : EntityRef {
    Ref<ColorRef> actionButtonColor;
    String actionButtonIcon; // the picture beside its description
    Ref<CallToActionRef> actionRef;
    Ref<ConditionRef> activateCondition; // must be met for the quest to be added
    bool autoclaimOnRemove = false;      // the player gets what he forgot to take
    Ref<TaskRef> completeTask;           // the goal
    Ref<ColorRef> descriptionColor;
    Ref<TaskRef> expireTask; // when it completes, it is too late
    LocalizedStringId lidActionButtonCaption;
    String lidDescription;
    int32_t order = 0; // lowest first
    bool pinned = false;
    Ref<QuestPoolRef> poolRef;
    Ref<TaskRef> removeTask; // when it completes, the quest goes
    RewardsExpression rewards;
    Ref<EntitySorterRef> rewardsEntitySorterRef;
    Ref<TaskRef> startTask; // until it completes, the quest waits
    bool stopProgressOnComplete = false;
    int32_t uiProgressDivider = 0; // the numbers of the progress are divided by it when they are shown

    String ToString() const { return ToText(*this); }
};

// Quests of one kind.
struct QuestPoolRef : EntityRef {
    String iconBackground;
    String iconForeground;
    bool isSequental = false; // no timer is shown; quests wait for each other by their startTask
    String lidName;
    int32_t maxQuestsCount = 0; // most quests at a time; 0 is no limit
    int32_t order = 0;
    Ref<QuestPoolsGroupRef> poolGroupRef;
    List<Ref<QuestRef>> quests;
    Ref<EntitySorterRef> questsSorterRef;
};

struct QuestPoolsGroupRef : EntityRef {
    bool grouped = false;
    int32_t order = 0;
    List<Ref<QuestPoolRef>> pools;
};

struct QuestsConfigRef : LockableFeatureConfigRef {
    String lidFeatureLockedHint;
    Ref<EntitySorterRef> poolsEntitySorterRef;
};

} // namespace Kvd::Quests::Reference
