#include "Screens/Subscriptions/SubscriptionService.h"

#include "Diagnostics/Log.h"

namespace Kvd::Features::Subscriptions::Model {

void SubscriptionService::Initialize() {
    _transactions = _scope->Resolve<IIapModel>()->subscriptionTransaction().Subscribe(
        [this](const Iap::SubscriptionTransaction& transaction) {
        if (const auto* claimed = std::get_if<Iap::ClaimedSubscriptionTransaction>(&transaction))
            EndBuyTransaction(*claimed);
    });
}

void SubscriptionService::TearDown() {
    _transactions.Dispose();
    _tasks.End();
    _lifetime.Cancel();
}

// Sends no command: the server runs the same rule when it consumes its notification.
void SubscriptionService::EndBuyTransaction(const Iap::ClaimedSubscriptionTransaction& transaction) {
    const auto meta = _scope->Resolve<MetaModel>();
    const std::optional<SubscriptionId> id = _model->rules.GetSubscriptionId(transaction.productId);
    const bool wasActive = id && _model->rules.IsActive(*id);
    meta->RunRule([&] {
        meta->rules.Get<SubscriptionRules>().UpdateExpiration(
            transaction.productId, transaction.expireTime, transaction.paymentUSD, transaction.iapTransactionId);
    });
    meta->RequestRulesUpdate();
    if (id && !wasActive && _model->rules.IsActive(*id)) _benefitRewardSubscriptionId = id;
}

static bool IsAnyFanfareShown(const Ibo::UI::Root::IRootViewModel& root) {
    using Ibo::UI::DialogsStack;
    const auto isShown = [&](const DialogsStack& stack) { return root.GetDialogsCount(stack) > 0; };
    return isShown(DialogsStack::regionUnlocked) || isShown(DialogsStack::levelUpFanfare) ||
           isShown(DialogsStack::rewardsFanfare);
}

void SubscriptionService::Execute() {
    if (_benefitRewardSubscriptionId && Application::Get().focused.value() && !_navigator->isGameplayStarted() &&
        !IsAnyFanfareShown(*_scope->Resolve<Ibo::UI::Root::IRootViewModel>())) {
        const SubscriptionId id = *std::exchange(_benefitRewardSubscriptionId, std::nullopt);
        (*_scope->Resolve<Ibo::UI::Meta::ShowSubscriptionBenefitReward>())(id, {}).Detach();
    }
    if (!_timer->IsDue()) return;
    for (const SubscriptionId id : _model->rules.GetSubscriptionIds())
        if (_model->rules.CanShowPurchaseOffer(id) && _invitations->TryOpen()) return ShowPopup(id).Detach();
}

// The offer counts only when it was shown to its end.
Async<> SubscriptionService::ShowPopup(SubscriptionId id) {
    const Async<> showing = (*_scope->Resolve<ShowSubscriptionsWindow>())(id, _lifetime.Token());
    co_await showing.Ended();
    if (showing.IsFaulted())
        LOG(Error, ErrorTextWithTrace(showing.Error()));
    else if (!showing.IsCanceled())
        _model->OnPurchaseOfferShown(id);
}

} // namespace Kvd::Features::Subscriptions::Model
