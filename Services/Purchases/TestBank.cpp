#include "Purchases/TestBank.h"

#include "Diagnostics/Log.h"
#include "Files/Guid.h"
#include "Text/Format.h"

namespace Kvd::Iap {

DESCRIBE(TestBankLedger::Payment, FIELDS(productId, transactionId, developerPayload, purchaseTime, expireTime))
DESCRIBE(TestBankLedger::Subscription, FIELDS(productId, renewalTime, isCancelled))
DESCRIBE(TestBankLedger, FIELDS(openPayments, subscriptions))

Ref<IapRefBase> FindIapRef(const IReference& reference, const String& productId) {
    for (const Ref<IapRefBase> product : reference.GetAll<IapRefBase>())
        if (product->productId == productId) return product;
    return nullptr;
}

static String FormatPrice(const IapRefBase& product) { return Format("${0:F2}", product.defaultPriceMils / 1000.0); }

TestBank::TestBank(std::shared_ptr<IReference> reference, std::shared_ptr<Preferences> preferences,
    Jub::DI::Keyed<String, "playerId"> playerId, std::shared_ptr<JSON::IJSON> json, std::shared_ptr<ITimeContext> clock,
    ServerProtocolType protocol, Jub::DI::Provider<ITestBankWindows> windows)
    : _reference(std::move(reference)), _preferences(std::move(preferences)), _key("TestBank_" + playerId.value),
      _json(std::move(json)), _clock(std::move(clock)), _isOffline(protocol == ServerProtocolType::Offline),
      _windows(std::move(windows)) {
    try {
        _ledger = _json->Decode<TestBankLedger>(_preferences->GetText(_key, "{}"));
    } catch (const Exception& error) {
        LOG(Warn, "The test bank's ledger can't be read: {0}", error.Message());
    }
}

Async<> TestBank::LoadProducts(CancellationToken) {
    _products.Clear();
    for (const Ref<IapRefBase> product : _reference->GetAll<IapRefBase>())
        _products.Add({product->productId, FormatPrice(*product)});
    RestorePurchases();
    co_return;
}

Async<BankPurchaseResult> TestBank::Buy(String productId, String developerPayload, CancellationToken token) {
    const Ref<IapRefBase> product = FindIapRef(*_reference, productId);
    if (!product) co_return BankPurchaseResult{.errorCode = "UnknownProduct", .message = productId};
    if (!co_await _windows()->ConfirmPurchase(product, FormatPrice(*product), token))
        co_return BankPurchaseResult{PurchaseStatus::Cancelled};

    const TestBankLedger::Payment payment{productId, NewGuid(), developerPayload, _clock->utcTime()};
    _ledger.openPayments.Add(payment);
    if (const auto plan = product.As<SubscriptionPlanRef>()) Subscribe(*plan);
    Save();
    Report(payment);
    co_return BankPurchaseResult{PurchaseStatus::Paid, payment.transactionId};
}

// The first subscription to a plan starts with its trial.
void TestBank::Subscribe(const SubscriptionPlanRef& plan) {
    const bool isKnown =
        _ledger.subscriptions.RemoveIf([&](const auto& old) { return old.productId == plan.productId; });
    const Ref<SubscriptionPeriodRef> trial = isKnown ? nullptr : plan.subscriptionRef->trialPeriod;
    _ledger.subscriptions.Add({plan.productId, _clock->utcTime() + (trial ? trial : plan.periodRef)->period});
}

// One payment covers all the periods that have begun while the player was away.
void TestBank::RenewSubscriptions() {
    const DateTime now = _clock->utcTime();
    for (TestBankLedger::Subscription& subscription : _ledger.subscriptions) {
        const auto plan = FindIapRef(*_reference, subscription.productId).As<SubscriptionPlanRef>();
        if (!plan || plan->isInfinite || subscription.isCancelled || now < subscription.renewalTime) continue;
        const TimeSpan period = std::max(plan->periodRef->period, TimeSpan::Second);
        subscription.renewalTime = subscription.renewalTime + ((now - subscription.renewalTime) / period + 1) * period;
        _ledger.openPayments.Add({subscription.productId, NewGuid(), "", now, subscription.renewalTime});
        Save();
    }
}

void TestBank::RestorePurchases() {
    RenewSubscriptions();
    for (const TestBankLedger::Payment& payment : _ledger.openPayments) Report(payment);
}

Async<> TestBank::ShowSubscriptionManager(CancellationToken token) {
    Ref<SubscriptionPlanRef> plan;
    for (const TestBankLedger::Subscription& subscription : _ledger.subscriptions)
        if (!subscription.isCancelled) plan = FindIapRef(*_reference, subscription.productId).As<SubscriptionPlanRef>();
    if (!co_await _windows()->ConfirmCancellation(plan, token) || !plan) co_return;
    for (TestBankLedger::Subscription& subscription : _ledger.subscriptions)
        subscription.isCancelled |= subscription.productId == plan->productId;
    Save();
}

void TestBank::CloseTransaction(const String&, const String& transactionId) {
    if (_ledger.openPayments.RemoveIf([&](const auto& payment) { return payment.transactionId == transactionId; }))
        Save();
}

void TestBank::Report(const TestBankLedger::Payment& payment) const {
    const bool isSubscription = bool(FindIapRef(*_reference, payment.productId).As<SubscriptionPlanRef>());
    (isSubscription ? _subscription : _consumable)
        .value(std::make_shared<const Transaction>(Transaction{payment.productId, payment.transactionId,
            payment.developerPayload, payment.purchaseTime, payment.expireTime}));
}

void TestBank::Save() const {
    _preferences->SetText(_key, _json->Encode(_ledger));
    _preferences->Save();
}

} // namespace Kvd::Iap
