#pragma once
#include "Records/Campaign.h"
#include "Records/Features.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Challenge::Reference {

enum class EnvironmentMode : int32_t { Default, Morning, Day, Evening, Night, Fog, Rain };

struct ChallengeRef : EntityRef {
    Ref<ReviveRef> adsRevive;
    Ref<AllAbilitiesRef> allAbilitiesForAds;
    String buttonIcon;
    Ref<ReviveRef> commonRevive;
    Ref<CurrencyRef> currency;
    List<Ref<ChallengeDifficultyRef>> difficulties;
    Ref<WaitNextPeriodTaskRef> expireTask;
    InventoryItemsPrice gameplayPrice;
    InventoryRewards refreshItems;
    int32_t rerollAbilitiesLimit = 0;
    Ref<ConditionRef> startConditionRef;
    Ref<ReviveRef> subscriptionRevive;
    Ref<ReviveRef> superRevive;
    int32_t tryCount = 0;
};

struct ChallengeDifficultyRef : EntityRef {
    Ref<ChallengeRef> challengeRef;
    String icon;
    String lidTitle;
    List<Ref<MutatorCollectionRef>> mutatorCollections;
    int32_t negativeMutatorCount = 0;
    Ref<TaskRef> openTask;
    int32_t order = 0;
    List<Ref<ChallengeRegionRef>> regionRefs;
    InventoryRewards rewards;
};

struct ChallengeFeatureConfigRef : LockableFeatureConfigRef {
    int32_t activeChallengeLimit = 0;
    Ref<GenericWindowRef> challengeExpiredWindow;
    Ref<DlcGateRef> dlcGate;
    bool killSwitch = false;
    String lidChallengeClaimRewards;
    String lidChallengeExpiredRewards;
    String lidFeatureLocked;
    String lidNoAnyChallengeActive;
};

struct MutatorRef : EntityRef {
    String activeIcon;
    EnvironmentMode environmentMode{};
    bool isPositive = false;
    LocalizedStringId lidDescription;
    List<Ref<ModifierRef>> modifiers;
    Ref<WeaponRef> overrideWeaponRef;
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
