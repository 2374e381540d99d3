#include "Records/BattlePass.h"

#include "Types/Describe.h"

namespace Kvd::BattlePass::Reference {

DESCRIBE(BattlePassRef,
    BASE(EntityRef) FIELDS(dailyQuestPool, finestReward, hudBackground, icon, iconBig, iconColor, iconSmall,
        introWindowContentPrefabPath, isMainRewardButtonVisible, levelBoostItems, lidMainRewardButtonLabel, lidPeriod,
        lidTooltip, mainWindowBackgroundImagePath, milestones, outroWindowContentPrefabPath, premiumBoostItems,
        scheduleRef, title, weeklyQuestPools, xpCurrency))
DESCRIBE(BattlePassMilestoneRef, BASE(EntityRef) FIELDS(commonRewards, isPrimary, premiumRewards, targetProgress))
DESCRIBE(BattlePassRewardItemRef, BASE(EntityRef) FIELDS(count, reward))
DESCRIBE(BattlePassLevelBoostRef, BASE(EntityRef) FIELDS(contentPrefabPath, storeProduct, titleBackColor))
DESCRIBE(BattlePassPremiumBoostRef, BASE(EntityRef) FIELDS(checkboxes, plus, storeProduct))
DESCRIBE(BattlePassPremiumCheckboxRef, BASE(EntityRef) FIELDS(isChecked, lidTitle))
DESCRIBE(BattlePassPremiumRef, BASE(InventoryRef) FIELDS(icon, lidName, targetBattlePass))
DESCRIBE(BattlePassFeatureConfigRef, BASE(LockableFeatureConfigRef) FIELDS(lidBattlePassPeriod, lidCantBuyLevelsBoost,
                                         lidFeatureLocked, lidNoAnyBattlePassActive, lidPeriodFormat, lidRewardsTitle,
                                         lidStartsInTimer, showOnLandingCondition, timerAlias))

} // namespace Kvd::BattlePass::Reference
