#pragma once
#include "Screens/Advertising/InterstitialViewModel.h"
#include "Screens/Store/StoreViewModelsFactory.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Store::View {

// Advertises a chain of offers by its current step. It closes when the chain has none left.
class StoreChainOfferPopup final : public Ibo::UI::RootDialog<>, public Mvvm::IVersioned {
public:
    StoreChainOfferPopup(Ref<StoreChainCatalogRef> chain, StoreFactory store);

    int32_t version() const override { return _store->meta->version(); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }
    bool closeRequested() const override { return RootDialog::closeRequested() || !product(); }

    std::shared_ptr<IStoreProductViewModel> product() const { return _product.value(); }
    std::shared_ptr<TaskViewModel> timer() const { return _timer.value(); }
    // Leads to the whole chain.
    void LocateAndClose();

    const Ref<StoreChainCatalogRef> chainCatalogRef;

private:
    std::optional<StoreProductId> FindCurrentStep() const;

    const StoreFactory _store;
    const Query<IStoreProductViewModel> _product;
    const Query<TaskViewModel> _timer;
};
DESCRIBED(StoreChainOfferPopup)

// The next steps of a chain of offers. It closes when there are none.
class StoreChainOffersWindow final : public Ibo::UI::RootDialog<>, public Mvvm::IVersioned {
public:
    StoreChainOffersWindow(Ref<StoreChainCatalogRef> chain, StoreFactory store);

    int32_t version() const override { return _store->meta->version(); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
    bool closeRequested() const override { return RootDialog::closeRequested() || products->Count() == 0; }
    void Close() override;

    std::shared_ptr<TaskViewModel> timer() const { return _timer.value(); }

    const Ref<StoreChainCatalogRef> chainCatalogRef;
    const Collection<StoreProductListItemViewModel> products;
    std::shared_ptr<InterstitialViewModel> interstitial; // only if a listed step costs real money

private:
    using Step = std::pair<StoreProductId, int32_t>; // with its position

    List<Step> GetSteps() const;

    const StoreFactory _store;
    const Query<TaskViewModel> _timer;
    Disposable _onClose;
};
DESCRIBED(StoreChainOffersWindow)

} // namespace Kvd::Store::View
