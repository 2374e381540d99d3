#pragma once
#include "Records/Conditions.h"

namespace Kvd::ExchangeEvents::Rules {

enum class ExchangeEventStatus : int32_t { Inactive, Active, LastCall };

} // namespace Kvd::ExchangeEvents::Rules

namespace Kvd::Features::HordeEvent::Rules {

enum class HordeEventStatus : int32_t { Started, LastCall, Finished };

} // namespace Kvd::Features::HordeEvent::Rules

namespace Kvd::Conditions::Reference {

struct AfkRewardFeatureUnlockedConditionRef : ConditionRef {};

struct BattlePassFeatureUnlockedConditionRef : ConditionRef {};

struct ChallengeFeatureUnlockedConditionRef : ConditionRef {};

struct EquipmentFeatureUnlockedConditionRef : ConditionRef {};

struct TalentFeatureUnlockedConditionRef : ConditionRef {};

struct BattlePassActiveConditionRef : ConditionRef {
    Ref<BattlePassRef> battlePassRef;
};

struct ChallengeGameplayStartedConditionRef : ComparisonConditionRef {
    Ref<ChallengeRef> challengeRef;
    int32_t count = 0;
};

struct DailyBonusDaysConditionRef : ConditionRef {
    List<Ref<DailyBonusDayRef>> daysRef;
};

struct ExchangeEventStatusConditionRef : ConditionRef {
    Ref<ExchangeEventRef> eventRef;
    List<ExchangeEventStatus> statuses;
};

struct ExchangeEventExchangeCountConditionRef : ComparisonConditionRef {
    int32_t count = 0;
    Ref<ExchangeEventRef> eventRef;
    List<Ref<StoreProductRef>> productRefs;
};

struct HordeEventPremiumPurchasedConditionRef : ConditionRef {
    Ref<HordeEventRef> eventRef;
};

struct HordeEventExchangeCountConditionRef : ComparisonConditionRef {
    int32_t count = 0;
    Ref<HordeEventRef> eventRef;
    List<Ref<StoreProductRef>> productRefs;
};

struct HordeEventPointsConditionRef : ComparisonConditionRef {
    int64_t count = 0;
    Ref<HordeEventRef> eventRef;
};

struct TutorialMetaStepFinishedConditionRef : ConditionRef {
    Ref<TutorialMetaStepRef> tutorialMetaStepRef;
};

} // namespace Kvd::Conditions::Reference

namespace Portable::Reference {

struct QuestFeatureUnlockedConditionRef : ConditionRef {};

struct TrialsFeatureUnlockedConditionRef : ConditionRef {};

struct QuestActiveConditionRef : ConditionRef {
    Ref<QuestRef> questRef;
};

struct RandomDropQueueEmptyConditionRef : ConditionRef {
    Ref<RandomDropQueueRef> randomDropQueueRef;
};

} // namespace Portable::Reference

namespace Kvd::Features::Trials::Reference {

struct CompleteTrialsChapterConditionRef : ConditionRef {
    Ref<TrialsChapterRef> chapterRef;
};

} // namespace Kvd::Features::Trials::Reference

namespace Kvd::Features::HordeEvent::Reference {

struct HordeEventStatusConditionRef : ConditionRef {
    Ref<HordeEventRef> eventRef;
    List<HordeEventStatus> statuses;
};

struct HordeEventRunCountConditionRef : ComparisonConditionRef {
    int32_t count = 0;
    RunCountType countType{};
    Ref<HordeEventDifficultyRef> difficultyRef;
    Ref<HordeEventRef> eventRef;
};

} // namespace Kvd::Features::HordeEvent::Reference

namespace Kvd::Features::Leaderboards::Reference {

struct LeaderboardPointsConditionRef : ComparisonConditionRef {
    int32_t count = 0;
    Ref<LeaderboardRef> leaderboardRef;
};

} // namespace Kvd::Features::Leaderboards::Reference

namespace Kvd::Features::Schedule::Reference {

struct ScheduleConditionRef : ConditionRef {
    Ref<ScheduleRef> scheduleRef;
};

} // namespace Kvd::Features::Schedule::Reference

namespace Kvd::Features::Subscriptions::Reference {

struct SubscriptionActiveConditionRef : ConditionRef {
    bool payedOnly = false;
    Ref<SubscriptionRef> subscriptionRef;
};

} // namespace Kvd::Features::Subscriptions::Reference

namespace Kvd::Features::PersistentToken::Reference {

struct PersistentTokenActiveConditionRef : ConditionRef {
    Ref<PersistentTokenRef> tokenRef;
};

struct PersistentTokenExpireSoonConditionRef : ConditionRef {
    Ref<PersistentTokenRef> tokenRef;
};

struct PersistentTokenInfiniteConditionRef : ConditionRef {
    Ref<PersistentTokenRef> tokenRef;
};

} // namespace Kvd::Features::PersistentToken::Reference
