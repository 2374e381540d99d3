#pragma once
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Game.h"
#include "Records/InventoryRewards.h"

namespace Portable::Rules::Analytics {

enum class EcoSource : int32_t {
    Fuse,
    Upgrade,
    Gameplay,
    Disassemble,
    MysteryBox,
    LevelUp,
    Talent,
    Quest,
    Revive,
    Event_Revive,
    Interview,
    Discord,
    Hero_LevelUp,
    Store,
    StartGameplay,
    AfkReward,
    Iap,
    Ad,
    Conversion,
    BattlepassReward,
    PremiumBattlepassReward,
    DailyBonus,
    Hero_Evolution,
    Assembly,
    Event_Chest,
    PromoCode,
    Admin,
    Exchange_Event,
    Horde_Event,
    Unlock_Task,
    Common_Trials,
    Weekly_Trials,
    Quest_Region_Progress,
    Sub,
    Offerwall,
};

} // namespace Portable::Rules::Analytics

namespace Kvd::Features::ConditionRewards::Reference {

// Given each time the condition comes to be met.
struct ConditionRewardsRef : EntityRef {
    EcoSource analyticsEcoSource{};
    Ref<EntityRef> analyticsSourceRef;
    Ref<ConditionRef> conditionRef;
    bool isOneTime = false; // only the first time
    InventoryRewards rewards;
};

} // namespace Kvd::Features::ConditionRewards::Reference

namespace Kvd::Features::PromoCode::Reference {

struct PromoCodeFeatureConfigRef : EntityRef {
    String lidExpired;
    String lidInvalid;
    String lidOutOfStock;
    String lidSuccess;
    Ref<ColorRef> messageColorDefault;
    Ref<ColorRef> messageColorFail;
    Ref<ColorRef> messageColorSuccess;
};

} // namespace Kvd::Features::PromoCode::Reference

namespace Kvd::Features::GenericReward::Reference {

// Colours for rewards that have none of their own.
struct GenericRewardConfigRef : EntityRef {
    Ref<ColorRef> defaultBackgroundColor;
    Ref<ColorRef> defaultTitleColor;
};

} // namespace Kvd::Features::GenericReward::Reference

namespace Kvd::Features::MysteryBox::Reference {

// Colours of the mystery box's window, for rewards that have none of their own.
struct MysteryBoxRewardWindowConfigRef : EntityRef {
    Ref<ColorRef> defaultMysteryBoxBackgroundEffectColor;
    Ref<ColorRef> defaultMysteryBoxBackgroundMainColor;
};

} // namespace Kvd::Features::MysteryBox::Reference
