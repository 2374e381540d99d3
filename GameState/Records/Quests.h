#pragma once
#include "Records/Features.h"
#include "Reference/Expressions.h"

namespace Kvd::Quests::Reference {

struct QuestRef : EntityRef {
    Ref<ColorRef> actionButtonColor;
    String actionButtonIcon;
    Ref<CallToActionRef> actionRef;
    Ref<ConditionRef> activateCondition;
    bool autoclaimOnRemove = false;
    Ref<TaskRef> completeTask;
    Ref<ColorRef> descriptionColor;
    Ref<TaskRef> expireTask;
    LocalizedStringId lidActionButtonCaption;
    String lidDescription;
    int32_t order = 0;
    bool pinned = false;
    Ref<QuestPoolRef> poolRef;
    Ref<TaskRef> removeTask;
    RewardsExpression rewards;
    Ref<EntitySorterRef> rewardsEntitySorterRef;
    Ref<TaskRef> startTask;
    bool stopProgressOnComplete = false;
    int32_t uiProgressDivider = 0;
};

struct QuestPoolRef : EntityRef {
    String iconBackground;
    String iconForeground;
    bool isSequental = false;
    String lidName;
    int32_t maxQuestsCount = 0;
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
