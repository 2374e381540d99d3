/*
 * Describes currencies, their rarities and modifiers. A currency lists its modifiers, and each
 * modifier points back to its currency.
 */
#include "Records/Currencies.h"

#include "Types/Describe.h"

namespace Kvd::Features::Currency::Reference {

// With a limit of 20 and a modifierCoef of 0.5, LimitExpand adds 10 and makes the limit 30.
DESCRIBE(CurrencyModifierType, VALUES(LimitExpand))

DESCRIBE(CurrencyRef, BASE(InventoryRef) FIELDS(canExceedLimit, countPerInterval, exchangePriceItemRef,
                          exchangeStepsLimits, exchangeStepsPrices, icon, iconMany, interval, limit, locDescription,
                          locName, modifiers, rarity, shouldPlaySfxWhenChanged, showLimit))
DESCRIBE(
    CurrencyRarityRef, BASE(EntityRef) FIELDS(color, mysteryBoxBackgroundEffectColor, mysteryBoxBackgroundMainColor,
                           rarityStarts, rewardBackgroundColor, rewardTitleColor, textColor, zeroCountTextColor))
DESCRIBE(CurrencyModifierRef, BASE(EntityRef) FIELDS(condition, currency, modifierCoef, modifierType))

} // namespace Kvd::Features::Currency::Reference

namespace Kvd::Features::ConditionRewards::Reference {

// With 12 held and room for 30, it gives 18.
DESCRIBE(FillOutCurrencyInventoryRef, BASE(InventoryRef) FIELDS(currencyRef))

} // namespace Kvd::Features::ConditionRewards::Reference
