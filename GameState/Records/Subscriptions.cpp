#include "Records/Subscriptions.h"

#include "Types/Describe.h"

namespace Kvd::Features::Subscriptions::Reference {

DESCRIBE(SubscriptionsConfigRef, BASE(EntityRef) FIELDS(expirationThreshold, forceIapSubscriptionViaIap,
                                     landingSubscriptionRef, lidRewardCaption, supportedPlatforms))
DESCRIBE(SubscriptionRef, BASE(EntityRef) FIELDS(availableConditionRef, plans, trialPeriod, visualRef))
DESCRIBE(SubscriptionPlanRef, BASE(IapRefBase) FIELDS(isInfinite, periodRef, subscriptionRef, tokenProduct))
DESCRIBE(SubscriptionPeriodRef, BASE(EntityRef) FIELDS(period, titleId))
DESCRIBE(SubscriptionTokenRef, BASE(InventoryRef) FIELDS(planRef))
DESCRIBE(SubscriptionVisualRef,
    BASE(EntityRef) FIELDS(benefits, contentPrefabPath, lidLLegalDisclaimerRegular, lidLegalDisclaimerWithTrial,
        modifiedCurrencies, popupCanShowConditionRef, popupCooldown, popupCooldownManual, popupLimit, titleId))

} // namespace Kvd::Features::Subscriptions::Reference
