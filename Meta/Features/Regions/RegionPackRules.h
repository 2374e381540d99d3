#pragma once
#include "Rules/PlayRules.h"

namespace Kvd::RegionPacks::Rules {

// Packs turn into their reward when they are given. The amount grows with the completed campaign regions.
class RegionPackRules final : public IInventoryStorage<RegionPackRef> {
public:
    explicit RegionPackRules(PlayRules& rules);

    // Returns what one pack holds now. Its last amount serves for any greater number of completed regions.
    int32_t GetRewardCount(Ref<RegionPackRef> pack) const;
    static Ref<InventoryRef> GetReward(Ref<RegionPackRef> pack);

private:
    void Give(const RegionPackRef& pack, int64_t count, InventoryGiveReporter& reporter) override;
    void FillDetailedTakeReport(const RegionPackRef& pack, int64_t count, InventoryTakeReport& report) const override;

    InventoryRewards Unpack(const RegionPackRef& pack, int64_t count) const;

    PlayRules& _rules;
};

} // namespace Kvd::RegionPacks::Rules

using Kvd::RegionPacks::Rules::RegionPackRules;
