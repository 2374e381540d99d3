#pragma once
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Events.h"
#include "Records/Forward/Game.h"
#include "Records/Forward/Items.h"
#include "Records/Forward/Store.h"

namespace Kvd::ExchangeEvents::Reference {

enum class ExchangeTabBadgeActivityMode : int32_t { Never, Always, WhileActive, WhileLastCall, WhileActiveAndLastCall };

// Quests that earn a currency, a store for it, and an exchange of what is left at the end.
struct ExchangeEventRef : EntityRef {
    Ref<TaskRef> activePeriodCompleteTaskRef; // when it completes, the last call begins
    List<Ref<ConditionRef>> additionalStartConditions;
    Ref<QuestPoolRef> chestsQuestPoolRef;
    Ref<ExchangeConfigRef> exchangeConfigRef; // none: what is left is lost
    Ref<CurrencyRef> exchangeCurrencyRef;
    Ref<StoreCategoryRef> exchangeProductsCategoryRef;
    int64_t exchangeTabBadgeActivityMinCurrencyCount = 0; // 0: something can be bought
    ExchangeTabBadgeActivityMode exchangeTabBadgeActivityMode{};
    Ref<TaskRef> lastCallPeriodCompleteTaskRef; // when it completes, the event is over
    Ref<StoreCategoryRef> offersCategoryRef;
    int32_t popupShowCountLimit = 0;
    TimeSpan popupShowPeriod; // time from one showing of the popup to the next
    List<Ref<QuestPoolRef>> questPoolRefs;
    Ref<ScheduleRef> scheduleRef;
    Ref<ConditionRef> startCondition;
    Ref<ExchangeEventVisualRef> visualRef;
};

struct ExchangeEventVisualRef : EntityRef {
    Ref<GradientRef> chestBackgroundGradientRef;
    String chestImage;
    Ref<ColorRef> hudBackgroundColor;
    String hudIcon;
    String lidDescription;
    String lidName;
    String lidRulesDescription;
    String lidRulesHeader;
    String popupBackground;
    Ref<ColorRef> popupColorRef;
    String popupImage;
    String windowBackground;
};

struct ExchangeEventsCommonConfigRef : EntityRef {
    String completeRewardTitle;
    Ref<GenericWindowRef> completeWindowRef;
    Ref<GenericWindowRef> lastCallWindowRef; // has a parameter timeLeft
    Map<Ref<QuestPoolRef>, String> questPoolNotificationMessages;
    String rulesButtonLid;
};

// Turns all that is left of a currency into rewards.
struct ExchangeConfigRef : EntityRef {
    List<Ref<ExchangeStepRef>> stepRefs; // the cheapest first; between two steps the counts rise evenly
};

struct ExchangeStepRef : EntityRef {
    int32_t costUpperBound = 0; // amount of the currency that gives the full counts of rewardsUpperBound
    Map<Ref<InventoryRef>, int32_t> rewardsUpperBound;
};

} // namespace Kvd::ExchangeEvents::Reference
