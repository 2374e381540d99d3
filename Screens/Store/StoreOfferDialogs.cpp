#include "Screens/Store/StoreOfferDialogs.h"

namespace Kvd::Store::View {

DESCRIBE(IStoreOfferDialogBaseViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(interstitial, offer, useAltBackground,
        isOfferBought, onOfferBought, isBuyPressed, isOneTimeOffer, isCloseConfirmDialog) ACTIONS(Close)
        VOLATILE(isBuyPressed))
DESCRIBE(StoreOfferDialogViewModel, BASE(IStoreOfferDialogBaseViewModel) ACTIONS(CloseWithConfirm))
DESCRIBE(StoreOfferCloseConfirmDialogViewModel, BASE(IStoreOfferDialogBaseViewModel))
DESCRIBE(CVAOfferScreenViewModel,
    INTERFACES(IStoreOfferDialogBaseViewModel, IScreenLockerViewModel) PROPERTIES(rewards, onDropped))
DESCRIBE(StoreSingleProductWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(product, interstitial) ACTIONS(Close))

IStoreOfferDialogBaseViewModel::IStoreOfferDialogBaseViewModel(
    DialogsStack stack, StoreProductId productId, StoreFactory factory)
    : interstitial(std::make_shared<InterstitialViewModel>(factory->meta)), store(std::move(factory)),
      productId(productId), productRef(store->catalog().GetProductRef(productId)), _stack(stack),
      _offer(productRef ? store->GetProduct(productId, [this] { OnBuyPressed(); }) : nullptr) {}

std::shared_ptr<IStoreProductViewModel> IStoreOfferDialogBaseViewModel::offer() const {
    return _isOfferBought || store->catalog().HasProduct(productId) ? _offer : nullptr;
}

bool IStoreOfferDialogBaseViewModel::isOneTimeOffer() const {
    return productRef && productRef->categoryRef == store->catalog().storeSettings()->oneTimeOffersCategoryRef;
}

void IStoreOfferDialogBaseViewModel::SetBought() {
    _isOfferBought = true;
    _changes++;
    onOfferBought->Invoke();
}

StoreOfferDialogViewModel::StoreOfferDialogViewModel(DialogsStack stack, StoreProductId productId, StoreFactory factory,
    std::shared_ptr<IStoreUIModel> storeUI, std::shared_ptr<IClientGameAnalytics> analytics)
    : IStoreOfferDialogBaseViewModel(stack, productId, std::move(factory)), _storeUI(std::move(storeUI)),
      _analytics(std::move(analytics)) {
    _storeUI->OnOfferPopupShown();
    if (productRef) _analytics->LogOfferShow(productRef, _storeUI->buyOrigin());
}

void StoreOfferDialogViewModel::Close() {
    if (!closeRequested() && productRef) _analytics->LogOfferClose(productRef, _storeUI->buyOrigin());
    RootDialog::Close();
}

void StoreOfferDialogViewModel::CloseWithConfirm() {
    if (isOneTimeOffer() && !isOfferBought() && !closeRequested())
        (*store->scope->Resolve<Ibo::UI::Meta::ShowOfferCloseConfirm>())(dialogsStack(), productId, {}).Detach();
    Close();
}

CVAOfferScreenViewModel::CVAOfferScreenViewModel(
    StoreProductId productId, StoreFactory factory, std::shared_ptr<IClientGameAnalytics> analytics)
    : IStoreOfferDialogBaseViewModel(DialogsStack::dialogs, productId, std::move(factory)) {
    const auto& queues = store->meta->rules.Get<RandomDropQueueRules>();
    if (const Ref<RandomDropQueueRef> queue = store->GetQueueOf(*productRef))
        for (const RandomDropQueueRewardId& reward : queues.GetRewards(queues.GetRandomDropQueueId(queue)))
            rewards.Add(store->GetQueueBoxReward(reward));
    analytics->LogAdOffer(productRef->price);
}

void CVAOfferScreenViewModel::SetBought() {
    IStoreOfferDialogBaseViewModel::SetBought();
    if (std::ranges::any_of(rewards, [](const auto& reward) { return reward->isJustDropped(); }))
        onDropped->Invoke();
    else
        Close();
}

StoreSingleProductWindowViewModel::StoreSingleProductWindowViewModel(
    StoreProductId productId, StoreFactory store, std::shared_ptr<IClientGameAnalytics> analytics)
    : interstitial(std::make_shared<InterstitialViewModel>(store->meta)), _store(std::move(store)),
      _analytics(std::move(analytics)) {
    if (!_store->catalog().IsAvailable(productId)) return;
    _product = _store->GetProduct(productId, [this] { Close(); });
    _analytics->LogOfferShow(_product->productRef(), _product->productRef()->categoryRef->trackingOrigin);
}

std::shared_ptr<IStoreProductViewModel> StoreSingleProductWindowViewModel::product() const {
    return _product && _store->catalog().IsAvailable(_product->productId()) ? _product : nullptr;
}

void StoreSingleProductWindowViewModel::Close() {
    if (_product && !RootDialog::closeRequested())
        _analytics->LogOfferClose(_product->productRef(), _product->productRef()->categoryRef->trackingOrigin);
    RootDialog::Close();
}

} // namespace Kvd::Store::View
