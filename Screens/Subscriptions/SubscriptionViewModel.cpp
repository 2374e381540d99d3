#include "Screens/Subscriptions/SubscriptionViewModel.h"

#include "Records/Currencies.h"
#include "Screens/Store/StorePriceViewModels.h"
#include "Screens/Store/StoreViewModelsFactory.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Features::Subscriptions::Presentation {

DESCRIBE(SubscriptionPlanRefViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(isCurrent, isPurchaseAvailable, isTokenProductUsed, tokenProduct,
        tokenProductPriceString, subscriptionPlanRef, canBuyPlan, isLoading, isLoaded, priceString) ACTIONS(Buy))
DESCRIBE(SubscriptionViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(subscriptionId, subscriptionRef, visualRef, isAvailable, isPurchaseAvailable,
        isActive, isPaid, status, expireTime, canClaimExpiration, canShowPurchaseOffer, isTrialPeriodAvailable,
        isTrialPeriodAvailableAndShown, isHighlighted) PROPERTIES(plans, primePlan, activePlan, benefitsRewards)
        ACTIONS(ShowRewards, ShowSubscriptionWindow) IMMUTABLE(subscriptionRef, visualRef, plans))
DESCRIBE(SubscriptionMascotViewModel, BASE(Mvvm::IVersioned) PROPERTIES(isMascotEnabled))

SubscriptionPlanRefViewModel::SubscriptionPlanRefViewModel(
    Ref<SubscriptionPlanRef> plan, std::shared_ptr<ISubscriptionModel> model, OwnScope scope)
    : subscriptionPlanRef(plan), _model(std::move(model)), _scope(scope), _tokenProduct([this] {
          return _scope->Resolve<IStoreModel>()->GetStoreProductIdByRef(subscriptionPlanRef->tokenProduct);
      }, [this](std::optional<StoreProductId> id) { return MakeTokenProduct(id); }, _model) {}

bool SubscriptionPlanRefViewModel::isLoading() const {
    return _scope->Resolve<IIapStoreModel>()->IsLoading(subscriptionPlanRef);
}
bool SubscriptionPlanRefViewModel::isLoaded() const {
    return _scope->Resolve<IIapStoreModel>()->IsLoaded(subscriptionPlanRef);
}
String SubscriptionPlanRefViewModel::priceString() const {
    return _scope->Resolve<IIapStoreModel>()->GetPriceString(subscriptionPlanRef);
}

bool SubscriptionPlanRefViewModel::IsSoldByPlatform() const {
    return _scope->Resolve<IIapModel>()->isSubscriptionsAvailable() && !_model->rules.IsIapSubscriptionForced();
}

void SubscriptionPlanRefViewModel::Buy() const {
    if (!isPurchaseAvailable())
        throw InvalidOperationException(
            Format("Cannot buy subscription plan. SubscriptionRef - {0}", subscriptionPlanRef->subscriptionRef->id));
    _scope->Resolve<IClientGameAnalytics>()->LogOfferClicked(subscriptionPlanRef);
    _scope->Resolve<IIapModel>()->Buy(subscriptionPlanRef).Detach();
}

bool SubscriptionPlanRefViewModel::isTokenProductUsed() const {
    return _model->rules.IsAvailable(subscriptionPlanRef->subscriptionRef) && !IsSoldByPlatform() && tokenProduct();
}

std::shared_ptr<IStoreProductViewModel> SubscriptionPlanRefViewModel::MakeTokenProduct(
    std::optional<StoreProductId> id) const {
    if (!id) return nullptr;
    return _scope->Resolve<IStoreViewModelsFactory>()->GetProduct(
        *id, [analytics = _scope->Resolve<IClientGameAnalytics>(), plan = subscriptionPlanRef] {
        analytics->LogOfferClicked(plan);
    });
}

String SubscriptionPlanRefViewModel::tokenProductPriceString() const {
    if (!tokenProduct()) return {};
    const auto* price =
        dynamic_cast<Store::Presentation::IapStorePriceViewModel*>(tokenProduct()->buyButton()->price.get());
    return price ? price->priceString() : String();
}

SubscriptionViewModel::SubscriptionViewModel(SubscriptionId id, std::shared_ptr<ISubscriptionModel> subscriptions,
    std::shared_ptr<MetaNavigator> navigator, OwnScope scope)
    : subscriptionId(id), subscriptionRef(subscriptions->rules.GetSubscriptionRef(id)),
      visualRef(subscriptionRef->visualRef), model(std::move(subscriptions)), scope(scope),
      _navigator(std::move(navigator)) {
    for (const Ref<SubscriptionPlanRef> plan : subscriptionRef->plans)
        plans.Add(std::make_shared<SubscriptionPlanRefViewModel>(plan, model, scope));
}

bool SubscriptionViewModel::isTrialPeriodAvailableAndShown() const {
    return isTrialPeriodAvailable() && scope->Resolve<IIapModel>()->isSubscriptionsAvailable();
}

bool SubscriptionViewModel::IsModifyingInventory(Ref<InventoryRef> currency) const {
    return visualRef->modifiedCurrencies.Contains(currency.As<CurrencyRef>());
}

SubscriptionViewModel::Plan SubscriptionViewModel::activePlan() const {
    const auto current = std::ranges::find_if(plans, &SubscriptionPlanRefViewModel::isCurrent);
    return current == plans.end() ? nullptr : *current;
}

std::shared_ptr<InventoryRewardsViewModel> SubscriptionViewModel::benefitsRewards() const {
    if (!_benefitsRewards)
        _benefitsRewards = (*scope->Resolve<InventoryRewardsViewModelFactory>())(visualRef->benefits);
    return _benefitsRewards;
}

void SubscriptionViewModel::ShowRewards() const {
    (*scope->Resolve<ShowMoreReward>())(visualRef->benefits.Clone(), Ibo::UI::Root::DialogsStack::rewardsFanfare, {})
        .Detach();
}

void SubscriptionViewModel::ShowSubscriptionWindow() const {
    (*scope->Resolve<ShowSubscriptionsWindow>())(subscriptionId, {}).Detach();
}

} // namespace Kvd::Features::Subscriptions::Presentation
