#include "Records/FeatureConditions.h"

#include "Types/Describe.h"

namespace Kvd::ExchangeEvents::Rules {

DESCRIBE(ExchangeEventStatus, VALUES(Inactive, Active, LastCall))

} // namespace Kvd::ExchangeEvents::Rules

namespace Kvd::Features::HordeEvent::Rules {

DESCRIBE(HordeEventStatus, VALUES(Started, LastCall, Finished))

} // namespace Kvd::Features::HordeEvent::Rules

namespace Kvd::Conditions::Reference {

DESCRIBE(AfkRewardFeatureUnlockedConditionRef, BASE(ConditionRef))
DESCRIBE(BattlePassFeatureUnlockedConditionRef, BASE(ConditionRef))
DESCRIBE(ChallengeFeatureUnlockedConditionRef, BASE(ConditionRef))
DESCRIBE(EquipmentFeatureUnlockedConditionRef, BASE(ConditionRef))
DESCRIBE(TalentFeatureUnlockedConditionRef, BASE(ConditionRef))
DESCRIBE(BattlePassActiveConditionRef, BASE(ConditionRef) FIELDS(battlePassRef))
DESCRIBE(ChallengeGameplayStartedConditionRef, BASE(ComparisonConditionRef) FIELDS(challengeRef, count))
DESCRIBE(DailyBonusDaysConditionRef, BASE(ConditionRef) FIELDS(daysRef))
DESCRIBE(ExchangeEventStatusConditionRef, BASE(ConditionRef) FIELDS(eventRef, statuses))
DESCRIBE(ExchangeEventExchangeCountConditionRef, BASE(ComparisonConditionRef) FIELDS(count, eventRef, productRefs))
DESCRIBE(HordeEventPremiumPurchasedConditionRef, BASE(ConditionRef) FIELDS(eventRef))
DESCRIBE(HordeEventExchangeCountConditionRef, BASE(ComparisonConditionRef) FIELDS(count, eventRef, productRefs))
DESCRIBE(HordeEventPointsConditionRef, BASE(ComparisonConditionRef) FIELDS(count, eventRef))
DESCRIBE(TutorialMetaStepFinishedConditionRef, BASE(ConditionRef) FIELDS(tutorialMetaStepRef))

} // namespace Kvd::Conditions::Reference

namespace Portable::Reference {

DESCRIBE(QuestFeatureUnlockedConditionRef, BASE(ConditionRef))
DESCRIBE(TrialsFeatureUnlockedConditionRef, BASE(ConditionRef))
DESCRIBE(QuestActiveConditionRef, BASE(ConditionRef) FIELDS(questRef))
DESCRIBE(RandomDropQueueEmptyConditionRef, BASE(ConditionRef) FIELDS(randomDropQueueRef))

} // namespace Portable::Reference

namespace Kvd::Features::Trials::Reference {

DESCRIBE(CompleteTrialsChapterConditionRef, BASE(ConditionRef) FIELDS(chapterRef))

} // namespace Kvd::Features::Trials::Reference

namespace Kvd::Features::HordeEvent::Reference {

DESCRIBE(HordeEventStatusConditionRef, BASE(ConditionRef) FIELDS(eventRef, statuses))
DESCRIBE(HordeEventRunCountConditionRef, BASE(ComparisonConditionRef) FIELDS(count, countType, difficultyRef, eventRef))

} // namespace Kvd::Features::HordeEvent::Reference

namespace Kvd::Features::Leaderboards::Reference {

DESCRIBE(LeaderboardPointsConditionRef, BASE(ComparisonConditionRef) FIELDS(count, leaderboardRef))

} // namespace Kvd::Features::Leaderboards::Reference

namespace Kvd::Features::Schedule::Reference {

DESCRIBE(ScheduleConditionRef, BASE(ConditionRef) FIELDS(scheduleRef))

} // namespace Kvd::Features::Schedule::Reference

namespace Kvd::Features::Subscriptions::Reference {

DESCRIBE(SubscriptionActiveConditionRef, BASE(ConditionRef) FIELDS(payedOnly, subscriptionRef))

} // namespace Kvd::Features::Subscriptions::Reference

namespace Kvd::Features::PersistentToken::Reference {

DESCRIBE(PersistentTokenActiveConditionRef, BASE(ConditionRef) FIELDS(tokenRef))
DESCRIBE(PersistentTokenExpireSoonConditionRef, BASE(ConditionRef) FIELDS(tokenRef))
DESCRIBE(PersistentTokenInfiniteConditionRef, BASE(ConditionRef) FIELDS(tokenRef))

} // namespace Kvd::Features::PersistentToken::Reference
