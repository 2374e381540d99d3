/*
 * Declares the tasks that count actions of the player, from cleared rooms to purchases and
 * challenges. A task's type says what is counted, and its fields, if it has any, narrow that down.
 * The shared part comes from GameplayTaskRef or ValueBasedTaskRef. The types are spread over
 * several namespaces, and their entries in the .cpp file use the same ones.
 */
#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Items.h"
#include "Records/Forward/Store.h"
#include "Records/Tasks.h"

namespace Kvd::Reference {

// Has no fields, like the tasks after it, so nothing here can limit it to a region or a boss.
struct ClearBossesRoomsTaskRef : GameplayTaskRef {};

struct ClearRoomsTaskRef : GameplayTaskRef {};

struct KillBossesTaskRef : GameplayTaskRef {};

struct KillEnemiesTaskRef : GameplayTaskRef {};

struct KillEnemiesWithHeadshotTaskRef : GameplayTaskRef {};

struct StartCampaignTaskRef : GameplayTaskRef {};

// Counts seconds.
struct TimeInGameplayTaskRef : GameplayTaskRef {};

// Unlike ClearRoomsTaskRef, it is tied to a challenge.
struct ClearChallengeRoomsTaskRef : GameplayTaskRef {
    Ref<ChallengeRef> challengeRef;
};

// Unlike KillEnemiesTaskRef, it names the bot that it is about.
struct KillBotTaskRef : GameplayTaskRef {
    Ref<BotAssemblyRef> botAssemblyRef;
};

struct StartGameplayTaskRef : GameplayTaskRef {
    // As the default is false, data that leaves it out doesn't count abandoned runs.
    bool needCountsAbandoned = false; // also runs that were given up
};

struct GameplayTypeRunCountTaskRef : GameplayTaskRef {
    // The enum is defined further down, so it has to be declared before this line. That
    // declaration must name int32_t too, as the two have to agree. The braces give 0, which is
    // All.
    RunCountType countType{};
    GameplayType gameplayType{};
};

} // namespace Kvd::Reference

namespace Kvd::Features::PlayerLevel::Reference {

struct PlayerLevelUpTaskRef : ValueBasedTaskRef {};

// Completes with a level of the player, not with a number of levels.
struct PlayerClaimedLevelTaskRef : ValueBasedTaskRef {};

} // namespace Kvd::Features::PlayerLevel::Reference

namespace Kvd::Advertising::Tasks::References {

struct WatchAdsTaskRef : ValueBasedTaskRef {};

} // namespace Kvd::Advertising::Tasks::References

namespace Kvd::Features::GameFlow::Tasks::Runtime::Reference {

struct ForceRegionSkipUsedTaskRef : ValueBasedTaskRef {};

} // namespace Kvd::Features::GameFlow::Tasks::Runtime::Reference

namespace Kvd::Features::Equipment::Reference {

struct FuseEquipmentTaskRef : ValueBasedTaskRef {};

struct UpgradeEquipmentTaskRef : ValueBasedTaskRef {};

} // namespace Kvd::Features::Equipment::Reference

namespace Kvd::Features::Conditions::Specific::Scripts::Reference {

// Has no gameplayType, so unlike GameplayTypeRunCountTaskRef it can't be limited to one.
struct GameplayCountTaskRef : ValueBasedTaskRef {
    RunCountType runCountType{};
};

} // namespace Kvd::Features::Conditions::Specific::Scripts::Reference

namespace Kvd::Tasks::Reference {

struct ReceiveCurrencyTaskRef : ValueBasedTaskRef {
    Ref<CurrencyRef> currencyRef;
};

struct SpendCurrencyTaskRef : ValueBasedTaskRef {
    Ref<CurrencyRef> currencyRef;
};

} // namespace Kvd::Tasks::Reference

namespace Portable::Reference {

// The values run from 0 to 4 in this order. Putting a new one in the middle would shift those
// after it, and a new first one would change the default of both tasks that use it.
enum class RunCountType : int32_t { All, WinTotal, WinInRow, LoseTotal, LoseInRow };

// Is about one product; the next two tasks take several products or whole categories.
struct StorePurchaseCountTaskRef : ValueBasedTaskRef {
    Ref<StoreProductRef> productRef;
};

struct StorePurchaseMultipleCountTaskRef : ValueBasedTaskRef {
    List<Ref<StoreProductRef>> productRefs;
};

struct StorePurchaseCategoryCountTaskRef : ValueBasedTaskRef {
    List<Ref<StoreCategoryRef>> categories;
};

// Picks quests by their pool, while QuestRewardClaimedTaskRef names a single quest.
struct CompleteQuestTaskRef : ValueBasedTaskRef {
    List<Ref<QuestPoolRef>> lookupPools; // empty for all
};

struct QuestRewardClaimedTaskRef : ValueBasedTaskRef {
    Ref<QuestRef> questRef;
};

} // namespace Portable::Reference

namespace Kvd::Challenge::Tasks::Reference {

struct StartChallengeTaskRef : ValueBasedTaskRef {
    List<Ref<ChallengeRef>> challenges;
};

// Narrower than StartChallengeTaskRef, as it lists difficulties and not their challenges.
struct StartChallengeDifficultyTaskRef : ValueBasedTaskRef {
    List<Ref<ChallengeDifficultyRef>> difficulties;
};

struct WinChallengeTaskRef : ValueBasedTaskRef {
    List<Ref<ChallengeRef>> challenges;
};

struct WinChallengeDifficultyTaskRef : ValueBasedTaskRef {
    List<Ref<ChallengeDifficultyRef>> difficulties;
};

} // namespace Kvd::Challenge::Tasks::Reference

namespace Kvd::Talents::Reference {

// Any must stay first, since a task that sets no type gets the value 0.
enum class TalentsType : int32_t { Any, Hero, Player };

struct PurchaseTalentsTaskRef : ValueBasedTaskRef {
    TalentsType talentsType{};
};

} // namespace Kvd::Talents::Reference

namespace Kvd::Features::Drop::Reference {

// Refers to collections of drops, not to the single drops in them.
struct RandomDropCollectionGiveCountTaskRef : ValueBasedTaskRef {
    List<Ref<RandomDropCollectionRef>> randomDropCollectionRefs;
};

} // namespace Kvd::Features::Drop::Reference
