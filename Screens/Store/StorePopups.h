#pragma once
#include "Screens/Store/StoreProductGroupViewModel.h"
#include "Screens/Store/StoreProductQueueBoxGroupViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Shell/Items/PersistentTokenViewModel.h"

// The popups that sell one kind of product outside the store's screen.
namespace Kvd::Store::View {

class StorePopup : public Ibo::UI::RootDialog<>, public Mvvm::IVersioned {
public:
    int32_t version() const override { return store->meta->version(); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }

protected:
    explicit StorePopup(StoreFactory store) : store(std::move(store)) {}

    const StoreFactory store;
};
DESCRIBED(StorePopup)

// Invites the player to the offerwall.
class StoreOfferwallPopup final : public StorePopup {
public:
    StoreOfferwallPopup(StoreProductId productId, StoreFactory store);

    bool closeRequested() const override { return RootDialog::closeRequested() || !product(); }
    std::shared_ptr<IStoreProductViewModel> product() const { return _product.value(); }
    std::shared_ptr<TaskViewModel> timer() const { return product() ? product()->removeTimer() : nullptr; }
    void ShowOfferwall();

private:
    const Query<IStoreProductViewModel> _product;
};
DESCRIBED(StoreOfferwallPopup)

// Offers the products of a token. It closes when the token is bought, expires, or enters its warning period.
class StorePersistentTokenPopup final : public StorePopup {
public:
    StorePersistentTokenPopup(Ref<StoreProductGroupRef> group, StoreFactory store);

    bool closeRequested() const override;
    std::shared_ptr<StoreProductGroupViewModel> productGroup() const;

private:
    std::pair<bool, bool> GetTokenState() const { return {_token->isActive(), _token->isExpirationWarning()}; }

    const std::shared_ptr<StoreProductGroupViewModel> _productGroup;
    std::shared_ptr<PersistentTokenViewModel> _token;
    std::pair<bool, bool> _stateAtOpening;
};
DESCRIBED(StorePersistentTokenPopup)

class StoreQueueBoxPopupViewModel final : public StorePopup {
public:
    StoreQueueBoxPopupViewModel(Ref<StoreProductGroupRef> group, StoreFactory factory)
        : StorePopup(std::move(factory)), queueBoxProduct(store->GetQueueBoxProductGroup(group)) {}

    const std::shared_ptr<StoreProductQueueBoxGroupViewModel> queueBoxProduct;
};
DESCRIBED(StoreQueueBoxPopupViewModel)

// Returns the token that the first item of the product's reward extends, or none.
std::optional<PersistentTokenId> FindTokenOf(const StoreProductRef& product, const PersistentTokenRules& tokens);

} // namespace Kvd::Store::View
