#pragma once
#include "Records/Forward/Conditions.h"
#include "Records/Inventory.h"
#include "Records/InventoryRewards.h"
#include "Records/Prices.h"

namespace Kvd::Features::Subscriptions::Reference {

struct SubscriptionsConfigRef : EntityRef {
    TimeSpan expirationThreshold; // time after the end until the subscription counts as over
    bool forceIapSubscriptionViaIap = false;
    Ref<SubscriptionRef> landingSubscriptionRef;
    LocalizedStringId lidRewardCaption;
    List<Platform> supportedPlatforms;
};

struct SubscriptionRef : EntityRef {
    Ref<ConditionRef> availableConditionRef;
    List<Ref<SubscriptionPlanRef>> plans;
    Ref<SubscriptionPeriodRef> trialPeriod; // none for no trial
    Ref<SubscriptionVisualRef> visualRef;
};

// A way to pay for a subscription.
struct SubscriptionPlanRef : IapRefBase {
    bool isInfinite = false;
    Ref<SubscriptionPeriodRef> periodRef;
    Ref<SubscriptionRef> subscriptionRef;
    Ref<StoreProductRef> tokenProduct; // product that pays the plan with a currency of the game
};

struct SubscriptionPeriodRef : EntityRef {
    TimeSpan period;
    LocalizedStringId titleId;
};

// Pays for one period of a plan.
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
    TimeSpan popupCooldownManual; // time without a popup after the player opened it himself
    int32_t popupLimit = 0;
    LocalizedStringId titleId;
};

} // namespace Kvd::Features::Subscriptions::Reference
