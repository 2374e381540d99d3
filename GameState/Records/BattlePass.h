#pragma once
#include "Records/Features.h"
#include "Records/Inventory.h"

namespace Kvd::BattlePass::Reference {

struct BattlePassRef : EntityRef {
    Ref<QuestPoolRef> dailyQuestPool;
    Ref<BattlePassRewardItemRef> finestReward;
    String hudBackground;
    String icon;
    String iconBig;
    String iconColor;
    String iconSmall;
    String introWindowContentPrefabPath;
    bool isMainRewardButtonVisible = false;
    List<Ref<BattlePassLevelBoostRef>> levelBoostItems;
    LocalizedStringId lidMainRewardButtonLabel;
    LocalizedStringId lidPeriod;
    LocalizedStringId lidTooltip;
    String mainWindowBackgroundImagePath;
    List<Ref<BattlePassMilestoneRef>> milestones;
    String outroWindowContentPrefabPath;
    List<Ref<BattlePassPremiumBoostRef>> premiumBoostItems;
    Ref<ScheduleRef> scheduleRef;
    String title;
    List<Ref<QuestPoolRef>> weeklyQuestPools;
    Ref<CurrencyRef> xpCurrency;
};

struct BattlePassMilestoneRef : EntityRef {
    List<Ref<BattlePassRewardItemRef>> commonRewards;
    bool isPrimary = false;
    List<Ref<BattlePassRewardItemRef>> premiumRewards;
    int32_t targetProgress = 0;
};

struct BattlePassRewardItemRef : EntityRef {
    int32_t count = 0;
    Ref<InventoryRef> reward;
};

struct BattlePassLevelBoostRef : EntityRef {
    String contentPrefabPath;
    Ref<StoreProductRef> storeProduct;
    String titleBackColor;
};

struct BattlePassPremiumBoostRef : EntityRef {
    List<Ref<BattlePassPremiumCheckboxRef>> checkboxes;
    bool plus = false;
    Ref<StoreProductRef> storeProduct;
};

struct BattlePassPremiumCheckboxRef : EntityRef {
    bool isChecked = false;
    String lidTitle;
};

struct BattlePassPremiumRef : InventoryRef {
    String icon;
    LocalizedStringId lidName;
    Ref<BattlePassRef> targetBattlePass;
};

struct BattlePassFeatureConfigRef : LockableFeatureConfigRef {
    LocalizedStringId lidBattlePassPeriod;
    LocalizedStringId lidCantBuyLevelsBoost;
    LocalizedStringId lidFeatureLocked;
    LocalizedStringId lidNoAnyBattlePassActive;
    LocalizedStringId lidPeriodFormat;
    LocalizedStringId lidRewardsTitle;
    LocalizedStringId lidStartsInTimer;
    Ref<ConditionRef> showOnLandingCondition;
    String timerAlias;
};

} // namespace Kvd::BattlePass::Reference
