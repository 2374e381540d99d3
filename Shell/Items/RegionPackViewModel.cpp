#include "Shell/Items/RegionPackViewModel.h"

#include "Records/Campaign.h"

namespace Kvd::RegionPacks::Presentation {

DESCRIBE(RegionPackViewModel,
    BASE(IInventoryItemViewModel) PROPERTIES(regionPackRef, rewardCount, reward) IMMUTABLE(regionPackRef, reward))

static const Inventory::Presentation::ShowsItems<RegionPackRef, RegionPackViewModel> regionPackViewModelItems;

RegionPackViewModel::RegionPackViewModel(
    Ref<RegionPackRef> pack, std::shared_ptr<MetaModel> meta, std::shared_ptr<InventoryItemViewModelFactory> makeItem)
    : regionPackRef(pack), reward((*makeItem)(RegionPackRules::GetReward(pack))), _meta(std::move(meta)) {}

Ref<InventoryRef> RegionPackViewModel::inventoryRef() const { return regionPackRef; }

} // namespace Kvd::RegionPacks::Presentation
