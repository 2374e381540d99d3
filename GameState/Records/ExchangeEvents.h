#pragma once
#include "Records/Forward.h"

namespace Kvd::ExchangeEvents::Reference {

enum class ExchangeTabBadgeActivityMode : int32_t { Never, Always, WhileActive, WhileLastCall, WhileActiveAndLastCall };

struct ExchangeEventRef : EntityRef {
    Ref<TaskRef> activePeriodCompleteTaskRef;
    List<Ref<ConditionRef>> additionalStartConditions;
    Ref<QuestPoolRef> chestsQuestPoolRef;
    Ref<ExchangeConfigRef> exchangeConfigRef;
    Ref<CurrencyRef> exchangeCurrencyRef;
    Ref<StoreCategoryRef> exchangeProductsCategoryRef;
    int64_t exchangeTabBadgeActivityMinCurrencyCount = 0;
    ExchangeTabBadgeActivityMode exchangeTabBadgeActivityMode{};
    Ref<TaskRef> lastCallPeriodCompleteTaskRef;
    Ref<StoreCategoryRef> offersCategoryRef;
    int32_t popupShowCountLimit = 0;
    TimeSpan popupShowPeriod;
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
    Ref<GenericWindowRef> lastCallWindowRef;
    Map<Ref<QuestPoolRef>, String> questPoolNotificationMessages;
    String rulesButtonLid;
};

struct ExchangeConfigRef : EntityRef {
    List<Ref<ExchangeStepRef>> stepRefs;
};

struct ExchangeStepRef : EntityRef {
    int32_t costUpperBound = 0;
    Map<Ref<InventoryRef>, int32_t> rewardsUpperBound;
};

} // namespace Kvd::ExchangeEvents::Reference
