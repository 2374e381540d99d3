#include "Screens/Store/StorePendingRewardsService.h"

#include "Adverts/IdfaTrackingService.h"
#include "Purchases/IapModel.h"
#include "Scene/Application.h"
#include "SoundManager/ISoundManager.h"
#include "Store/StorePricePlugin.h"

namespace Kvd::Store::Model {

void StorePendingRewardsService::Initialize() {
    // The plugins must listen before either reports anything.
    _scope->Resolve<IStorePluginProvider>();
    _scope->Resolve<IIapModel>()->Start();
    _ads->HandleInterruptedAdShows();
}

void StorePendingRewardsService::Execute() {
    if (!_isBusy && _pending->rules.HasValidatedReward() && CanShowRewards()) HandOutAll().Detach();
}

bool StorePendingRewardsService::CanShowRewards() const {
    if (!Application::Get().focused.value() || _ads->isAdShowing() || _scope->Resolve<MetaModel>()->isBroken())
        return false;
    return _navigator->isGameplayStarted() ? _navigator->isGameplayPaused()
                                           : _root->GetDialogsCount(Ibo::UI::DialogsStack::common) > 0;
}

Async<> StorePendingRewardsService::HandOutAll() {
    _isBusy = true;
    const Disposable done([this] { _isBusy = false; });
    while (_pending->rules.HasValidatedReward() && CanShowRewards())
        co_await HandOut(_pending->rules.GetIdsByStatus(StorePendingRewardStatus::Validated)[0].rewardId);
}

Async<> StorePendingRewardsService::HandOut(StorePendingRewardId id) {
    const StorePendingRewardAnalyticsData data = _pending->rules.GetAnalyticsData(id);
    const std::optional<StoreProductId> productId = _pending->rules.GetProductId(id);
    const Ref<StoreProductRef> product = _pending->rules.GetProductRef(id);
    // No counter may tell the prize of a box before the box does.
    const auto meta = _scope->Resolve<MetaModel>();
    Disposable secrecy = meta->HoldVersion();
    InventoryGiveReport report = _pending->ConsumePendingReward(id);
    LogReceived(data, product, report);
    // The till rings now, and not at the press on the buy button, which may only have opened a question.
    if (product && (product->price.As<InventoryPriceRef>() || product->price.As<IapPriceRef>()))
        if (const auto till = _scope->Resolve<SoundManager::ISoundManager>()->GetEffect("Purchase")) till->Play({});

    const auto processor = _scope->Resolve<StoreRewardsProcessor>();
    co_await processor->PresentDraw(productId, product);
    secrecy.Dispose();
    co_await processor->ProcessStoreRewards(productId, product, std::move(report), data.source);
    if (product && product->price.As<AdsPriceRef>())
        co_await _scope->Resolve<IIdfaTrackingService>()->RequestIdfaTrackingIfRequired(
            IdfaRequestPlace::AfterGivingReward, {});
}

void StorePendingRewardsService::LogReceived(const StorePendingRewardAnalyticsData& data, Ref<StoreProductRef> product,
    const InventoryGiveReport& report) const {
    const auto analytics = _scope->Resolve<IClientGameAnalytics>();
    analytics->StartEcoTransaction(data.ecoSource, data.transactionId)
        ->LogItemsReceived(report.ToInventoryRewards().AsDictionary(), data.storeProductRef);
    if (product && product->categoryRef && product->categoryRef->category == StoreCategory::QueueBoxes)
        analytics->LogChestEventMilestone(product);
}

} // namespace Kvd::Store::Model
