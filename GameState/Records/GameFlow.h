#pragma once
#include "Records/Inventory.h"

namespace Kvd::Features::Gameplay {

enum class GameResultStatus : int32_t { Win, Loose, Saved, Abandoned };

} // namespace Kvd::Features::Gameplay

namespace Kvd::GameFlow::Reference {

struct ExtraRewardConfigBaseRef : EntityRef {
    float coef = 0;
    List<Ref<InventoryRef>> itemsToGive;

protected:
    ExtraRewardConfigBaseRef() = default;
};

struct ExtraMatchRewardConfigBaseRef : ExtraRewardConfigBaseRef {
    List<GameResultStatus> availableForStatuses;

protected:
    ExtraMatchRewardConfigBaseRef() = default;
};

struct ExtraMatchRewardConditionConfigRef : ExtraMatchRewardConfigBaseRef {
    Ref<ConditionRef> condition;
};

struct ExtraMatchRewardProductConfigRef : ExtraMatchRewardConfigBaseRef {
    Ref<StoreProductRef> storeProduct;
};

struct ExtraMatchRewardRef : InventoryRef {
    Ref<ExtraMatchRewardConfigBaseRef> rewardConfigRef;
};

struct GameFlowConfigRef : EntityRef {
    Ref<ExtraMatchRewardProductConfigRef> adsExtraReward;
    Ref<ExtraMatchRewardConditionConfigRef> conditionExtraReward;
};

} // namespace Kvd::GameFlow::Reference
