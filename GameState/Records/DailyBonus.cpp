/*
 * Describes the daily bonus calendar, its days and its milestones, and the extra reward that can
 * follow a day.
 */
#include "Records/DailyBonus.h"

#include "Types/Describe.h"

namespace Kvd::Features::DailyBonus::Reference {

// With a milestoneStartOffset of 3 and a milestoneDaysGap of 5, milestones come after 3, 8 and 13
// days.
DESCRIBE(DailyBonusRef, BASE(LockableFeatureConfigRef) FIELDS(adsStoreProductRef, bonusConditionRef, days, daysInWeek,
                            lidDayRewardsTitle, lidLockedHint, lidMilestoneRewardsTitle, milestoneDaysGap,
                            milestoneStartOffset, milestones, updateTask, visibleMilestonesCount))
DESCRIBE(DailyBonusDayRef, BASE(EntityRef) FIELDS(bonusRewards, lidTitle, regularRewards))
DESCRIBE(DailyBonusMilestoneRef, BASE(EntityRef) FIELDS(prefabPath, rewards))
DESCRIBE(ExtraDailyBonusRewardRef, BASE(InventoryRef) FIELDS(rewardConfigRef))
DESCRIBE(ExtraDailyBonusRewardConfigRef, BASE(ExtraRewardConfigBaseRef))

} // namespace Kvd::Features::DailyBonus::Reference
