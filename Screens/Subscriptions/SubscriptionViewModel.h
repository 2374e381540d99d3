#pragma once
#include "DI/OwnScope.h"
#include "Screens/Store/StoreProductViewModel.h"
#include "Subscriptions/SubscriptionServerProtocol.h"

namespace Kvd::Features::Subscriptions::Presentation {

// One way to pay for a subscription: at the platform's shop where that sells subscriptions, or else as a store product.
class SubscriptionPlanRefViewModel final : public Mvvm::IVersioned {
public:
    SubscriptionPlanRefViewModel(
        Ref<SubscriptionPlanRef> plan, std::shared_ptr<ISubscriptionModel> model, OwnScope scope);

    int32_t version() const override { return _model->version(); }

    bool isCurrent() const {
        return _model->rules.GetActivePlan(subscriptionPlanRef->subscriptionRef) == subscriptionPlanRef;
    }
    bool canBuyPlan() const { return _model->rules.CanBuyPlan(subscriptionPlanRef); }
    bool isLoading() const;
    bool isLoaded() const;
    String priceString() const;
    bool isPurchaseAvailable() const { return canBuyPlan() && isLoaded() && IsSoldByPlatform(); }
    // Throws unless isPurchaseAvailable.
    void Buy() const;

    bool isTokenProductUsed() const;
    std::shared_ptr<IStoreProductViewModel> tokenProduct() const { return _tokenProduct.value(); }
    // Absent unless the token product costs real money.
    String tokenProductPriceString() const;

    const Ref<SubscriptionPlanRef> subscriptionPlanRef;

private:
    bool IsSoldByPlatform() const;
    std::shared_ptr<IStoreProductViewModel> MakeTokenProduct(std::optional<StoreProductId> id) const;

    const std::shared_ptr<ISubscriptionModel> _model;
    const OwnScope _scope;
    const Mvvm::ValueQuery<std::shared_ptr<IStoreProductViewModel>> _tokenProduct;
};
DESCRIBED(SubscriptionPlanRefViewModel)

// A subscription, as its window and the screens that mention it show it.
class SubscriptionViewModel : public Mvvm::IVersioned {
public:
    using Plan = std::shared_ptr<SubscriptionPlanRefViewModel>;

    SubscriptionViewModel(SubscriptionId id, std::shared_ptr<ISubscriptionModel> model,
        std::shared_ptr<MetaNavigator> navigator, OwnScope scope);

    int32_t version() const override { return model->version() + _navigator->version(); }

    bool isAvailable() const { return model->rules.IsAvailable(subscriptionId); }
    bool isPurchaseAvailable() const { return model->IsPurchaseAvailable(subscriptionId); }
    bool isActive() const { return model->rules.IsActive(subscriptionId); }
    bool isPaid() const { return model->rules.IsPaid(subscriptionId); }
    SubscriptionStatus status() const { return model->rules.GetStatus(subscriptionId); }
    DateTime expireTime() const { return model->rules.GetExpireTime(subscriptionId); }
    bool canClaimExpiration() const { return model->rules.CanClaimExpiration(subscriptionId); }
    bool canShowPurchaseOffer() const { return model->rules.CanShowPurchaseOffer(subscriptionId); }
    bool isTrialPeriodAvailable() const { return model->rules.IsTrialPeriodAvailable(subscriptionId); }
    bool isTrialPeriodAvailableAndShown() const;
    bool isHighlighted() const {
        return _navigator->IsElementHighlighted(UIElementIdFactory::SubscriptionButton(subscriptionId));
    }
    bool IsModifyingInventory(Ref<InventoryRef> currency) const;

    // Throws for a subscription without plans.
    Plan primePlan() const { return plans[0]; }
    // The plan that the player has; none while the subscription is not active.
    Plan activePlan() const;
    std::shared_ptr<InventoryRewardsViewModel> benefitsRewards() const;

    void ShowRewards() const;
    void ShowSubscriptionWindow() const;

    const SubscriptionId subscriptionId;
    const Ref<SubscriptionRef> subscriptionRef;
    const Ref<SubscriptionVisualRef> visualRef;
    List<Plan> plans;

protected:
    const std::shared_ptr<ISubscriptionModel> model;
    const OwnScope scope;

private:
    const std::shared_ptr<MetaNavigator> _navigator;
    mutable std::shared_ptr<InventoryRewardsViewModel> _benefitsRewards;
};
DESCRIBED(SubscriptionViewModel)

struct SubscriptionViewModelFactory : std::function<std::shared_ptr<SubscriptionViewModel>(SubscriptionId)> {
    using function::function;
};
// Makes the view model of the subscription that the screens offer.
struct LandingSubscriptionViewModelFactory : std::function<std::shared_ptr<SubscriptionViewModel>()> {
    using function::function;
};

// The companion in the lobby that subscribers have.
class SubscriptionMascotViewModel final : public Mvvm::IVersioned {
public:
    explicit SubscriptionMascotViewModel(std::shared_ptr<ISubscriptionModel> model) : _model(std::move(model)) {}

    int32_t version() const override { return _model->version(); }
    bool isMascotEnabled() const { return _model->rules.IsActive(_model->rules.GetLandingSubscriptionRef()); }

private:
    const std::shared_ptr<ISubscriptionModel> _model;
};
DESCRIBED(SubscriptionMascotViewModel)

struct SubscriptionMascotViewModelFactory : std::function<std::shared_ptr<SubscriptionMascotViewModel>()> {
    using function::function;
};

} // namespace Kvd::Features::Subscriptions::Presentation

using Kvd::Features::Subscriptions::Presentation::LandingSubscriptionViewModelFactory;
using Kvd::Features::Subscriptions::Presentation::SubscriptionMascotViewModel;
using Kvd::Features::Subscriptions::Presentation::SubscriptionMascotViewModelFactory;
using Kvd::Features::Subscriptions::Presentation::SubscriptionViewModel;
using Kvd::Features::Subscriptions::Presentation::SubscriptionViewModelFactory;
