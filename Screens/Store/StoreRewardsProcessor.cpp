#include "Screens/Store/StoreRewardsProcessor.h"

#include "Records/Campaign.h"
#include "Records/GameFlow.h"
#include "Records/Heroes.h"
#include "Regions/RegionsRules.h"
#include "Screens/Campaign/ShowCampaigns.h"
#include "Screens/MysteryBox/MysteryBoxRewardViewModel.h"
#include "Screens/Store/StoreProductQueueBoxGroupViewModel.h"
#include "Shell/Navigation/NavigationInteractor.h"
#include "Subscriptions/SubscriptionRules.h"

namespace Kvd::Store::Model {

static bool HasHeroInReport(const InventoryGiveReport& report) {
    for (const auto& [item, count] : report.AccumulateItems())
        if (item.As<HeroRef>()) return true;
    return false;
}

// Returns none for a product that gives several things.
static Ref<InventoryRef> OnlyRewardOf(Ref<StoreProductRef> product) {
    return product && product->reward.Count() == 1 ? product->reward.GetItems()[0].item : nullptr;
}

Async<> StoreRewardsProcessor::PresentDraw(std::optional<StoreProductId> productId, Ref<StoreProductRef> product) {
    const auto store = _scope->Resolve<IStoreViewModelsFactory>();
    const Ref<RandomDropQueueRef> queue = product ? store->GetQueueOf(*product) : nullptr;
    if (!queue) co_return;
    if (productId && _windows->IsOfferDialogActive(*productId)) {
        _windows->SetBought(*productId);
        co_return co_await _windows->WaitDialogClosed(*productId);
    }
    const auto box = std::exchange(store->openedBox, {}).lock();
    if (box && box->randomDropQueueRef == queue) co_await box->PresentDrop();
}

Async<> StoreRewardsProcessor::ProcessStoreRewards(std::optional<StoreProductId> productId,
    Ref<StoreProductRef> product, InventoryGiveReport report, StorePendingRewardSource source) {
    const Ref<InventoryRef> reward = OnlyRewardOf(product);
    if (reward.As<ExtraMatchRewardRef>()) co_return; // the run's result has shown it
    const bool isOffer = productId && _windows->IsOfferDialogActive(*productId);
    if (isOffer) _windows->SetBought(*productId);
    if (product && IsMysteryBox(*product)) {
        co_await (*_scope->Resolve<ShowMysteryBoxRewardWindow>())(report, product->visualRef->storePrefabRef);
        co_return;
    }
    if (const auto token = reward.As<SubscriptionTokenRef>()) {
        const SubscriptionId id =
            _meta->rules.Get<SubscriptionRules>().GetSubscriptionId(token->planRef->subscriptionRef);
        co_await (*_scope->Resolve<Ibo::UI::Meta::ShowSubscriptionBenefitReward>())(id, {});
        co_return;
    }
    if (isOffer && _windows->IsOfferDialogActive(*productId)) {
        co_await _windows->WaitDialogClosed(*productId);
        const auto navigation = _scope->Resolve<INavigationInteractor>();
        if (HasHeroInReport(report) && navigation->HasPage(MainPages::Heroes))
            co_return navigation->NavigateTo(MainPages::Heroes);
    }
    // As after a win, the map goes on to the next region.
    if (reward.As<CompleteRegionRewardRef>())
        co_return (*_scope->Resolve<ShowCampaigns>())(_meta->rules.Get<RegionsRules>().GetCurrentCampaignRegionRef());
    co_await (*_scope->Resolve<ShowGenericReward>())(GetRewardCaption(product, source), report);
}

LocalizedStringId StoreRewardsProcessor::GetRewardCaption(
    Ref<StoreProductRef> product, StorePendingRewardSource source) const {
    const Ref<PriceBaseRef> price = product ? product->price : nullptr;
    if (source == StorePendingRewardSource::Offerwall || price.As<OfferwallPriceRef>())
        return Settings().offerwallRewardCaptionLid;
    return LocalizedStringId(price.As<AdsPriceRef>() ? Settings().adRewardCaptionLid : Settings().rewardCaptionLid);
}

} // namespace Kvd::Store::Model
