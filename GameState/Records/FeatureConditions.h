#pragma once
#include "Records/Conditions.h"
#include "Records/Forward/Events.h"
#include "Records/Forward/Game.h"
#include "Records/Forward/Items.h"
#include "Records/Forward/Store.h"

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

// Today is one of these days.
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
    List<Ref<StoreProductRef>> productRefs; // products whose purchases count
};

struct HordeEventPremiumPurchasedConditionRef : ConditionRef {
    Ref<HordeEventRef> eventRef;
};

struct HordeEventExchangeCountConditionRef : ComparisonConditionRef {
    int32_t count = 0;
    Ref<HordeEventRef> eventRef;
    List<Ref<StoreProductRef>> productRefs; // products whose purchases count
};

// The player's points in the event, or 0 when it isn't running.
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

// The quest has started.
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

// Compares the status of a Late Shift event. Without such an event the status is Finished.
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

// A period of the schedule is running.
struct ScheduleConditionRef : ConditionRef {
    Ref<ScheduleRef> scheduleRef;
};

} // namespace Kvd::Features::Schedule::Reference

namespace Kvd::Features::Subscriptions::Reference {

struct SubscriptionActiveConditionRef : ConditionRef {
    bool payedOnly = false; // it must also be paid for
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

// The player has the token for good.
struct PersistentTokenInfiniteConditionRef : ConditionRef {
    Ref<PersistentTokenRef> tokenRef;
};

} // namespace Kvd::Features::PersistentToken::Reference
