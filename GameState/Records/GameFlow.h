#pragma once
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Store.h"
#include "Records/Inventory.h"

namespace Kvd::Features::Gameplay {

enum class GameResultStatus : int32_t { Win, Loose, Saved, Abandoned };

} // namespace Kvd::Features::Gameplay

namespace Kvd::GameFlow::Reference {

// Gives a part of an earlier reward once more.
struct ExtraRewardConfigBaseRef : EntityRef {
    float coef = 0;
    List<Ref<InventoryRef>> itemsToGive; // the only items that are given once more

protected:
    ExtraRewardConfigBaseRef() = default;
};

// Gives an extra reward for the last run.
struct ExtraMatchRewardConfigBaseRef : ExtraRewardConfigBaseRef {
    List<GameResultStatus> availableForStatuses; // how the run must have ended

protected:
    ExtraMatchRewardConfigBaseRef() = default;
};

// Given when a condition comes to be met.
struct ExtraMatchRewardConditionConfigRef : ExtraMatchRewardConfigBaseRef {
    Ref<ConditionRef> condition;
};

// Given for a purchase, such as an advert.
struct ExtraMatchRewardProductConfigRef : ExtraMatchRewardConfigBaseRef {
    Ref<StoreProductRef> storeProduct;
};

// The item by which the extra reward is granted.
struct ExtraMatchRewardRef : InventoryRef {
    Ref<ExtraMatchRewardConfigBaseRef> rewardConfigRef;
};

// The extra rewards after a run.
struct GameFlowConfigRef : EntityRef {
    Ref<ExtraMatchRewardProductConfigRef> adsExtraReward;
    Ref<ExtraMatchRewardConditionConfigRef> conditionExtraReward;
};

} // namespace Kvd::GameFlow::Reference
