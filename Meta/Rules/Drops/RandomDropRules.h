#pragma once
#include "Rules/PlayRules.h"

namespace Kvd::Features::Drop::Rules {

// Items that give others, maybe by chance.
class RandomDropRules {
public:
    explicit RandomDropRules(PlayRules& rules);

private:
    // One box after the other.
    void Open(const RandomDropCollectionRef& box, int64_t count, InventoryGiveReporter& reporter);
    Ref<InventoryRef> Draw(const RandomDropCollectionRef& box);
    void GiveEquipment(const RandomRarityEquipmentDropRef& drop, int64_t count, InventoryGiveReporter& reporter);

    int64_t GetTimesGiven(Ref<RandomDropCollectionRef> box) const;

    PlayRules& _rules;
    TrackedTable<RandomDropCollectionTrackerState> _trackers;
};

} // namespace Kvd::Features::Drop::Rules
