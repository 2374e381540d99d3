#include "Compiler/ImpliedValues.h"

#include "Records/Armory.h"
#include "Records/Damage.h"
#include "Records/Drops.h"
#include "Records/RandomDrops.h"
#include "Records/Store.h"
#include "Records/Weapons.h"

namespace Kvd::Reference {

template<class T, class F> static void Each(const RecordMap& records, F use) {
    for (const auto& [id, record] : records)
        if (auto* own = dynamic_cast<T*>(record.get())) use(*own);
}

static void FillPower(const RecordMap& records, const WeaponRef& weapon) {
    if (!weapon.baseStatsRef || !weapon.damageRef) return;
    auto& stats = dynamic_cast<WeaponStatsRef&>(*records.Get(weapon.baseStatsRef->id)).stats;
    if (stats.Contains(WeaponStats::power)) return;
    const double* pellets = stats.Find(WeaponStats::shotgunPelletsCount);
    stats.Add(WeaponStats::power, weapon.damageRef->damage * (pellets ? *pellets : 1));
}

template<class Items, class Weights, class Both>
static void FillWeights(Items& items, Weights& weights, const Both& both) {
    if (!items.IsEmpty() || !weights.IsEmpty()) return;
    for (const auto& [item, weight] : both) {
        items.Add(item);
        weights.Add(weight);
    }
}

static void FillGroups(const RecordMap& records, WeaponsCategoryRef& category) {
    if (!category.weaponGroups.IsEmpty()) return;
    std::vector<Ref<WeaponGroupRef>> groups;
    Each<WeaponGroupRef>(records, [&](const WeaponGroupRef& group) {
        if (group.categoryRef == &category) groups.push_back(&group);
    });
    std::ranges::stable_sort(groups, {}, [](Ref<WeaponGroupRef> group) { return group->sortingOrder; });
    for (const Ref<WeaponGroupRef> group : groups) category.weaponGroups.Add(group);
}

static void FillProducts(const RecordMap& records, StoreCategoryRef& category) {
    if (!category.productRefs.IsEmpty()) return;
    Each<StoreProductRef>(records, [&](const StoreProductRef& product) {
        if (product.categoryRef == &category) category.productRefs.Add(&product);
    });
}

void FillImpliedValues(const RecordMap& records) {
    Each<WeaponRef>(records, [&](const WeaponRef& weapon) { FillPower(records, weapon); });
    Each<WeighedGameplayDropItemRef>(
        records, [](auto& drop) { FillWeights(drop.dropItems, drop.weights, drop.dropItemToWeight); });
    Each<RandomDropCollectionRef>(
        records, [](auto& drop) { FillWeights(drop.dropItems, drop.dropWeights, drop.itemToWeight); });
    Each<WeaponsCategoryRef>(records, [&](WeaponsCategoryRef& category) { FillGroups(records, category); });
    Each<StoreCategoryRef>(records, [&](StoreCategoryRef& category) { FillProducts(records, category); });
}

} // namespace Kvd::Reference
