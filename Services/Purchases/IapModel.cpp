#include "Purchases/IapModel.h"

#include "Diagnostics/Log.h"
#include "Purchases/TestBank.h"
#include "Records/GameConfig.h"
#include "Rules/ClientGameAnalytics.h"
#include "Scene/Application.h"
#include "Server/ServerNotifications/ServerNotifications.h"
#include "Tasks/WhenAll.h"

namespace Kvd::Iap {

namespace {

// Returns whether the task has ended in time; otherwise cancels the source. A limit of 0 is none.
template<class T> Async<bool> EndsWithin(Async<T> task, double seconds, std::shared_ptr<CancellationSource> source) {
    CancellationSource timer;
    bool isLate = false;
    const auto watch = [](double seconds, CancellationToken token, std::shared_ptr<CancellationSource> source,
                           bool* isLate) -> Async<> {
        co_await Application::Get().DelayUnscaled(seconds, token);
        *isLate = true;
        source->Cancel();
    };
    const Disposable stop([&] { timer.Cancel(); });
    if (seconds > 0 && !task.IsCompleted()) watch(seconds, timer.Token(), source, &isLate).Detach();
    co_await task.Ended();
    co_return !(isLate && task.IsCanceled());
}

const char* ReasonOf(PurchaseStatus status) {
    return status == PurchaseStatus::Cancelled  ? "Cancelled"
           : status == PurchaseStatus::TimedOut ? "Timeout"
                                                : "Failed";
}

} // namespace

IapDeveloperPayload DecodePayload(JSON::IJSON& json, const String& text) {
    try {
        if (!text.IsNullOrEmpty()) return json.Decode<IapDeveloperPayload>(text);
    } catch (const Exception& error) {
        LOG_AS(IapModel, Warn, "The payload of a purchase can't be read: {0}", error.Message());
    }
    return {};
}

void IapModel::Dispose() {
    _isDisposed = true;
    _tasks.End();
    _lifetime.Cancel();
}

const BankProduct* IapModel::Find(Ref<IapRefBase> product) const {
    const auto found = std::ranges::find(_bank->products(), product->productId, &BankProduct::id);
    return found == _bank->products().end() ? nullptr : found;
}

String IapModel::GetPriceString(Ref<IapRefBase> product) const {
    return IsLoaded(product) ? Find(product)->formattedPrice : "";
}

Ref<IapRefBase> IapModel::GetIapRef(const String& productId) const {
    return FindIapRef(*_meta->rules.reference, productId);
}

void IapModel::SetFlag(const ReactiveProperty<bool>& flag, bool value) const {
    if (flag.value() == value) return;
    flag.value(value);
    if (!_isDisposed) _meta->NotifyChanged();
}

Async<> IapModel::WatchBank() {
    const GameConfigRef& config = _meta->rules.configRef;
    for (;;) {
        SetFlag(_isReady, isBankAvailable());
        if (_isReady.value() && !_hasProducts.value()) {
            const auto loading = std::make_shared<CancellationSource>(std::initializer_list{_lifetime.Token()});
            const Async<> load = _bank->LoadProducts(loading->Token());
            co_await EndsWithin(load, config.bankLoadingTimeoutMils / 1000.0, loading);
            if (load.IsFaulted()) LOG(Warn, "The bank's products can't be loaded: {0}", ErrorText(load.Error()));
            SetFlag(_hasProducts, !_bank->products().IsEmpty());
            AskServerSoon().Detach();
        }
        const int32_t seconds = config.bankAvailabilityHeartbeatSeconds;
        co_await Application::Get().DelayUnscaled(seconds ? seconds : 5, _lifetime.Token());
    }
}

Async<bool> IapModel::Buy(Ref<IapPriceRef> price, IapDeveloperPayload payload) {
    const String productId = price->iapRef->productId;
    co_return co_await Purchase(
        productId, _scope->Resolve<JSON::IJSON>()->Encode(payload), [&](const BankPurchaseResult& result) {
        const bool isPaid = result.status == PurchaseStatus::Paid;
        const IapTransaction step{isPaid ? IapTransaction::Kind::Successful : IapTransaction::Kind::Failed, productId,
            result.transactionId, _meta->rules.utcTime(), payload, isPaid ? "" : ReasonOf(result.status)};
        _transaction.OnNext(&step);
    });
}

Async<bool> IapModel::Buy(Ref<SubscriptionPlanRef> plan) {
    if (_isProcessing.value()) co_return false;
    _scope->Resolve<IClientGameAnalytics>()->LogStoreSubscriptionPurchaseStart(plan);
    co_return co_await Purchase(plan->productId, "", [&](const BankPurchaseResult& result) {
        if (result.status == PurchaseStatus::Paid)
            _subscriptionTransaction.OnNext(SuccessfulSubscriptionTransaction{plan->productId});
        else
            _subscriptionTransaction.OnNext(FailedSubscriptionTransaction{plan->productId});
    });
}

Async<bool> IapModel::Purchase(String productId, String payload, Report report) {
    if (_isProcessing.value()) co_return false;
    const BankPurchaseResult result = co_await PayAndClaim(productId, payload, report);
    if (result.status == PurchaseStatus::Paid) co_return true;
    report(result);
    ShowFailure(result);
    co_return false;
}

Async<BankPurchaseResult> IapModel::PayAndClaim(String productId, String payload, Report report) {
    SetFlag(_isProcessing, true);
    const Disposable done([this] { SetFlag(_isProcessing, false); });
    const Disposable blocker = (*_scope->Resolve<ShowStorePendingScreenBlocker>())();
    BankPurchaseResult result = co_await Pay(productId, payload);
    if (result.status != PurchaseStatus::Paid) co_return result;

    report(result);
    AskServerSoon().Detach();
    Application& application = Application::Get();
    const int32_t limit = _meta->rules.configRef.bankPendingTimeOut;
    const double end = application.GetTime().unscaled + (limit > 0 ? limit : 60);
    while (!_claimed.Contains(result.transactionId) && application.GetTime().unscaled < end)
        co_await application.NextFrame(_lifetime.Token());
    if (!_claimed.Contains(result.transactionId)) result.status = PurchaseStatus::TimedOut;
    co_return result;
}

Async<BankPurchaseResult> IapModel::Pay(String productId, String payload) {
    const auto paying = std::make_shared<CancellationSource>(std::initializer_list{_lifetime.Token()});
    const Async<BankPurchaseResult> payment = _bank->Buy(productId, payload, paying->Token());
    if (!co_await EndsWithin(payment, _meta->rules.configRef.bankBuyTimeoutMils / 1000.0, paying))
        co_return BankPurchaseResult{PurchaseStatus::TimedOut};
    if (payment.IsCanceled()) co_return BankPurchaseResult{PurchaseStatus::Cancelled};
    if (payment.IsFaulted())
        co_return BankPurchaseResult{.errorCode = "Unknown", .message = ErrorText(payment.Error())};
    co_return payment.Result();
}

void IapModel::ShowFailure(const BankPurchaseResult& result) const {
    const CancellationToken token = _lifetime.Token();
    if (result.status == PurchaseStatus::Cancelled)
        (*_scope->Resolve<ShowBankBuyCancelledDelegate>())(token).Detach();
    else if (result.status == PurchaseStatus::TimedOut)
        (*_scope->Resolve<ShowBankBuyTimeoutDelegate>())(token).Detach();
    else
        (*_scope->Resolve<ShowBankBuyFailedDelegate>())(result.errorCode, result.message, token).Detach();
}

void IapModel::RestorePurchases() {
    _bank->RestorePurchases();
    AskServerSoon().Detach();
}

Async<> IapModel::AskServerSoon() const {
    co_await Application::Get().NextFrame(_lifetime.Token()); // the offline server hears of payments only then
    _scope->Resolve<Kvd::ServerNotifications::Model::ServerNotifications>()->StartEscalatedTracking();
}

void IapModel::OnIapNotification(const IapNotification& notification) {
    const IapDeveloperPayload payload = DecodePayload(*_scope->Resolve<JSON::IJSON>(), notification.developerPayload);
    const IapTransaction step{IapTransaction::Kind::Claimed, notification.productId, notification.iapTransactionId,
        notification.purchaseTime, payload};
    _transaction.OnNext(&step);
    _claimed.Add(notification.iapTransactionId);
}

void IapModel::OnSubscriptionNotification(const SubscriptionNotification& notification) {
    _subscriptionTransaction.OnNext(ClaimedSubscriptionTransaction{
        notification.productId, notification.expireTime, notification.paymentUSD, notification.iapTransactionId});
    _claimed.Add(notification.iapTransactionId);
}

} // namespace Kvd::Iap
