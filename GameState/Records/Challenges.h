#pragma once
#include "Records/Campaign.h"
#include "Records/Features.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Challenge::Reference {

enum class EnvironmentMode : int32_t { Default, Morning, Day, Evening, Night, Fog, Rain };

// Runs with difficulties that open one after the other.
struct ChallengeRef : EntityRef {
    Ref<ReviveRef> adsRevive;
    Ref<AllAbilitiesRef> allAbilitiesForAds;
    String buttonIcon;
    Ref<ReviveRef> commonRevive;
    Ref<CurrencyRef> currency;
    List<Ref<ChallengeDifficultyRef>> difficulties; // the easiest first
    Ref<WaitNextPeriodTaskRef> expireTask;          // when it completes, the challenge is over
    InventoryItemsPrice gameplayPrice;
    InventoryRewards refreshItems;    // given at each start
    int32_t rerollAbilitiesLimit = 0; // most rerolls in one run; 0 is no limit
    Ref<ConditionRef> startConditionRef;
    Ref<ReviveRef> subscriptionRevive;
    Ref<ReviveRef> superRevive;
    int32_t tryCount = 0; // 0 is no limit
};

struct ChallengeDifficultyRef : EntityRef {
    Ref<ChallengeRef> challengeRef;
    String icon;
    String lidTitle;
    List<Ref<MutatorCollectionRef>> mutatorCollections; // one of them is drawn
    int32_t negativeMutatorCount = 0;
    Ref<TaskRef> openTask; // not used
    int32_t order = 0;
    List<Ref<ChallengeRegionRef>> regionRefs; // the last whose condition is met
    InventoryRewards rewards;
};

struct ChallengeFeatureConfigRef : LockableFeatureConfigRef {
    int32_t activeChallengeLimit = 0; // most challenges that are open at a time
    Ref<GenericWindowRef> challengeExpiredWindow;
    Ref<DlcGateRef> dlcGate;
    bool killSwitch = false; // the feature is off
    String lidChallengeClaimRewards;
    String lidChallengeExpiredRewards;
    String lidFeatureLocked;
    String lidNoAnyChallengeActive;
};

// Changes the rules of a run.
struct MutatorRef : EntityRef {
    String activeIcon;
    EnvironmentMode environmentMode{};
    bool isPositive = false; // helps the player
    LocalizedStringId lidDescription;
    List<Ref<ModifierRef>> modifiers;
    Ref<WeaponRef> overrideWeaponRef; // instead of the sidearm
};

struct MutatorCollectionRef : EntityRef {
    List<Ref<MutatorRef>> mutators;
};

} // namespace Kvd::Challenge::Reference

namespace Portable::Reference {

struct ChallengeRegionRef : RegionRef {
    Map<Ref<ElementalDamageTagRef>, int32_t> challengeElementalTags;
    Ref<ConditionRef> enableCondition;
};

} // namespace Portable::Reference
