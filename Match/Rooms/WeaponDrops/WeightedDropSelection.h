#pragma once
#include "Records/Drops.h"

namespace Gameplay {

struct WeightedWeaponDrop {
    Ref<WeaponDropItemRef> item;
    int32_t weight = 0;
};

// Draws `count` items by weight, never two of one weapon group. The same inputs give the same items in the same order.
// Throws when the table has too few groups with a weight.
std::vector<Ref<WeaponDropItemRef>> GetUniqueRandomWeaponDropItems(
    std::vector<WeightedWeaponDrop> table, int32_t count, int32_t seed);

} // namespace Gameplay
