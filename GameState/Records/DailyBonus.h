#pragma once
#include "Records/Features.h"
#include "Records/Forward/Events.h"
#include "Records/GameFlow.h"
#include "Records/Inventory.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Features::DailyBonus::Reference {

// A calendar of rewards that begins again at its end.
struct DailyBonusRef : LockableFeatureConfigRef {
    Ref<StoreProductRef> adsStoreProductRef;
    Ref<ConditionRef> bonusConditionRef; // while it is met, each day also gives its bonusRewards
    List<Ref<DailyBonusDayRef>> days;
    int32_t daysInWeek = 0;
    LocalizedStringId lidDayRewardsTitle;
    LocalizedStringId lidLockedHint;
    LocalizedStringId lidMilestoneRewardsTitle;
    int32_t milestoneDaysGap = 0;                 // days between two milestones
    int32_t milestoneStartOffset = 0;             // days until the first milestone
    List<Ref<DailyBonusMilestoneRef>> milestones; // begin again at their end
    Ref<TaskRef> updateTask;                      // when it completes, a new day begins
    int32_t visibleMilestonesCount = 0;           // milestones that are shown at a time
};

struct DailyBonusDayRef : EntityRef {
    InventoryRewards bonusRewards;
    String lidTitle;
    InventoryRewards regularRewards;
};

struct DailyBonusMilestoneRef : EntityRef {
    String prefabPath;
    InventoryRewards rewards;
};

// Gives a part of the day's rewards once more, and then all that can be taken.
struct ExtraDailyBonusRewardRef : InventoryRef {
    Ref<ExtraRewardConfigBaseRef> rewardConfigRef;
};

struct ExtraDailyBonusRewardConfigRef : ExtraRewardConfigBaseRef {};

} // namespace Kvd::Features::DailyBonus::Reference
