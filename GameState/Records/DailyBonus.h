#pragma once
#include "Records/Features.h"
#include "Records/GameFlow.h"
#include "Records/Inventory.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Features::DailyBonus::Reference {

struct DailyBonusRef : LockableFeatureConfigRef {
    Ref<StoreProductRef> adsStoreProductRef;
    Ref<ConditionRef> bonusConditionRef;
    List<Ref<DailyBonusDayRef>> days;
    int32_t daysInWeek = 0;
    LocalizedStringId lidDayRewardsTitle;
    LocalizedStringId lidLockedHint;
    LocalizedStringId lidMilestoneRewardsTitle;
    int32_t milestoneDaysGap = 0;
    int32_t milestoneStartOffset = 0;
    List<Ref<DailyBonusMilestoneRef>> milestones;
    Ref<TaskRef> updateTask;
    int32_t visibleMilestonesCount = 0;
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

struct ExtraDailyBonusRewardRef : InventoryRef {
    Ref<ExtraRewardConfigBaseRef> rewardConfigRef;
};

struct ExtraDailyBonusRewardConfigRef : ExtraRewardConfigBaseRef {};

} // namespace Kvd::Features::DailyBonus::Reference
