#include "Subscriptions/SubscriptionRules.h"

#include "Current/GameState.h"
#include "Diagnostics/Log.h"
#include "Portable/Math.h"
#include "Records/FeatureConditions.h"
#include "Records/GameConfig.h"
#include "Rules/MetaFeature.h"
#include "Store/StoreRules.h"
#include "Subscriptions/SubscriptionServerProtocol.h"
#include "Text/AnyText.h"
#include "Text/Format.h"
#include "TimeMetrics/TimeMetricsRules.h"

namespace Kvd::Features::Subscriptions::Rules {

static const MetaFeature<SubscriptionRules, SubscriptionServerProtocol> subscriptionFeature;

SubscriptionRules::SubscriptionRules(PlayRules& rules)
    : _rules(rules), _subscriptions(rules.state), _common(rules.state) {
    for (const Ref<SubscriptionPlanRef> plan : rules.reference->GetAll<SubscriptionPlanRef>())
        _plansByProductId.Add(plan->productId, plan);
    rules.conditionRules.Add<SubscriptionActiveConditionRef>([this](const auto& condition) {
        return IsActive(condition.subscriptionRef) && (!condition.payedOnly || IsPaid(condition.subscriptionRef));
    });
    rules.inventory.Add<SubscriptionTokenRef>([this](const auto& token, int64_t count, auto& reporter) {
        GiveToken(token);
        reporter.WillGive(&token, count);
    });
}

Ref<SubscriptionsConfigRef> SubscriptionRules::configRef() const { return _rules.configRef.subscriptionsConfigRef; }

bool SubscriptionRules::IsActiveRow(const SubscriptionState& row) {
    return row.status == SubscriptionStatus::ActiveTrial || row.status == SubscriptionStatus::ActivePaid;
}

bool SubscriptionRules::IsSubscriptionsAvailable() const {
    return configRef()->supportedPlatforms.Contains(_rules.gameState->currentPlatform);
}

bool SubscriptionRules::IsIapSubscriptionForced() const {
    return _common->subscriptionType == SubscriptionType::Token ||
           _common->subscriptionType == SubscriptionType::Ambiguous;
}

std::optional<SubscriptionId> SubscriptionRules::GetSubscriptionId(const String& productId) const {
    const Ref<SubscriptionPlanRef> plan = GetSubscriptionPlan(productId);
    return plan ? std::optional(GetSubscriptionId(plan->subscriptionRef)) : std::nullopt;
}

Ref<SubscriptionPlanRef> SubscriptionRules::GetSubscriptionPlan(const String& productId) const {
    const Ref<SubscriptionPlanRef>* plan = _plansByProductId.Find(productId);
    return plan ? *plan : nullptr;
}

bool SubscriptionRules::IsAvailable(Ref<SubscriptionRef> subscription) const {
    const SubscriptionState& row = RowOf(subscription);
    return row.subscriptionRef && IsSubscriptionsAvailable() &&
           (row.status != SubscriptionStatus::Initial ||
               _rules.conditionRules.IsMet(subscription->availableConditionRef));
}

Ref<SubscriptionPlanRef> SubscriptionRules::GetActivePlanIfNotExpired(Ref<SubscriptionRef> subscription) const {
    return RowOf(subscription).expireTime < _rules.utcTime() ? nullptr : GetActivePlan(subscription);
}

bool SubscriptionRules::CanShowPurchaseOffer(SubscriptionId id) const {
    const Row row = _subscriptions.Get(id);
    const SubscriptionVisualRef& visual = *row->subscriptionRef->visualRef;
    return IsSubscriptionsAvailable() && !IsActive(id) &&
           _rules.conditionRules.IsMet(visual.popupCanShowConditionRef) && row->popupCounter < visual.popupLimit &&
           !_rules.IsPaused(row->cooldownTill, std::max(visual.popupCooldown, visual.popupCooldownManual)) &&
           _rules.conditionRules.IsMet(row->subscriptionRef->availableConditionRef);
}

void SubscriptionRules::ClaimExpirationNotification(SubscriptionId id) {
    Row row = _subscriptions.Get(id);
    if (IsActive(id)) throw InvalidOperationException("Cannot claim expiration for active subscription");
    if (row->isExpirationClaimed) throw InvalidOperationException("Subscription expiration is already claimed");
    row.Set(&SubscriptionState::isExpirationClaimed, true);
    row.Set(&SubscriptionState::popupCounter, 0);
}

void SubscriptionRules::OnPurchaseOfferShown(SubscriptionId id) {
    Row row = _subscriptions.Get(id);
    row.Set(&SubscriptionState::cooldownTill, _rules.utcTime() + row->subscriptionRef->visualRef->popupCooldown);
    Increase(row, &SubscriptionState::popupCounter);
}

void SubscriptionRules::OnPurchaseOfferShownManually(SubscriptionId id) {
    Row row = _subscriptions.Get(id);
    if (_rules.utcTime() < row->cooldownTill)
        row.Set(
            &SubscriptionState::cooldownTill, _rules.utcTime() + row->subscriptionRef->visualRef->popupCooldownManual);
}

void SubscriptionRules::UpdateExpiration(
    const String& productId, DateTime expireTime, float paymentUSD, const String& transactionId) {
    const Ref<SubscriptionPlanRef> plan = GetSubscriptionPlan(productId);
    if (!plan) throw InvalidOperationException(Format("No SubscriptionRef for productId {0}", productId));
    const Row row = _subscriptions.Get(GetSubscriptionId(plan->subscriptionRef));
    if (row->expireTime >= expireTime)
        return LOG(Info, "Skipping UpdateExpiration for {0}. Got expireTime {1} older then current {2}",
            row->subscriptionRef->id, expireTime, row->expireTime);
    SetPlan(row, plan, expireTime);
    if (expireTime < _rules.BegunAt(_rules.Get<TimeMetricsRules>().GetLastSessionStartTime()))
        SetStatus(row, SubscriptionStatus::Expired);
    else
        SetStatus(
            row, IsTrialPeriodAvailable(row.id()) ? SubscriptionStatus::ActiveTrial : SubscriptionStatus::ActivePaid);

    if (row->status == SubscriptionStatus::ActiveTrial) {
        _rules.analytics->LogSubscriptionTrialStart();
    } else if (!Math::Approximately(paymentUSD, 0) && !Math::Approximately(paymentUSD, -1)) {
        Increase(row, &SubscriptionState::payCounter);
        _rules.Get<StoreRules>().TrackIapPayment(plan);
        _rules.analytics->LogStoreSubscriptionPurchaseSuccess(plan, transactionId);
    }
    _common.Set(&SubscriptionsCommonState::subscriptionType, SubscriptionType::Subscription);
}

// A token adds one period, whatever the count.
void SubscriptionRules::GiveToken(const SubscriptionTokenRef& token) {
    const Row row = _subscriptions.Get(GetSubscriptionId(token.planRef->subscriptionRef));
    const DateTime from = std::max(row->expireTime, _rules.utcTime());
    SetPlan(row, token.planRef, from + token.planRef->periodRef->period);
    SetStatus(row, SubscriptionStatus::ActivePaid);
    _common.Set(&SubscriptionsCommonState::subscriptionType, SubscriptionType::Token);
}

void SubscriptionRules::SetPlan(Row row, Ref<SubscriptionPlanRef> plan, DateTime expireTime) {
    const EntityRefId& id = row->subscriptionRef->id;
    if (row->currentPlanRef != plan || row->isInfinite != plan->isInfinite)
        LOG(Info, "Subscription {0} plan changed from {1} to {2}", id,
            row->currentPlanRef ? row->currentPlanRef->id.id : String(), plan->id);
    LOG(Info, "Subscription {0} expireTime changed from {1} to {2}", id, row->expireTime, expireTime);
    row.Set(&SubscriptionState::currentPlanRef, plan);
    row.Set(&SubscriptionState::isInfinite, row->isInfinite || plan->isInfinite);
    row.Set(&SubscriptionState::expireTime, expireTime);
}

void SubscriptionRules::SetStatus(Row row, SubscriptionStatus status) {
    row.Set(&SubscriptionState::isExpirationPending, false);
    if (row->status == status) return;
    LOG(Info, "Subscription {0} status changed from {1} to {2}", row->subscriptionRef->id, Any(row->status),
        Any(status));
    row.Set(&SubscriptionState::status, status);
    if (status == SubscriptionStatus::Expired) row.Set(&SubscriptionState::isExpirationClaimed, false);
}

void SubscriptionRules::UpdateSubscriptionType() {
    if (!configRef() || _common->subscriptionType == SubscriptionType::Token) return;
    const SubscriptionType forced =
        GetActiveSubscriptionIds().IsEmpty() ? SubscriptionType::Token : SubscriptionType::Ambiguous;
    _common.Set(&SubscriptionsCommonState::subscriptionType,
        configRef()->forceIapSubscriptionViaIap ? forced : SubscriptionType::Subscription);
}

void SubscriptionRules::Start() {
    for (const Ref<SubscriptionRef> subscription : _rules.reference->GetAll<SubscriptionRef>()) {
        if (RowOf(subscription).subscriptionRef) continue;
        Row row = _subscriptions.GetOrAdd(&SubscriptionState::subscriptionRef, subscription);
        row.Set(&SubscriptionState::expireTime, DateTime::UnixEpoch);
        row.Set(&SubscriptionState::cooldownTill, DateTime::UnixEpoch);
    }
    for (const Row& row : _subscriptions.All()) // one that a wrong date has ended, or was about to end, goes on
        if (row->expireTime > _rules.utcTime())
            SetStatus(row, row->status == SubscriptionStatus::Expired ? SubscriptionStatus::ActivePaid : row->status);
    for (Row row : _subscriptions.Where(IsActiveRow)) {
        if (row->isExpirationPending || row->isInfinite || row->expireTime >= _rules.utcTime()) continue;
        row.Set(&SubscriptionState::isExpirationPending, true);
        row.Set(&SubscriptionState::expirationPendingStart, _rules.utcTime());
        LOG(Info, "Subscription {0} start expiration pending", row->subscriptionRef->id);
    }
    UpdateSubscriptionType();
}

void SubscriptionRules::Update() {
    bool hasExpired = false;
    for (const Row& row : _subscriptions.Where(IsActiveRow)) {
        if (!row->isExpirationPending ||
            _rules.utcTime() < _rules.BegunAt(row->expirationPendingStart) + configRef()->expirationThreshold)
            continue;
        LOG(Info, "Subscription {0} expired", row->subscriptionRef->id);
        SetStatus(row, SubscriptionStatus::Expired);
        hasExpired = true;
    }
    if (hasExpired) UpdateSubscriptionType();
}

} // namespace Kvd::Features::Subscriptions::Rules
