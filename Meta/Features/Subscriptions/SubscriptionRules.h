#pragma once
#include "Current/Subscriptions.h"
#include "Records/Subscriptions.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"

namespace Kvd::Features::Subscriptions::Rules {

// The player's subscriptions. One that is overdue at session start waits for a renewal for a while before it expires.
class SubscriptionRules final : public IStartupRules, public IUpdateRules {
public:
    explicit SubscriptionRules(PlayRules& rules);

    Ref<SubscriptionsConfigRef> configRef() const;
    // Returns whether the player's platform supports subscriptions.
    bool IsSubscriptionsAvailable() const;
    // Returns whether plans are sold as store products instead of platform subscriptions.
    bool IsIapSubscriptionForced() const;
    bool HasPendingExpirationSubscriptions() const {
        return !_subscriptions.Where(&SubscriptionState::isExpirationPending, true).IsEmpty();
    }

    List<SubscriptionId> GetSubscriptionIds() const { return IdsOf(_subscriptions.All()); }
    List<SubscriptionId> GetActiveSubscriptionIds() const { return IdsOf(_subscriptions.Where(IsActiveRow)); }
    SubscriptionId GetSubscriptionId(Ref<SubscriptionRef> subscription) const {
        return _subscriptions.Get(&SubscriptionState::subscriptionRef, subscription).id();
    }
    // Finds a subscription or plan by its platform product id; returns none when no plan is sold under it.
    std::optional<SubscriptionId> GetSubscriptionId(const String& productId) const;
    Ref<SubscriptionPlanRef> GetSubscriptionPlan(const String& productId) const;
    Ref<SubscriptionRef> GetSubscriptionRef(SubscriptionId id) const { return _subscriptions.Get(id)->subscriptionRef; }
    Ref<SubscriptionRef> GetLandingSubscriptionRef() const { return configRef()->landingSubscriptionRef; }
    SubscriptionId GetLandingSubscription() const { return GetSubscriptionId(GetLandingSubscriptionRef()); }
    const InventoryRewards& GetBenefitsRewards(SubscriptionId id) const {
        return GetSubscriptionRef(id)->visualRef->benefits;
    }
    const List<Ref<SubscriptionPlanRef>>& GetPlans(SubscriptionId id) const { return GetSubscriptionRef(id)->plans; }

    bool IsAvailable(SubscriptionId id) const { return IsAvailable(GetSubscriptionRef(id)); }
    bool IsAvailable(Ref<SubscriptionRef> subscription) const;
    SubscriptionStatus GetStatus(SubscriptionId id) const { return _subscriptions.Get(id)->status; }
    bool IsActive(SubscriptionId id) const { return IsActiveRow(*_subscriptions.Get(id)); }
    bool IsActive(Ref<SubscriptionRef> subscription) const { return IsActiveRow(RowOf(subscription)); }
    bool IsInfinite(SubscriptionId id) const { return _subscriptions.Get(id)->isInfinite; }
    // A trial or a token does not count as paid.
    bool IsPaid(SubscriptionId id) const { return _subscriptions.Get(id)->payCounter != 0; }
    bool IsPaid(Ref<SubscriptionRef> subscription) const { return RowOf(subscription).payCounter != 0; }
    DateTime GetExpireTime(SubscriptionId id) const { return _subscriptions.Get(id)->expireTime; }
    bool CanClaimExpiration(SubscriptionId id) const {
        return GetStatus(id) == SubscriptionStatus::Expired && !_subscriptions.Get(id)->isExpirationClaimed;
    }
    bool IsTrialPeriodAvailable(SubscriptionId id) const {
        return GetStatus(id) == SubscriptionStatus::Initial && GetSubscriptionRef(id)->trialPeriod;
    }
    Ref<SubscriptionPlanRef> GetActivePlan(SubscriptionId id) const { return GetActivePlan(GetSubscriptionRef(id)); }
    Ref<SubscriptionPlanRef> GetActivePlan(Ref<SubscriptionRef> subscription) const {
        return IsActive(subscription) ? RowOf(subscription).currentPlanRef : nullptr;
    }
    Ref<SubscriptionPlanRef> GetActivePlanIfNotExpired(Ref<SubscriptionRef> subscription) const;
    bool CanBuyPlan(Ref<SubscriptionPlanRef> plan) const {
        return IsAvailable(plan->subscriptionRef) && plan != GetActivePlanIfNotExpired(plan->subscriptionRef);
    }
    bool CanShowPurchaseOffer(SubscriptionId id) const;

    // Throws while the subscription is active, and the second time.
    void ClaimExpirationNotification(SubscriptionId id);
    void OnPurchaseOfferShown(SubscriptionId id);
    void OnPurchaseOfferShownManually(SubscriptionId id);

    // Applies a purchase or a renewal that the platform reports. One that does not move the expiry later changes
    // nothing.
    void UpdateExpiration(const String& productId, DateTime expireTime, float paymentUSD, const String& transactionId);

private:
    using Row = Tracked<SubscriptionState>;

    void Start() override;
    void Update() override;

    static bool IsActiveRow(const SubscriptionState& row);
    const SubscriptionState& RowOf(Ref<SubscriptionRef> subscription) const {
        return _subscriptions.GetOrDefault(&SubscriptionState::subscriptionRef, subscription);
    }
    void UpdateSubscriptionType();
    void SetStatus(Row row, SubscriptionStatus status);
    void SetPlan(Row row, Ref<SubscriptionPlanRef> plan, DateTime expireTime);
    void GiveToken(const SubscriptionTokenRef& token);

    PlayRules& _rules;
    TrackedTable<SubscriptionState> _subscriptions;
    Tracked<SubscriptionsCommonState> _common;
    Map<String, Ref<SubscriptionPlanRef>> _plansByProductId;
};

} // namespace Kvd::Features::Subscriptions::Rules

using Kvd::Features::Subscriptions::Rules::SubscriptionRules;
using Kvd::Features::Subscriptions::Rules::SubscriptionStatus;
