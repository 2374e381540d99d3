#include "AfkRewards/AfkRewardRules.h"
#include "BattlePass/BattlePassRules.h"
#include "Challenge/ChallengeRules.h"
#include "CurrencyForAds/CurrencyForAdsModel.h"
#include "DI/BindDelegate.h"
#include "Diagnostics/Log.h"
#include "ExchangeEvents/ExchangeEventsRules.h"
#include "HordeEvent/HordeEventRules.h"
#include "Quests/QuestRules.h"
#include "Regions/RegionsRules.h"
#include "Rules/MetaScopeEntry.h"
#include "Screens/Campaign/ShowCampaigns.h"
#include "Screens/FindItem/FindItemPlaceViewModel.h"
#include "Screens/LiveEvents/FirstOf.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Shell/Navigation/NavigationInteractor.h"
#include "Store/IStoreModel.h"
#include "Trials/TrialsRules.h"

// The kinds of places, and the factory that chooses among them. Constant flags are taken when the place is listed. What
// the player has bought up or claimed is out of stock.
namespace Kvd::FindItem::Presentation {
namespace {

using std::ranges::any_of;
using std::ranges::none_of;

class FindItemPlaceStoreViewModel final : public FindItemPlaceViewModel {
public:
    FindItemPlaceStoreViewModel(const Request& request, StoreCategory category)
        : FindItemPlaceViewModel(request), _category(category) {
        const auto store = scope->Resolve<IStoreModel>();
        const std::optional<StoreProductId> product = store->GetProductByReward(item, category);
        _isOutOfStock = !product || store->catalogRules().IsDisabled(*product);
    }

    bool isOutOfStock() const override { return _isOutOfStock; }
    void GoToPlace() const override {
        scope->Resolve<INavigationInteractor>()->NavigateTo(
            {.page = MainPages::Store, .rewardItemRef = item, .category = _category});
    }

private:
    const StoreCategory _category;
    bool _isOutOfStock = false;
};

class FindItemPlaceCurrencyForAdsViewModel final : public FindItemPlaceViewModel {
public:
    explicit FindItemPlaceCurrencyForAdsViewModel(const Request& request)
        : FindItemPlaceViewModel(request), _currency(item.As<CurrencyRef>()), _count(request.count),
          _productId(RulesOf<CurrencyForAdsRules>().GetAdProductId()) {
        if (!_currency) throw ArgumentException("Only currencies for ads supported", "item");
        _isOutOfStock = !_productId || scope->Resolve<IStoreModel>()->CanBuy(*_productId) != CanBuyErrorCode::None ||
                        !RulesOf<CurrencyForAdsRules>().CanPurchase(_currency, _count);
    }

    bool isOutOfStock() const override { return _isOutOfStock; }
    void GoToPlace() const override {
        if (!_productId) return LOG(Error, "productId is null");
        meta->Get<CurrencyForAdsModel>().StartPurchase(_currency, _count);
        scope->Resolve<IStoreModel>()->Buy(*_productId);
    }

private:
    const Ref<CurrencyRef> _currency;
    const int64_t _count;
    const std::optional<StoreProductId> _productId;
    bool _isOutOfStock = false;
};

class FindItemPlaceBattlePassViewModel final : public FindItemPlaceViewModel {
public:
    using FindItemPlaceViewModel::FindItemPlaceViewModel;

    bool isLocked() const override { return _isLocked; }
    bool isOutOfStock() const override {
        const auto gives = [this](BattlePassRewardId id) {
            return _passes.CanClaimReward(id) != BattlePassClaimResult::AlreadyClaimed &&
                   CanDropFrom(_passes.GetReward(id).item);
        };
        for (const BattlePassId id : _passes.GetActiveBattlePassIds())
            for (const BattlePassMilestoneRefId milestone : _passes.GetMilestones(id))
                if (any_of(_passes.GetCommonRewards(milestone), gives) ||
                    any_of(_passes.GetPremiumRewards(milestone), gives))
                    return false;
        return true;
    }
    void GoToPlace() const override {
        if (const auto id = FirstOf(_passes.GetActiveBattlePassIds()))
            Open<ShowBattlePassWindow>(*id, CancellationToken(), item);
    }

private:
    const BattlePassRules& _passes = RulesOf<BattlePassRules>();
    const bool _isLocked = !_passes.IsFeatureAvailable();
};

class FindItemPlaceQuestsViewModel final : public FindItemPlaceViewModel {
public:
    using FindItemPlaceViewModel::FindItemPlaceViewModel;

