#include "Rooms/WeaponDrops/WeightedDropSelection.h"

#include "Rooms/Generator/RandomChoice.h"
#include "Rules/Numbers/RandomHelper.h"
#include "Text/Format.h"

namespace Gameplay {

std::vector<Ref<WeaponDropItemRef>> GetUniqueRandomWeaponDropItems(
    std::vector<WeightedWeaponDrop> table, int32_t count, int32_t seed) {
    using Seeded = Kvd::Features::Arithmetics::Rules::RandomHelper;
    if (std::ssize(table) < count)
        throw ArgumentException(
            Format("Requested items count = {0} is greater than the number of items in initial weighted drops = {1}",
                count, static_cast<int32_t>(table.size())),
            "count");
    std::vector<Ref<WeaponDropItemRef>> items;
    while (count-- > 0) {
        if (table.empty()) throw Exception("Too much weapon drops were filtered, no elements left to choose from");
        const auto chosen = ::Features::Gameplay::LevelGenerator::Core::FindWeighted(table, &WeightedWeaponDrop::weight,
            [&](int32_t total) { return Seeded::Range(0, total, Seeded::CombineSeed(seed, count)); });
        if (chosen == table.end()) throw Exception("Error choosing weighted drop item");
        items.push_back(chosen->item);
        std::erase_if(table, [&](const WeightedWeaponDrop& other) {
            return other.item->weaponGroupRef == items.back()->weaponGroupRef;
        });
    }
    return items;
}

} // namespace Gameplay
