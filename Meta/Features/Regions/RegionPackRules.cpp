#include "Regions/RegionPackRules.h"

#include "Records/Campaign.h"
#include "Records/Inventory.h"
#include "Regions/RegionPackModel.h"
#include "Regions/RegionsRules.h"
#include "Rules/MetaFeature.h"
#include "Rules/Rows.h"

namespace Kvd::RegionPacks::Rules {

static const MetaFeature<RegionPackRules, RegionPackModel> regionPackFeature;

RegionPackRules::RegionPackRules(PlayRules& rules) : _rules(rules) { rules.inventory.Add<RegionPackRef>(*this); }

int32_t RegionPackRules::GetRewardCount(Ref<RegionPackRef> pack) const {
    return ClampedAt(pack->regionalAmounts, _rules.Get<RegionsRules>().GetCompletedCampaignRegionsCount());
}

Ref<InventoryRef> RegionPackRules::GetReward(Ref<RegionPackRef> pack) { return pack->rewardRef; }

InventoryRewards RegionPackRules::Unpack(const RegionPackRef& pack, int64_t count) const {
    return InventoryRewards(pack.rewardRef, GetRewardCount(&pack)).Multiply(count);
}

void RegionPackRules::Give(const RegionPackRef& pack, int64_t count, InventoryGiveReporter& reporter) {
    _rules.inventory.Give(Unpack(pack, count), reporter);
}

void RegionPackRules::FillDetailedTakeReport(
    const RegionPackRef& pack, int64_t count, InventoryTakeReport& report) const {
    _rules.inventory.FillDetailedTakeReport(InventoryItemsPrice(Unpack(pack, count).AsDictionary()), report);
}

} // namespace Kvd::RegionPacks::Rules
