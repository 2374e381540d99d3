#pragma once
#include "Records/Forward/Conditions.h"
#include "Records/Inventory.h"

namespace Kvd::Features::Currency::Reference {

enum class CurrencyModifierType : int32_t { LimitExpand };

struct CurrencyRef : InventoryRef {
    bool canExceedLimit = false;            // what is given may raise the amount above the limit
    int32_t countPerInterval = 0;           // amount that comes back by itself in each interval
    Ref<InventoryRef> exchangePriceItemRef; // what it can be bought for
    List<int64_t> exchangeStepsLimits;      // amounts, rising
    List<int64_t> exchangeStepsPrices;      // one for each amount
    String icon;
    String iconMany;
    int32_t interval = 0; // seconds until countPerInterval comes back; 0 is never
    int32_t limit = 0;    // most that the player can have; 0 is no limit
    LocalizedStringId locDescription;
    LocalizedStringId locName;
    List<Ref<CurrencyModifierRef>> modifiers;
    Ref<CurrencyRarityRef> rarity;
    bool shouldPlaySfxWhenChanged = false;
    bool showLimit = false;
};

struct CurrencyRarityRef : EntityRef {
    Ref<ColorRef> color;
    Ref<ColorRef> mysteryBoxBackgroundEffectColor;
    Ref<ColorRef> mysteryBoxBackgroundMainColor;
    int32_t rarityStarts = 0; // more stars are rarer
    Ref<ColorRef> rewardBackgroundColor;
    Ref<ColorRef> rewardTitleColor;
    Ref<ColorRef> textColor;
    Ref<ColorRef> zeroCountTextColor;
};

// Changes a currency while its condition is met.
struct CurrencyModifierRef : EntityRef {
    Ref<ConditionRef> condition;
    Ref<CurrencyRef> currency;
    float modifierCoef = 0; // part of the limit that is added to it
    CurrencyModifierType modifierType{};
};

} // namespace Kvd::Features::Currency::Reference

namespace Kvd::Features::ConditionRewards::Reference {

// Gives as much of a currency as there is room for.
struct FillOutCurrencyInventoryRef : InventoryRef {
    Ref<CurrencyRef> currencyRef;
};

} // namespace Kvd::Features::ConditionRewards::Reference
