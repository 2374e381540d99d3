#pragma once
#include "Mvvm/ValueQuery.h"
#include "Screens/Campaign/RegionViewModel.h"
#include "Screens/Campaign/ShowCampaigns.h"

namespace Kvd::Feature::Regions::Presentation {

// The selected region on the landing screen, and the way to the map.
class LandingCampaignViewModel final : public Mvvm::IVersioned {
public:
    LandingCampaignViewModel(std::shared_ptr<RegionsModel> regions, std::shared_ptr<MetaNavigator> uiModel,
        std::shared_ptr<RegionViewModelFactory> makeRegion, std::shared_ptr<Presentation::ShowCampaigns> showCampaigns);

    int32_t version() const override { return _regions->version() + _uiModel->version(); }

    std::shared_ptr<RegionViewModel> region() const { return _region.value(); }
    bool canClaimAnyRewardBox() const { return _regions->canClaimAnyRewardBox(); }
    bool isHighlighted() const {
        return _uiModel->IsElementHighlighted(UIElementIdFactory::LandingScreenButtonCompaigns());
    }
    void ShowCampaigns() const { (*_showCampaigns)({}); }

private:
    const std::shared_ptr<RegionsModel> _regions;
    const std::shared_ptr<MetaNavigator> _uiModel;
    const std::shared_ptr<Presentation::ShowCampaigns> _showCampaigns;
    const Mvvm::ValueQuery<std::shared_ptr<RegionViewModel>> _region;
};
DESCRIBED(LandingCampaignViewModel)

} // namespace Kvd::Feature::Regions::Presentation