    bool isLocked() const override { return _isLocked; }
    bool isOutOfStock() const override {
        return none_of(_quests.GetQuests(),
            [this](QuestId id) { return !_quests.IsClaimed(id) && CanDropFrom(_quests.GetRewards(id)); });
    }
    void GoToPlace() const override { Open<ShowQuestsWindow>(); }

private:
    const QuestRules& _quests = RulesOf<QuestRules>();
    // The quests' window belongs to a pass, so without one there is nowhere to go.
    const bool _isLocked =
        !_quests.IsFeatureAvailable() || RulesOf<BattlePassRules>().GetActiveBattlePassIds().IsEmpty();
};

class FindItemPlaceAfkRewardsViewModel final : public FindItemPlaceViewModel {
public:
    using FindItemPlaceViewModel::FindItemPlaceViewModel;

    bool isLocked() const override { return _isLocked; }
    bool isOutOfStock() const override { return !_rewards.CanConsume() || !CanDropFrom(_rewards.CalculateRewards()); }
    void GoToPlace() const override { Open<ShowAfkRewards>(CancellationToken()); }

private:
    const AfkRewardRules& _rewards = RulesOf<AfkRewardRules>();
    const bool _isLocked = !_rewards.IsFeatureAvailable();
};

class FindItemPlaceChallengesViewModel final : public FindItemPlaceViewModel {
public:
    using FindItemPlaceViewModel::FindItemPlaceViewModel;

    bool isLocked() const override { return !_challenges.IsFeatureAvailable(); }
    bool isOutOfStock() const override {
        for (const ChallengeId challenge : _challenges.GetActiveChallenges())
            for (const ChallengeDifficultyId difficulty : _challenges.GetDifficulties(challenge))
                if (!_challenges.IsRewardClaimed(difficulty) &&
                    CanDropFrom(_challenges.GetDifficultyRef(difficulty)->rewards))
                    return false;
        return true;
    }
    void GoToPlace() const override { Open<ShowChallengeWindow>(CancellationToken()); }

private:
    const ChallengeRules& _challenges = RulesOf<ChallengeRules>();
};

class FindItemPlaceTrialsViewModel final : public FindItemPlaceViewModel {
public:
    using FindItemPlaceViewModel::FindItemPlaceViewModel;

    bool isLocked() const override { return _isLocked; }
    void GoToPlace() const override { Open<NavigateToTrialsWindow>(std::nullopt, CancellationToken()); }

private:
    const bool _isLocked = !RulesOf<TrialsRules>().IsFeatureAvailable();
};

class FindItemPlaceHordeEventViewModel final : public FindItemPlaceViewModel {
public:
    using FindItemPlaceViewModel::FindItemPlaceViewModel;

    bool isLocked() const override { return _isLocked; }
    void GoToPlace() const override { Open<ShowHordeEventWindow>(HordeEventWindowTab::Main); }

private:
    const bool _isLocked = RulesOf<HordeEventRules>().GetActiveEvents().IsEmpty();
};

class FindItemPlaceExchangeEventViewModel final : public FindItemPlaceViewModel {
public:
    FindItemPlaceExchangeEventViewModel(const Request& request, ExchangeEventWindowTab tab)
        : FindItemPlaceViewModel(request), _tab(tab) {}

    bool isLocked() const override { return !GetEvent(); }
    bool isOutOfStock() const override {
        const std::optional<ExchangeEventId> id = GetEvent();
        if (!id) return false;
        const ExchangeEventRef& event = *RulesOf<ExchangeEventsRules>().GetExchangeEventRef(*id);
        switch (_tab) {
            using enum ExchangeEventWindowTab;
        case Quests: return none_of(event.questPoolRefs, [this](auto pool) { return HasOpenQuest(pool); });
        case Exchange: return !HasEnabledProduct(event.exchangeProductsCategoryRef);
        case Chests: return false;
        case Offers: return !HasEnabledProduct(event.offersCategoryRef);
        }
        throw ArgumentOutOfRangeException("tab");
    }
    void GoToPlace() const override {
        const std::optional<ExchangeEventId> id = GetEvent();
        if (!id) return LOG(Error, "GoToPlace must not be called");
        Open<ShowExchangeEvent>(*id, _tab, CancellationToken());
    }

private:
    std::optional<ExchangeEventId> GetEvent() const { return FirstOf(RulesOf<ExchangeEventsRules>().GetAllEvents()); }
    bool HasOpenQuest(Ref<QuestPoolRef> pool) const {
        const auto& quests = RulesOf<QuestRules>();
        return any_of(quests.GetQuestsOfPool(pool),
            [&](QuestId id) { return quests.IsInProgress(id) || quests.IsCompleted(id); });
    }
    bool HasEnabledProduct(Ref<StoreCategoryRef> category) const {
        const auto& catalog = RulesOf<StoreCatalogRules>();
        return any_of(catalog.GetAvailableProducts(), [&](StoreProductId id) {
            return !catalog.IsDisabled(id) && catalog.GetProductRef(id)->categoryRef == category;
        });
    }

