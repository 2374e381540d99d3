#pragma once
#include "Records/Features.h"
#include "Records/Forward/Events.h"
#include "Records/Forward/Store.h"
#include "Records/Inventory.h"

namespace Kvd::BattlePass::Reference {

// Rewards for what the player does in a season.
struct BattlePassRef : EntityRef {
    Ref<QuestPoolRef> dailyQuestPool;
    Ref<BattlePassRewardItemRef> finestReward;
    String hudBackground; // not used
    String icon;
    String iconBig;
    String iconColor; // not used
    String iconSmall;
    String introWindowContentPrefabPath;
    bool isMainRewardButtonVisible = false;
    List<Ref<BattlePassLevelBoostRef>> levelBoostItems;
    LocalizedStringId lidMainRewardButtonLabel;
    LocalizedStringId lidPeriod;
    LocalizedStringId lidTooltip;
    String mainWindowBackgroundImagePath;
    List<Ref<BattlePassMilestoneRef>> milestones; // the easiest first
    String outroWindowContentPrefabPath;
    List<Ref<BattlePassPremiumBoostRef>> premiumBoostItems;
    Ref<ScheduleRef> scheduleRef; // its seasons
    String title;
    List<Ref<QuestPoolRef>> weeklyQuestPools;
    Ref<CurrencyRef> xpCurrency; // currency whose amount is the progress
};

struct BattlePassMilestoneRef : EntityRef {
    List<Ref<BattlePassRewardItemRef>> commonRewards;
    bool isPrimary = false;                            // shown as the next goal
    List<Ref<BattlePassRewardItemRef>> premiumRewards; // for owners of the premium
    int32_t targetProgress = 0; // progress since the start of the pass with which the next milestone is reached
};

struct BattlePassRewardItemRef : EntityRef {
    int32_t count = 0;
    Ref<InventoryRef> reward;
};

// Buys levels of the pass.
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

// Gives the premium of a pass.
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
    String timerAlias; // where the time left stands in the text of lidStartsInTimer
};

} // namespace Kvd::BattlePass::Reference
