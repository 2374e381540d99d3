#include "Screens/Store/StoreViewModelProvider.h"

#include "Scene/Application.h"
#include "Screens/Store/RandomDropInfoDialogs.h"
#include "Screens/Store/StoreBuyConfirmViewModel.h"
#include "Screens/Store/StoreChainOffers.h"
#include "Screens/Store/StorePageWindows.h"
#include "Screens/Store/StorePopups.h"
#include "Screens/Store/StoreViewModel.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Store/StorePendingRewardsRules.h"
#include "Text/Format.h"

namespace Kvd::Store::View {

StoreViewModelProvider::StoreViewModelProvider(std::shared_ptr<Ibo::UI::Root::IRootViewModel> root,
    std::shared_ptr<IStoreUIModel> storeUI, std::shared_ptr<IClientGameAnalytics> analytics, StoreFactory store)
    : _root(std::move(root)), _storeUI(std::move(storeUI)), _analytics(std::move(analytics)), _store(std::move(store)),
      _frames(Application::Get().Frames().Subscribe([this] { CloseLapsedOffers(); })) {}

void StoreViewModelProvider::Dispose() {
    _frames.Dispose();
    _tasks.End();
    _lifetime.Cancel();
}

template<class T, class... A> std::shared_ptr<T> StoreViewModelProvider::Make(A... arguments) const {
    return std::shared_ptr<T>(Jub::DI::Construct<T>(*_store->scope, std::move(arguments)...));
}

Async<> StoreViewModelProvider::Show(Ibo::UI::Root::IRootViewModel::Dialog dialog, bool isBlurred) const {
    return _root->ShowDialog(std::move(dialog), isBlurred, _lifetime.Token());
}

Async<> StoreViewModelProvider::ShowAndResetOrigin(Ibo::UI::Root::IRootViewModel::Dialog dialog, bool isBlurred) {
    co_await Show(dialog, isBlurred);
    _storeUI->ResetOrigin();
}

Async<> StoreViewModelProvider::ShowStore(Ref<InventoryRef> rewardItem, StoreCategory category, bool) {
    return ShowStoreProduct(_store->storeModel->GetProductByReward(rewardItem, category), false);
}

Async<> StoreViewModelProvider::ShowStoreProduct(std::optional<StoreProductId> productId, bool separateDialog) {
    if (const auto open = _storeViewModel.lock(); open && !open->closeRequested() && !separateDialog) {
        if (productId) open->ShowProduct(*productId);
        return open->close();
    }
    const auto screen = Make<StoreViewModel>(DialogsStack::common, productId);
    if (!separateDialog) _storeViewModel = screen;
    ShowAndResetOrigin(screen, false).Detach();
    return screen->close();
}

Async<bool> StoreViewModelProvider::ConfirmStoreBuy(DialogsStack stack, StoreProductId productId) {
    const auto question = Make<StoreBuyConfirmViewModel>(stack, productId);
    co_await Show(question);
    co_return question->isConfirmed();
}

Async<> StoreViewModelProvider::ShowStoreInsufficientCurrencyWindow(
    Ref<InventoryRef> item, int64_t amountNeeded, CancellationToken token) {
    const CancellationSource showing{_lifetime.Token(), token};
    co_await _root->ShowDialog(
        Make<StoreInsufficientCurrencyWindowViewModel>(item, amountNeeded), false, showing.Token());
    _storeUI->ResetOrigin();
}

Async<> StoreViewModelProvider::ShowEnergyStore(
    Ref<InventoryRef> energy, Ref<StoreCategoryRef> category, LocalizedStringId title) {
    if (!category) category = _store->catalog().storeSettings()->energyCategoryRef;
    co_await ShowAndResetOrigin(Make<EnergyStoreViewModel>(energy, category, title));
    _storeUI->ResetEnergyStoreBuyOrigin();
}

Async<> StoreViewModelProvider::ShowStoreSingleProductWindow(StoreProductId productId) {
    return ShowAndResetOrigin(Make<StoreSingleProductWindowViewModel>(productId), false);
}

Async<> StoreViewModelProvider::ShowOffer(DialogsStack stack, StoreProductId productId) {
    return ShowOfferPopup(productId, [=, this] { return Make<StoreOfferDialogViewModel>(stack, productId); });
}

Async<> StoreViewModelProvider::ShowCVAOfferScreen(StoreProductId productId) {
    return ShowOfferPopup(productId, [=, this] { return Make<CVAOfferScreenViewModel>(productId); });
}

Async<> StoreViewModelProvider::ShowOfferPopup(StoreProductId productId, std::function<OfferDialog()> build) {
    if (IsOfferDialogActive(productId))
        throw InvalidOperationException(Format("Offer popup for '{0}' already exists", productId.id));
    const OfferDialog dialog = build();
    const Disposable blocker = _store->uiModel->SetOfferPopupShown();
    co_await Track(productId, dialog);
    _storeUI->ResetOrigin();
}

Async<> StoreViewModelProvider::ShowOfferCloseConfirm(DialogsStack stack, StoreProductId productId) {
    for (const StoreOfferDialogData& open : _activeDialogs)
        if (open.productId == productId && open.dialog->isCloseConfirmDialog())
            throw InvalidOperationException(Format("Offer close confirm popup for '{0}' already exists", productId.id));
    const Ref<StoreProductRef> product = _store->catalog().GetProductRef(productId);
    const auto dialog = Make<StoreOfferCloseConfirmDialogViewModel>(stack, productId);
    co_await Track(productId, dialog);
    if (product && !dialog->isBuyPressed())
        _analytics->LogOfferCloseConfirmed(product, product->categoryRef->trackingOrigin);
    _storeUI->ResetOrigin();
}

Async<> StoreViewModelProvider::Track(StoreProductId productId, OfferDialog dialog) {
    const Async<> showing = Ibo::UI::Root::UntilClosing(dialog, Show(dialog)); // its reward takes its place
    _activeDialogs.push_back({productId, dialog, showing});
    const Disposable untrack([&] {
        std::erase_if(_activeDialogs, [&](const StoreOfferDialogData& open) { return open.dialog == dialog; });
    });
    co_await showing;
}

// An offer whose purchase was started stays until its reward comes; if none is on its way, it goes like any other.
void StoreViewModelProvider::CloseLapsedOffers() const {
    for (const StoreOfferDialogData& open : std::vector(_activeDialogs)) {
        if (_store->catalog().IsAvailable(open.productId) || open.dialog->isOfferBought()) continue;
        const auto& pending = _store->meta->rules.Get<StorePendingRewardsRules>();
        if (!open.dialog->isBuyPressed() || !pending.HasValidatedReward()) open.dialog->Close();
    }
}

const StoreViewModelProvider::StoreOfferDialogData* StoreViewModelProvider::FindOffer(StoreProductId productId) const {
    const auto found = std::ranges::find(_activeDialogs, productId, &StoreOfferDialogData::productId);
    return found == _activeDialogs.end() ? nullptr : &*found;
}

const StoreViewModelProvider::StoreOfferDialogData& StoreViewModelProvider::GetOffer(StoreProductId productId) const {
    if (const StoreOfferDialogData* open = FindOffer(productId)) return *open;
    throw KeyNotFoundException(Format("No offer popup for '{0}' is open.", productId.id));
}

Async<> StoreViewModelProvider::ShowQueueBoxPopup(StoreProductId productId) {
    const Ref<StoreProductRef> product = _store->catalog().GetProductRef(productId);
    _analytics->LogOfferShow(product, product->categoryRef->trackingOrigin);
    return Show(Make<StoreQueueBoxPopupViewModel>(product->groupRef));
}

Async<> StoreViewModelProvider::ShowRandomDropInfo(Ref<RandomDropCollectionRef> box) {
    return Show(Make<RandomDropInfoDialogViewModel>(box));
}

Async<> StoreViewModelProvider::ShowRandomDropQueueInfo(Ref<RandomDropQueueRef> box) {
    return Show(Make<RandomDropQueueInfoDialogViewModel>(box));
}

Async<> StoreViewModelProvider::ShowChainOfferPopup(Ref<StoreChainCatalogRef> chain) {
    _storeUI->OnOfferPopupShown();
    _analytics->LogOfferShow(chain, StoreBuyOriginAnalytics::Popup);
    return Show(Make<StoreChainOfferPopup>(chain));
}

Async<> StoreViewModelProvider::ShowChainOffersWindow(Ref<StoreChainCatalogRef> chain) {
    return ShowAndResetOrigin(Make<StoreChainOffersWindow>(chain));
}

Async<> StoreViewModelProvider::ShowOfferwallPopup(StoreProductId productId) {
    _storeUI->OnOfferPopupShown();
    return ShowAndResetOrigin(Make<StoreOfferwallPopup>(productId));
}

Async<> StoreViewModelProvider::ShowStorePersistentTokenPopup(StoreProductId productId) {
    _storeUI->OnOfferPopupShown();
    const Ref<StoreProductRef> product = _store->catalog().GetProductRef(productId);
    _analytics->LogOfferShow(product, StoreBuyOriginAnalytics::Popup);
    co_await ShowAndResetOrigin(Make<StorePersistentTokenPopup>(product->groupRef));
    _analytics->LogOfferClose(product, StoreBuyOriginAnalytics::Popup);
}

} // namespace Kvd::Store::View
