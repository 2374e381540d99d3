#include "Screens/Campaign/LandingCampaignViewModel.h"

#include "Screens/Runs/GameplayStarters.h"
#include "Shell/Common/Hints.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Funds/FundsRegulator.h"
#include "Shell/Navigation/PageEntries.h"

namespace Kvd::Feature::Regions::Presentation {

DESCRIBE(
    LandingCampaignViewModel, BASE(Mvvm::IVersioned) PROPERTIES(price, nameLid, regionNumber, currentProgress,
                                  roomsTotal, progress, hasPrevious, hasNext) ACTIONS(SelectPrevious, SelectNext, Play))

static const ShowsOnLanding<LandingCampaignViewModel> campaignButton(LandingPlace::Play, 100);

LandingCampaignViewModel::LandingCampaignViewModel(std::shared_ptr<RegionsModel> regions, OwnScope scope)
    : price(scope->Resolve<InventoryItemCountPairViewModelFactory>()->CreateAll(
          regions->rules.GetCampaignPrice({}).GetItems())),
      _regions(std::move(regions)), _scope(scope) {}

Ref<RegionRef> LandingCampaignViewModel::Neighbour(int32_t step) const {
    const int32_t wanted = regionNumber() + step;
    for (const Ref<CampaignActRef> act : _regions->rules.GetOrderedCampaignActs())
        for (const Ref<RegionRef> region : act->regions)
            if (region->orderN == wanted && _regions->rules.IsUnlocked(region)) return region;
    return {};
}

void LandingCampaignViewModel::Select(Ref<RegionRef> region) const {
    if (region) _regions->SelectRegion(region);
}

void LandingCampaignViewModel::Play() const {
    if (_scope->Resolve<MetaNavigator>()->isGameplayStarted()) return;
    const Ref<RegionRef> region = Region();
    if (_regions->rules.IsBlocked(region))
        (*_scope->Resolve<ShowLocalizedTextHint>())("LID_CAMPAIGN_TOO_HARD");
    else if (!_scope->Resolve<IFundsRegulator>()->TryShowInsufficientFunds(_regions->rules.GetCampaignPrice(region)))
        _scope->Resolve<ICommonGameplayStarter>()->Start(region, NewRunSeed()).Detach();
}

} // namespace Kvd::Feature::Regions::Presentation
