#include "Screens/Campaign/RegionViewModel.h"

#include "GameFlow/GameFlowRules.h"
#include "Records/GameConfig.h"
#include "Screens/Campaign/ShowCampaigns.h"
#include "Shell/Common/Hints.h"
#include "Store/IStoreModel.h"

namespace Kvd::Feature::Regions::Presentation {

DESCRIBE(RegionViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(regionRef, gate, serialNumberInAct, hasBossImage, isDebugRegionRefIdVisible,
        isCurrentRegionHighlighted, visualDamageTagRef, isUnlocked, isComplete, canSelectRegion, runCount,
        roomsProgress, progressionRoomsProgress, progressionRoomsCount, progressFraction)
        PROPERTIES(gearScore, regionRelativeDifficulty, isHardLockEnabled, isSoftLocked, isHardLocked, isBlocked,
            isSoftLockedOnly, isHardLockedOnly, isHardLockEnabledAndNotSoftLocked, campaignPrice, rewards,
            equipmentRarityGroupRef, canForceSkip) PROPERTIES(conditions, conditionsCount, finishedConditionsCount,
            isAllConditionsFinished, statisticsExists, isConditionsLocked) ACTIONS(ShowRegionConditionsScreen))

RegionViewModel::RegionViewModel(Ref<RegionRef> region, std::shared_ptr<RegionsModel> regions, OwnScope scope)
    : regionRef(region), gate((*scope->Resolve<DlcGateViewModelFactory>())(region->dlcGate)),
      conditions(CreateRegionConditions(region, regions)), _regions(std::move(regions)), _scope(scope),
      _campaignPrice((*scope->Resolve<InventoryPriceViewModelFactory>())(Rules().GetCampaignPrice(region))) {
    if (const auto element = region->GetDefaultElementalDamageTagRef(); element && element->visualRef)
        _visualDamageTag = (*scope->Resolve<VisualDamageTagRefViewModelFactory>())(element->visualRef);
    if (const auto rarity = RegionsRules::GetEquipmentRarityGroupRef(region))
        _equipmentRarity = (*scope->Resolve<EquipmentRarityGroupRefViewModelFactory>())(rarity);
}

bool RegionViewModel::isCurrentRegionHighlighted() const {
    return _scope->Resolve<MetaNavigator>()->IsElementHighlighted(UIElementIdFactory::CurrentRegionOnCampaignsScreen());
}

Async<bool> RegionViewModel::CheckHardLocked() const {
    if (!isHardLocked()) co_return false;
    co_return co_await (*_scope->Resolve<ShowHardLock>())(regionRef, {});
}

std::shared_ptr<InventoryRewardsViewModel> RegionViewModel::rewards() const {
    const InventoryRewards& next = Rules().GetRewards(regionRef);
    if (!_rewards || !std::ranges::equal(_rewards->inventoryRewards.GetItems(), next.GetItems()))
        _rewards = (*_scope->Resolve<InventoryRewardsViewModelFactory>())(next);
    return _rewards;
}

std::optional<StoreProductId> RegionViewModel::GetSkipCampaignGameplayProductId() const {
    if (!regionRef->skipRegionProduct ||
        !_scope->Resolve<MetaModel>()->rules.Get<GameFlowRules>().CanForceCompleteRegion(regionRef))
        return std::nullopt;
    const auto store = _scope->Resolve<IStoreModel>();
    const std::optional<StoreProductId> product = store->GetStoreProductIdByRef(regionRef->skipRegionProduct);
    return product && store->CanBuy(*product) == CanBuyErrorCode::None ? product : std::nullopt;
}

void RegionViewModel::ShowRegionConditionsScreen() const {
    if (isConditionsLocked())
        (*_scope->Resolve<ShowLocalizedTextHint>())(
            _scope->Resolve<MetaModel>()->rules.configRef.campaignFeatureConfigRef->conditionsLockedTitle);
    else
        (*_scope->Resolve<Presentation::ShowRegionConditionsScreen>())(regionRef, {}).Detach();
}

} // namespace Kvd::Feature::Regions::Presentation
