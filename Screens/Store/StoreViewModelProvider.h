#pragma once
#include "Screens/Store/StoreOfferDialogs.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Store::View {

class StoreViewModel;

// Opens the store's windows, keeps one store screen open at a time, and tracks the open offers. Other features reach it
// through the functions of ShowScreens.h. Each task finishes when its window is closed.
class StoreViewModelProvider final : public IDisposable {
public:
    StoreViewModelProvider(std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, std::shared_ptr<IStoreUIModel> storeUI,
        std::shared_ptr<IClientGameAnalytics> analytics, StoreFactory store);
    void Dispose() override;

    // Shows a page of the store, and finishes as soon as the screen is asked to close. Uses the store screen that is
    // open, if there is one and `separateDialog` does not ask for another.
    Async<> ShowStore(Ref<InventoryRef> rewardItem, StoreCategory category, bool separateDialog);
    Async<> ShowStoreProduct(std::optional<StoreProductId> productId, bool separateDialog);

    Async<bool> ConfirmStoreBuy(DialogsStack stack, StoreProductId productId);
    Async<> ShowStoreInsufficientCurrencyWindow(Ref<InventoryRef> item, int64_t amountNeeded, CancellationToken token);
    // Shows the page of an energy; without a category, that of the store's settings.
    Async<> ShowEnergyStore(Ref<InventoryRef> energy, Ref<StoreCategoryRef> category, LocalizedStringId title);
    Async<> ShowStoreSingleProductWindow(StoreProductId productId);
    // Shows an offer; throws while the product's offer, or its close confirmation, is open.
    Async<> ShowOffer(DialogsStack stack, StoreProductId productId);
    Async<> ShowCVAOfferScreen(StoreProductId productId);
    Async<> ShowOfferCloseConfirm(DialogsStack stack, StoreProductId productId);
    Async<> ShowQueueBoxPopup(StoreProductId productId);
    Async<> ShowRandomDropInfo(Ref<RandomDropCollectionRef> box);
    Async<> ShowRandomDropQueueInfo(Ref<RandomDropQueueRef> box);
    Async<> ShowChainOfferPopup(Ref<StoreChainCatalogRef> chain);
    Async<> ShowChainOffersWindow(Ref<StoreChainCatalogRef> chain);
    Async<> ShowOfferwallPopup(StoreProductId productId);
    Async<> ShowStorePersistentTokenPopup(StoreProductId productId);

    bool IsOfferDialogActive(StoreProductId productId) const { return FindOffer(productId) != nullptr; }
    // Changes or awaits an open offer; throws unless IsOfferDialogActive.
    void SetBought(StoreProductId productId) const { GetOffer(productId).dialog->SetBought(); }
    Async<> WaitDialogClosed(StoreProductId productId) const { return GetOffer(productId).dialogTask; }

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    using OfferDialog = std::shared_ptr<IStoreOfferDialogBaseViewModel>;
    struct StoreOfferDialogData {
        StoreProductId productId;
        OfferDialog dialog;
        Async<> dialogTask;
    };

    template<class T, class... A> std::shared_ptr<T> Make(A... arguments) const;
    Async<> Show(Ibo::UI::Root::IRootViewModel::Dialog dialog, bool isBlurred = true) const;
    Async<> ShowAndResetOrigin(Ibo::UI::Root::IRootViewModel::Dialog dialog, bool isBlurred = true);
    Async<> ShowOfferPopup(StoreProductId productId, std::function<OfferDialog()> build);
    Async<> Track(StoreProductId productId, OfferDialog dialog);
    const StoreOfferDialogData* FindOffer(StoreProductId productId) const;
    const StoreOfferDialogData& GetOffer(StoreProductId productId) const;
    void CloseLapsedOffers() const;

    const std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    const std::shared_ptr<IStoreUIModel> _storeUI;
    const std::shared_ptr<IClientGameAnalytics> _analytics;
    const StoreFactory _store;
    std::vector<StoreOfferDialogData> _activeDialogs;
    std::weak_ptr<StoreViewModel> _storeViewModel;
    Disposable _frames;
    CancellationSource _lifetime;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Store::View

using Kvd::Store::View::StoreViewModelProvider;
