/*
 * Lists the fields of the exchange events, which join quests, store categories, a currency and its
 * final exchange. One task ends the active period and a second the last call. If steps at costs
 * 100 and 200 give 10 and 30 of a reward, 150 gives 20.
 */
#include "Records/ExchangeEvents.h"

#include "Types/Describe.h"

namespace Kvd::ExchangeEvents::Reference {

// The values run from 0 to 4 and are no bit flags; both periods together need their own value. An
// unset mode is Never.
DESCRIBE(ExchangeTabBadgeActivityMode, VALUES(Never, Always, WhileActive, WhileLastCall, WhileActiveAndLastCall))

DESCRIBE(ExchangeEventRef,
    BASE(EntityRef) FIELDS(activePeriodCompleteTaskRef, additionalStartConditions, chestsQuestPoolRef,
        exchangeConfigRef, exchangeCurrencyRef, exchangeProductsCategoryRef, exchangeTabBadgeActivityMinCurrencyCount,
        exchangeTabBadgeActivityMode, lastCallPeriodCompleteTaskRef, offersCategoryRef, popupShowCountLimit,
        popupShowPeriod, questPoolRefs, scheduleRef, startCondition, visualRef))
DESCRIBE(ExchangeEventVisualRef,
    BASE(EntityRef) FIELDS(chestBackgroundGradientRef, chestImage, hudBackgroundColor, hudIcon, lidDescription, lidName,
        lidRulesDescription, lidRulesHeader, popupBackground, popupColorRef, popupImage, windowBackground))
DESCRIBE(ExchangeEventsCommonConfigRef, BASE(EntityRef) FIELDS(completeRewardTitle, completeWindowRef,
                                            lastCallWindowRef, questPoolNotificationMessages, rulesButtonLid))
DESCRIBE(ExchangeConfigRef, BASE(EntityRef) FIELDS(stepRefs))
DESCRIBE(ExchangeStepRef, BASE(EntityRef) FIELDS(costUpperBound, rewardsUpperBound))

} // namespace Kvd::ExchangeEvents::Reference
