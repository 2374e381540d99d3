#pragma once
#include "Records/Features.h"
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

struct TrialsChapterRef : EntityRef {
    int32_t daysSectorsUpdatePeriod = 0;
    String lidLockedMessage;
    String lidTitle;
    List<Ref<TrialsSectorCollectionRef>> sectorCollections;
    Ref<ConditionRef> unlockCondition;
    Ref<TaskRef> updateTask;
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
    int32_t rerollAbilitiesLimit = 0;
    InventoryRewards rewards;
    Ref<ReviveRef> subscriptionRevive;
    Ref<ReviveRef> superRevive;
};

} // namespace Kvd::Features::Trials::Reference
