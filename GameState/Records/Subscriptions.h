#pragma once
#include "Records/Inventory.h"
#include "Records/InventoryRewards.h"
#include "Records/Prices.h"

namespace Kvd::Features::Subscriptions::Reference {

struct SubscriptionsConfigRef : EntityRef {
    TimeSpan expirationThreshold;
    bool forceIapSubscriptionViaIap = false;
    Ref<SubscriptionRef> landingSubscriptionRef;
    LocalizedStringId lidRewardCaption;
    List<Platform> supportedPlatforms;
};

struct SubscriptionRef : EntityRef {
    Ref<ConditionRef> availableConditionRef;
    List<Ref<SubscriptionPlanRef>> plans;
    Ref<SubscriptionPeriodRef> trialPeriod;
    Ref<SubscriptionVisualRef> visualRef;
};

struct SubscriptionPlanRef : IapRefBase {
    bool isInfinite = false;
    Ref<SubscriptionPeriodRef> periodRef;
    Ref<SubscriptionRef> subscriptionRef;
    Ref<StoreProductRef> tokenProduct;
};

struct SubscriptionPeriodRef : EntityRef {
    TimeSpan period;
    LocalizedStringId titleId;
};

struct SubscriptionTokenRef : InventoryRef {
    Ref<SubscriptionPlanRef> planRef;
};

struct SubscriptionVisualRef : EntityRef {
    InventoryRewards benefits;
    String contentPrefabPath;
    LocalizedStringId lidLLegalDisclaimerRegular;
    LocalizedStringId lidLegalDisclaimerWithTrial;
    List<Ref<CurrencyRef>> modifiedCurrencies;
    Ref<ConditionRef> popupCanShowConditionRef;
    TimeSpan popupCooldown;
    TimeSpan popupCooldownManual;
    int32_t popupLimit = 0;
    LocalizedStringId titleId;
};

} // namespace Kvd::Features::Subscriptions::Reference
