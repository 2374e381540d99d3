/*
 * Describes the tasks that count what the player does. Tasks about runs and combat build on
 * GameplayTaskRef, the others on ValueBasedTaskRef. Most add no field or a single one that narrows
 * what counts, and what they share is left to the entries of their bases.
 */
#include "Records/CounterTasks.h"

#include "Types/Describe.h"

namespace Kvd::Reference {

// The entries without FIELDS differ from each other by type alone. The last ones add a filter,
// such as a challenge, a bot or a type of gameplay.
DESCRIBE(ClearBossesRoomsTaskRef, BASE(GameplayTaskRef))
DESCRIBE(ClearRoomsTaskRef, BASE(GameplayTaskRef))
DESCRIBE(KillBossesTaskRef, BASE(GameplayTaskRef))
DESCRIBE(KillEnemiesTaskRef, BASE(GameplayTaskRef))
DESCRIBE(KillEnemiesWithHeadshotTaskRef, BASE(GameplayTaskRef))
DESCRIBE(StartCampaignTaskRef, BASE(GameplayTaskRef))
DESCRIBE(TimeInGameplayTaskRef, BASE(GameplayTaskRef))
DESCRIBE(ClearChallengeRoomsTaskRef, BASE(GameplayTaskRef) FIELDS(challengeRef))
DESCRIBE(KillBotTaskRef, BASE(GameplayTaskRef) FIELDS(botAssemblyRef))
DESCRIBE(StartGameplayTaskRef, BASE(GameplayTaskRef) FIELDS(needCountsAbandoned))
DESCRIBE(GameplayTypeRunCountTaskRef, BASE(GameplayTaskRef) FIELDS(countType, gameplayType))

} // namespace Kvd::Reference

namespace Kvd::Features::PlayerLevel::Reference {

// Both have the same shape, but a level reached and a number of level-ups are different goals, so
// they stay separate types.
DESCRIBE(PlayerLevelUpTaskRef, BASE(ValueBasedTaskRef))
DESCRIBE(PlayerClaimedLevelTaskRef, BASE(ValueBasedTaskRef))

} // namespace Kvd::Features::PlayerLevel::Reference

namespace Kvd::Advertising::Tasks::References {

// The namespace ends in References, not Reference, and has to match the header.
DESCRIBE(WatchAdsTaskRef, BASE(ValueBasedTaskRef))

} // namespace Kvd::Advertising::Tasks::References

namespace Kvd::Features::GameFlow::Tasks::Runtime::Reference {

// Has no filter of its own.
DESCRIBE(ForceRegionSkipUsedTaskRef, BASE(ValueBasedTaskRef))

} // namespace Kvd::Features::GameFlow::Tasks::Runtime::Reference

namespace Kvd::Features::Equipment::Reference {

// Neither names a piece of equipment, so they can't be limited to one here.
DESCRIBE(FuseEquipmentTaskRef, BASE(ValueBasedTaskRef))
DESCRIBE(UpgradeEquipmentTaskRef, BASE(ValueBasedTaskRef))

} // namespace Kvd::Features::Equipment::Reference

namespace Kvd::Features::Conditions::Specific::Scripts::Reference {

// A task that shares its namespace with a condition. It builds on ValueBasedTaskRef, while
// GameplayTypeRunCountTaskRef also takes a RunCountType but builds on GameplayTaskRef.
DESCRIBE(GameplayCountTaskRef, BASE(ValueBasedTaskRef) FIELDS(runCountType))

} // namespace Kvd::Features::Conditions::Specific::Scripts::Reference

namespace Kvd::Tasks::Reference {

// Both hold the same field, so the type alone tells receiving from spending.
DESCRIBE(ReceiveCurrencyTaskRef, BASE(ValueBasedTaskRef) FIELDS(currencyRef))
DESCRIBE(SpendCurrencyTaskRef, BASE(ValueBasedTaskRef) FIELDS(currencyRef))

} // namespace Kvd::Tasks::Reference

namespace Portable::Reference {

// The order has to stay that of the header, where All is 0 and LoseInRow is 4.
DESCRIBE(RunCountType, VALUES(All, WinTotal, WinInRow, LoseTotal, LoseInRow))

DESCRIBE(StorePurchaseCountTaskRef, BASE(ValueBasedTaskRef) FIELDS(productRef))
DESCRIBE(StorePurchaseMultipleCountTaskRef, BASE(ValueBasedTaskRef) FIELDS(productRefs))
DESCRIBE(StorePurchaseCategoryCountTaskRef, BASE(ValueBasedTaskRef) FIELDS(categories))
DESCRIBE(CompleteQuestTaskRef, BASE(ValueBasedTaskRef) FIELDS(lookupPools))
DESCRIBE(QuestRewardClaimedTaskRef, BASE(ValueBasedTaskRef) FIELDS(questRef))

} // namespace Portable::Reference

namespace Kvd::Challenge::Tasks::Reference {

// Starting and winning each have one task for whole challenges and one for single difficulties.
DESCRIBE(StartChallengeTaskRef, BASE(ValueBasedTaskRef) FIELDS(challenges))
DESCRIBE(StartChallengeDifficultyTaskRef, BASE(ValueBasedTaskRef) FIELDS(difficulties))
DESCRIBE(WinChallengeTaskRef, BASE(ValueBasedTaskRef) FIELDS(challenges))
DESCRIBE(WinChallengeDifficultyTaskRef, BASE(ValueBasedTaskRef) FIELDS(difficulties))

} // namespace Kvd::Challenge::Tasks::Reference

namespace Kvd::Talents::Reference {

// Any comes first and is therefore the default.
DESCRIBE(TalentsType, VALUES(Any, Hero, Player))

DESCRIBE(PurchaseTalentsTaskRef, BASE(ValueBasedTaskRef) FIELDS(talentsType))

} // namespace Kvd::Talents::Reference

namespace Kvd::Features::Drop::Reference {

// Takes a list, so one task can cover several collections.
DESCRIBE(RandomDropCollectionGiveCountTaskRef, BASE(ValueBasedTaskRef) FIELDS(randomDropCollectionRefs))

} // namespace Kvd::Features::Drop::Reference