    const ExchangeEventWindowTab _tab;
};

class FindItemPlaceCampaignActRewardBoxViewModel final : public FindItemPlaceViewModel {
public:
    using FindItemPlaceViewModel::FindItemPlaceViewModel;

    bool isLocked() const override { return !FindBox(); }
    bool isOutOfStock() const override { return !isLocked() && _regions.IsClaimed(FindBox()); }
    void GoToPlace() const override { (*scope->Resolve<ShowCampaignActRewardBox>())(FindBox()); }

private:
    // Returns the first unclaimed box of an unlocked act that holds the item; else the last claimed one, or none.
    Ref<CampaignActRewardBoxRef> FindBox() const {
        Ref<CampaignActRewardBoxRef> claimed;
        for (const Ref<CampaignActRef> act : _regions.GetOrderedCampaignActs()) {
            if (!_regions.IsUnlocked(act)) continue;
            for (const Ref<CampaignActRewardBoxRef> box : RegionsRules::GetCampaignActBoxes(act)) {
                if (_regions.GetRewards(box).GetAmount(item) == 0) continue;
                if (!_regions.IsClaimed(box)) return box;
                claimed = box;
            }
        }
        return claimed;
    }

    const RegionsRules& _regions = RulesOf<RegionsRules>();
};

using SharedPlace = std::shared_ptr<FindItemPlaceViewModel>;

// Returns a view model if the place's record is of this class, or else none.
template<class Record, class ViewModel, class... A>
SharedPlace PlaceIf(const FindItemPlaceViewModel::Request& request, A... arguments) {
    return request.place.As<Record>() ? std::make_shared<ViewModel>(request, arguments...) : nullptr;
}

SharedPlace MakePlace(OwnScope scope, Ref<ItemRetrievePlaceRef> place, Ref<InventoryRef> item, int64_t count) {
    using Shop = FindItemPlaceStoreViewModel;
    using Exchange = FindItemPlaceExchangeEventViewModel;
    const FindItemPlaceViewModel::Request request{place, item, count, scope};
    if (const auto ads = PlaceIf<ItemRetrievePlaceCurrencyForAdsRef, FindItemPlaceCurrencyForAdsViewModel>(request))
        return ads->isOutOfStock() ? nullptr : ads;
    for (const SharedPlace& made : {
             PlaceIf<ItemRetrievePlaceBankRef, Shop>(request, StoreCategory::Currency),
             PlaceIf<ItemRetrievePlaceDailyDealsRef, Shop>(request, StoreCategory::DailyDeals),
             PlaceIf<ItemRetrievePlaceMysteryBoxesRef, Shop>(request, StoreCategory::MysteryBoxes),
             PlaceIf<ItemRetrievePlaceOffersRef, Shop>(request, StoreCategory::Offers),
             PlaceIf<ItemRetrievePlaceQueueBoxesRef, Shop>(request, StoreCategory::QueueBoxes),
             PlaceIf<ItemRetrievePlaceBattlePassRef, FindItemPlaceBattlePassViewModel>(request),
             PlaceIf<ItemRetrievePlaceQuestsRef, FindItemPlaceQuestsViewModel>(request),
             PlaceIf<ItemRetrievePlaceAfkRewardsRef, FindItemPlaceAfkRewardsViewModel>(request),
             PlaceIf<ItemRetrievePlaceChallengesRef, FindItemPlaceChallengesViewModel>(request),
             PlaceIf<ItemRetrievePlaceTrialsRef, FindItemPlaceTrialsViewModel>(request),
             PlaceIf<ItemRetrievePlaceHordeEventRef, FindItemPlaceHordeEventViewModel>(request),
             PlaceIf<ItemRetrievePlaceExchangeEventTasksRef, Exchange>(request, ExchangeEventWindowTab::Quests),
             PlaceIf<ItemRetrievePlaceExchangeEventOffersRef, Exchange>(request, ExchangeEventWindowTab::Offers),
             PlaceIf<ItemRetrievePlaceCampaignActRewardBoxRef, FindItemPlaceCampaignActRewardBoxViewModel>(request),
         })
        if (made) return made;
    throw NotSupportedException("Implementation for type " + TypeOf(*place).name + " not found");
}

const MetaScopeEntry findItemPlacesRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { BindFunction<FindItemPlaceViewModelFactory>(scope, MakePlace); });

} // namespace
} // namespace Kvd::FindItem::Presentation
