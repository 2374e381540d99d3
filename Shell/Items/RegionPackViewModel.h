#pragma once
#include "Regions/RegionPackRules.h"
#include "Shell/Items/InventoryItemViewModels.h"

namespace Kvd::RegionPacks::Presentation {

// A region pack as an item, with the reward that it would give now.
class RegionPackViewModel final : public IInventoryItemViewModel {
public:
    RegionPackViewModel(Ref<RegionPackRef> pack, std::shared_ptr<MetaModel> meta,
        std::shared_ptr<InventoryItemViewModelFactory> makeItem);

    int32_t version() const override { return _meta->version(); }
    Ref<InventoryRef> inventoryRef() const override;

    int32_t rewardCount() const { return _meta->rules.Get<RegionPackRules>().GetRewardCount(regionPackRef); }

    const Ref<RegionPackRef> regionPackRef;
    const std::shared_ptr<IInventoryItemViewModel> reward;

private:
    std::shared_ptr<MetaModel> _meta;
};
DESCRIBED(RegionPackViewModel)

} // namespace Kvd::RegionPacks::Presentation

using Kvd::RegionPacks::Presentation::RegionPackViewModel;
