#pragma once
#include "AfkRewards/AfkRewardsModel.h"
#include "DI/OwnScope.h"
#include "Mvvm/ViewModelCollection.h"
#include "Screens/Store/StoreViewModelsFactory.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::AfkRewards::Presentation {

using ItemCollection = Mvvm::ViewModelCollection<std::shared_ptr<InventoryItemCountPairViewModel>>;

// What has gathered while the player was away, and what an hour yields.
class AfkRewardsDialogViewModel final : public Ibo::UI::RootDialog<>, public Mvvm::IVersioned {
public:
    AfkRewardsDialogViewModel(std::shared_ptr<AfkRewardsModel> model, std::shared_ptr<MetaNavigator> uiModel,
        std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem, OwnScope scope);

    // Changes with the state, and once a second.
    int32_t version() const override;
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }

    const std::shared_ptr<ItemCollection> itemsPerHour, rewards;
    String timePassedStr() const;
    bool canConsume() const { return _model->rules.CanConsume(); }
    bool haveCollectBadge() const { return _model->isBadgeTimeoutPassed(); }
    bool haveFreeBoost() const { return _model->rules.IsFreeBoostAvailable(); }
    bool isConsumeHighlighted() const {
        return _uiModel->IsElementHighlighted(UIElementIdFactory::AfkRewardsDialogButtonCollect());
    }
    // Collects and closes, or says that nothing is there.
    void Consume();
    void ShowBoost() const;

private:
    List<InventoryItemCountPair> GetItemsPerHour() const;

    const std::shared_ptr<AfkRewardsModel> _model;
    const std::shared_ptr<MetaNavigator> _uiModel;
    const OwnScope _scope;
};
DESCRIBED(AfkRewardsDialogViewModel)

// The products that give hours of rewards at once: one for nothing or for an advert, and one to pay for.
class AfkRewardsBoostDialogViewModel final : public Ibo::UI::RootDialog<>, public Mvvm::IVersioned {
public:
    using Product = std::shared_ptr<Store::View::IStoreProductViewModel>;

    AfkRewardsBoostDialogViewModel(std::shared_ptr<AfkRewardsModel> model,
        std::shared_ptr<IStoreViewModelsFactory> store,
        std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem);

    int32_t version() const override { return _model->version(); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }

    // Rewards of the first product that is on sale.
    const std::shared_ptr<ItemCollection> rewards;
    // The products on sale; each may be nullptr.
    Product product() const { return _product.value(); }
    Product freeProduct() const { return _freeProduct.value(); }
    bool hasProducts() const;

private:
    template<class Test> std::optional<StoreProductId> FindBoost(Test test) const;
    std::optional<StoreProductId> FindPaidBoost() const;
    std::optional<StoreProductId> FindFreeBoost() const;
    Product MakeProduct(std::optional<StoreProductId> id) const { return id ? _store->GetProduct(*id) : nullptr; }

    const std::shared_ptr<AfkRewardsModel> _model;
    const std::shared_ptr<IStoreViewModelsFactory> _store;
    const Mvvm::ValueQuery<Product> _product, _freeProduct;
};
DESCRIBED(AfkRewardsBoostDialogViewModel)

struct ShowBoostAfkRewards : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::AfkRewards::Presentation
