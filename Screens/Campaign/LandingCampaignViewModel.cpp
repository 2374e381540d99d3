#include "Screens/Campaign/LandingCampaignViewModel.h"

#include "Shell/Navigation/NavigationInteractor.h"
#include "Shell/Navigation/PageEntries.h"

namespace Kvd::Feature::Regions::Presentation {

DESCRIBE(LandingCampaignViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(region, canClaimAnyRewardBox, isHighlighted) ACTIONS(ShowCampaigns))

static const ShowsOnLanding<LandingCampaignViewModel> campaignButton(LandingPlace::Play, 100);
static const PageBadge rewardBoxBadge(
    MainPages::Home, [](Jub::DI::IScope& scope) { return scope.Resolve<RegionsModel>()->canClaimAnyRewardBox(); });

LandingCampaignViewModel::LandingCampaignViewModel(std::shared_ptr<RegionsModel> regions,
    std::shared_ptr<MetaNavigator> uiModel, std::shared_ptr<RegionViewModelFactory> makeRegion,
    std::shared_ptr<Presentation::ShowCampaigns> showCampaigns)
    : _regions(std::move(regions)), _uiModel(std::move(uiModel)), _showCampaigns(std::move(showCampaigns)),
      _region([this] { return _regions->rules.GetSelectedRegionRef(); }, *makeRegion, _regions) {}

} // namespace Kvd::Feature::Regions::Presentation
