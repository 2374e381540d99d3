#include "Screens/Store/StorePendingRewardsService.h"

#include "Adverts/IdfaTrackingService.h"
#include "Purchases/IapModel.h"
#include "Scene/Application.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Screens/Lobby/LandingSceneModel.h"
#include "Store/StorePricePlugin.h"

namespace Kvd::Store::Model {

void StorePendingRewardsService::Initialize() {
    // The plugins must listen before either reports anything.
    _scope->Resolve<IStorePluginProvider>();
    _scope->Resolve<IIapModel>()->Start();
    _ads->HandleInterruptedAdShows();
}

// The pay for errands and the gifts of the server come without being asked for.
static bool IsGift(EcoSource source) { return source == EcoSource::Quest || source == EcoSource::Admin; }

void StorePendingRewardsService::Execute() {
    const bool canStart = !_isBusy && _pending->rules.HasValidatedReward() && CanShowRewards();
    if (canStart && !FindWaiting(false).IsEmpty()) HandOutAll().Detach();
    _idle.TryOpen(VisitTurn::Payment, [&] {
        if (!canStart || _isBusy || FindWaiting(true).IsEmpty()) return false;
        HandOutGift().Detach();
        return true;
    });
}

List<StorePendingRewardId> StorePendingRewardsService::FindWaiting(bool isGift) const {
    List<StorePendingRewardId> ids;
    for (const PendingRewardInfo& reward : _pending->rules.GetIdsByStatus(StorePendingRewardStatus::Validated))
        if (IsGift(_pending->rules.GetEcoSource(reward.rewardId)) == isGift) ids.Add(reward.rewardId);
    return ids;
}

bool StorePendingRewardsService::CanShowRewards() const {
    if (!Application::Get().focused.value() || _ads->isAdShowing() || _scope->Resolve<MetaModel>()->isBroken())
        return false;
    if (_root->GetDialogsCount(Ibo::UI::DialogsStack::levelUpFanfare) > 0) return false; // one after the other
    return _navigator->isGameplayStarted() ? _navigator->isGameplayPaused()
                                           : _root->GetDialogsCount(Ibo::UI::DialogsStack::common) > 0;
}

Async<> StorePendingRewardsService::HandOutAll() {
    _isBusy = true;
    const Disposable done([this] { _isBusy = false; });
    for (auto ids = FindWaiting(false); !ids.IsEmpty() && CanShowRewards(); ids = FindWaiting(false))
        co_await HandOut(ids[0]);
}

// All errands are paid in one window.
Async<> StorePendingRewardsService::HandOutGift() {
    _isBusy = true;
    const Disposable done([this] { _isBusy = false; });
    const List<StorePendingRewardId> gifts = FindWaiting(true);
    if (_pending->rules.GetEcoSource(gifts[0]) != EcoSource::Quest) co_return co_await HandOut(gifts[0]);
    InventoryGiveReport pay;
    for (const StorePendingRewardId id : gifts) {
        const StorePendingRewardAnalyticsData data = _pending->rules.GetAnalyticsData(id);
        if (data.ecoSource != EcoSource::Quest) continue;
        InventoryGiveReport report = _pending->ConsumePendingReward(id);
        LogReceived(data, nullptr, report);
        pay.Add(std::move(report));
    }
    co_await (*_scope->Resolve<ShowGenericReward>())("LID_QUESTS_UNCLAIMED", pay);
    _scope->Resolve<Features::LandingScreenBackground::LandingScreenBackgroundModel>()->scene().ResetHeroes();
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

    const auto processor = _scope->Resolve<StoreRewardsProcessor>();
    co_await processor->PresentDraw(productId, product);
    secrecy.Dispose();
    co_await processor->ProcessStoreRewards(productId, product, std::move(report), data.source);
    if (product && product->price.As<AdsPriceRef>())
        co_await _scope->Resolve<IIdfaTrackingService>()->RequestIdfaTrackingIfRequired(
            IdfaRequestPlace::AfterGivingReward, {});
    _scope->Resolve<Features::LandingScreenBackground::LandingScreenBackgroundModel>()->scene().ResetHeroes();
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
