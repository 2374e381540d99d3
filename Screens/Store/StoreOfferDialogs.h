#pragma once
#include "Screens/Advertising/InterstitialViewModel.h"
#include "Screens/Store/StoreProductQueueBoxGroupViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Shell/Navigation/ShowScreens.h"
#include "Store/StoreUIModel.h"

namespace Kvd::Store::View {

using Ibo::UI::DialogsStack;
using Ibo::UI::RootDialog;

// A dialog that offers one product. StoreViewModelProvider tells it when the product is bought, and closes it when the
// product goes.
class IStoreOfferDialogBaseViewModel : public RootDialog<>, public Mvvm::IVersioned {
public:
    int32_t version() const override { return store->meta->version() + _changes; }
    DialogsStack dialogsStack() const override { return _stack; }

    // The offered product; none once it has left the catalogue, unless it was bought here.
    std::shared_ptr<IStoreProductViewModel> offer() const;
    bool isOneTimeOffer() const;
    bool useAltBackground() const { return isCloseConfirmDialog(); }
    virtual bool isCloseConfirmDialog() const { return false; }
    bool isOfferBought() const { return _isOfferBought; }
    bool isBuyPressed() const { return _isBuyPressed; }

    virtual void OnBuyPressed() { _isBuyPressed = true; }
    virtual void SetBought();

    const std::shared_ptr<InterstitialViewModel> interstitial;
    const std::shared_ptr<ViewModelEvent> onOfferBought = std::make_shared<ViewModelEvent>();

protected:
    IStoreOfferDialogBaseViewModel(DialogsStack stack, StoreProductId productId, StoreFactory store);

    const StoreFactory store;
    const StoreProductId productId;
    const Ref<StoreProductRef> productRef;

private:
    const DialogsStack _stack;
    std::shared_ptr<IStoreProductViewModel> _offer;
    bool _isOfferBought = false, _isBuyPressed = false;
    int32_t _changes = 0;
};
DESCRIBED(IStoreOfferDialogBaseViewModel)

class StoreOfferDialogViewModel final : public IStoreOfferDialogBaseViewModel {
public:
    StoreOfferDialogViewModel(DialogsStack stack, StoreProductId productId, StoreFactory store,
        std::shared_ptr<IStoreUIModel> storeUI, std::shared_ptr<IClientGameAnalytics> analytics);

    void Close() override;
    // Closes the dialog; a one-time offer that was not bought is then offered once more.
    void CloseWithConfirm();

private:
    const std::shared_ptr<IStoreUIModel> _storeUI;
    const std::shared_ptr<IClientGameAnalytics> _analytics;
};
DESCRIBED(StoreOfferDialogViewModel)

// The last word on a one-time offer that the player is closing.
class StoreOfferCloseConfirmDialogViewModel final : public IStoreOfferDialogBaseViewModel {
public:
    StoreOfferCloseConfirmDialogViewModel(DialogsStack stack, StoreProductId productId, StoreFactory factory)
        : IStoreOfferDialogBaseViewModel(stack, productId, std::move(factory)),
          _onClose(store->uiModel->SetOfferPopupShown()) {}

    bool isCloseConfirmDialog() const override { return true; }
    void OnBuyPressed() override {
        IStoreOfferDialogBaseViewModel::OnBuyPressed();
        Close();
    }
    void Close() override {
        _onClose.Dispose();
        RootDialog::Close();
    }

private:
    Disposable _onClose;
};
DESCRIBED(StoreOfferCloseConfirmDialogViewModel)

// The offer of the landing screen whose reward is drawn from a queue box.
class CVAOfferScreenViewModel final : public IStoreOfferDialogBaseViewModel, public IScreenLockerViewModel {
public:
    CVAOfferScreenViewModel(
        StoreProductId productId, StoreFactory store, std::shared_ptr<IClientGameAnalytics> analytics);

    bool isScreenLocked() const override { return _isScreenLocked.value(); }
    void ActivateScreenLocker() override { _isScreenLocked.value(true); }
    void DeactivateScreenLocker() override { _isScreenLocked.value(false); }

    void SetBought() override;

    // Prizes of a queue box; empty when the reward is none.
    List<std::shared_ptr<StoreProductQueueBoxRewardViewModel>> rewards;
    // Raised when an item was drawn while others are left.
    const std::shared_ptr<ViewModelEvent> onDropped = std::make_shared<ViewModelEvent>();

private:
    const ReactiveProperty<bool> _isScreenLocked{false};
};
DESCRIBED(CVAOfferScreenViewModel)

// A window with one product, which closes as the purchase starts.
class StoreSingleProductWindowViewModel final : public RootDialog<>, public Mvvm::IVersioned {
public:
    StoreSingleProductWindowViewModel(
        StoreProductId productId, StoreFactory store, std::shared_ptr<IClientGameAnalytics> analytics);

    int32_t version() const override { return _store->meta->version(); }
    DialogsStack dialogsStack() const override { return DialogsStack::dialogsWithTopBar; }
    bool closeRequested() const override { return RootDialog::closeRequested() || !product(); }
    void Close() override;

    // The product; none unless it is on offer.
    std::shared_ptr<IStoreProductViewModel> product() const;

    const std::shared_ptr<InterstitialViewModel> interstitial;

private:
    const StoreFactory _store;
    const std::shared_ptr<IClientGameAnalytics> _analytics;
    std::shared_ptr<IStoreProductViewModel> _product;
};
DESCRIBED(StoreSingleProductWindowViewModel)

} // namespace Kvd::Store::View
