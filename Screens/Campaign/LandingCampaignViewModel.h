#pragma once
#include "DI/OwnScope.h"
#include "Regions/RegionsModel.h"
#include "Shell/Items/InventoryPriceViewModel.h"

namespace Kvd::Feature::Regions::Presentation {

// The selected region on the landing screen, and the way into it.
class LandingCampaignViewModel final : public Mvvm::IVersioned {
public:
    LandingCampaignViewModel(std::shared_ptr<RegionsModel> regions, OwnScope scope);

    int32_t version() const override { return _regions->version(); }

    String nameLid() const { return Region()->nameLid; }
    int32_t regionNumber() const { return Region()->orderN; }
    int32_t currentProgress() const { return _regions->rules.GetRoomsProgress(Region()); }
    int32_t roomsTotal() const { return Region()->rooms.Count(); }
    float progress() const { return static_cast<float>(currentProgress()) / static_cast<float>(roomsTotal()); }
    bool hasPrevious() const { return bool(Neighbour(-1)); }
    bool hasNext() const { return bool(Neighbour(1)); }

    void SelectPrevious() const { Select(Neighbour(-1)); }
    void SelectNext() const { Select(Neighbour(1)); }
    // Says what is missing when the player lacks energy or strength.
    void Play() const;

    const List<std::shared_ptr<InventoryItemCountPairViewModel>> price;

private:
    Ref<RegionRef> Region() const { return _regions->rules.GetSelectedRegionRef(); }
    // Returns the unlocked region that is so many steps from the selected one, or none.
    Ref<RegionRef> Neighbour(int32_t step) const;
    void Select(Ref<RegionRef> region) const;

    const std::shared_ptr<RegionsModel> _regions;
    const OwnScope _scope;
};
DESCRIBED(LandingCampaignViewModel)

} // namespace Kvd::Feature::Regions::Presentation
