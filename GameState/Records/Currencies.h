#pragma once
#include "Records/Inventory.h"

namespace Kvd::Features::Currency::Reference {

enum class CurrencyModifierType : int32_t { LimitExpand };

struct CurrencyRef : InventoryRef {
    bool canExceedLimit = false;
    int32_t countPerInterval = 0;
    Ref<InventoryRef> exchangePriceItemRef;
    List<int64_t> exchangeStepsLimits;
    List<int64_t> exchangeStepsPrices;
    String icon;
    String iconMany;
    int32_t interval = 0;
    int32_t limit = 0;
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
    int32_t rarityStarts = 0;
    Ref<ColorRef> rewardBackgroundColor;
    Ref<ColorRef> rewardTitleColor;
    Ref<ColorRef> textColor;
    Ref<ColorRef> zeroCountTextColor;
};

struct CurrencyModifierRef : EntityRef {
    Ref<ConditionRef> condition;
    Ref<CurrencyRef> currency;
    float modifierCoef = 0;
    CurrencyModifierType modifierType{};
};

} // namespace Kvd::Features::Currency::Reference

namespace Kvd::Features::ConditionRewards::Reference {

struct FillOutCurrencyInventoryRef : InventoryRef {
    Ref<CurrencyRef> currencyRef;
};

} // namespace Kvd::Features::ConditionRewards::Reference
