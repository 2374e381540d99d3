#pragma once
#include "Records/Features.h"
#include "Records/Forward/Combat.h"
#include "Records/Forward/Events.h"
#include "Records/Forward/Rooms.h"
#include "Records/Forward/Store.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Features::Trials::Reference {

struct TrialsFeatureConfigRef : LockableFeatureConfigRef {
    List<Ref<TrialsChapterRef>> activeChapters;
    Ref<CurrencyRef> analyticsCurrency;
    Ref<DlcGateRef> dlcGate;
    String lidAutoClaimExpired;
    String lidCompletePreviousSectorHint;
    String lidFeatureLocked;
    String lidSectorClaimRewardsTitle;
    Ref<StoreCategoryRef> storeCategoryRef;
    Ref<GenericWindowRef> trialsUpdateWindow;
};

// Sectors that change from time to time.
struct TrialsChapterRef : EntityRef {
    int32_t daysSectorsUpdatePeriod = 0;
    String lidLockedMessage;
    String lidTitle;
    List<Ref<TrialsSectorCollectionRef>> sectorCollections; // by turns
    Ref<ConditionRef> unlockCondition;
    Ref<TaskRef> updateTask; // when it completes, the sectors change
};

struct TrialsSectorCollectionRef : EntityRef {
    List<Ref<TrialsSectorRef>> sectors;
};

struct TrialsSectorRef : EntityRef {
    Ref<ReviveRef> adsRevive;
    Ref<AllAbilitiesRef> allAbilitiesForAds;
    Ref<ReviveRef> commonRevive;
    EnvironmentMode environmentMode{};
    InventoryItemsPrice gameplayPrice;
    bool isGameplayEnabled = false;
    String lidTitle;
    List<Ref<MutatorRef>> mutators;
    String prefabPath;
    Ref<RegionRef> regionRef;
    int32_t rerollAbilitiesLimit = 0; // most rerolls in one run; 0 is no limit
    InventoryRewards rewards;
    Ref<ReviveRef> subscriptionRevive;
    Ref<ReviveRef> superRevive;
};

} // namespace Kvd::Features::Trials::Reference
