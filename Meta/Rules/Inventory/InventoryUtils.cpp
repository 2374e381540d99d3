#include "Rules/Inventory/InventoryUtils.h"

#include "Records/Armory.h"
#include "Records/Campaign.h"
#include "Records/Currencies.h"
#include "Records/Damage.h"
#include "Records/Equipment.h"
#include "Records/EquipmentFusion.h"
#include "Records/Heroes.h"
#include "Records/HordeEvents.h"
#include "Records/Player.h"
#include "Records/RandomDrops.h"
#include "Records/Weapons.h"

namespace Kvd::Inventory::Rules::InventoryUtils {

namespace {

constexpr int32_t NoStars = -1000;

int32_t StarsOf(const EquipmentInventoryRef& equipment) {
    const auto& steps = equipment.itemRef->fusionSteps;
    const auto step = std::ranges::find(steps, equipment.rarity, [](const auto& each) { return each->rarity; });
    return step == steps.end() ? NoStars : step - steps.begin() + equipment.rarityOffset;
}

int32_t StarsOf(const WeaponSkinRef& skin) {
    if (!skin.elementalDamageTagRefs.IsEmpty()) return skin.elementalDamageTagRefs[0]->visualRef->rarityStars;
    return skin.weaponVariants[0]->rarityRef->rarityStars;
}

} // namespace

void MergeInto(const Reference::InventoryItems& source, Reference::InventoryItems& target) {
    for (const auto& [item, count] : source) target.GetOrAdd(item) += count;
}

int32_t EvaluateRarityStars(Ref<InventoryRef> item) {
    if (const auto weapon = item.As<RareWeaponRewardRef>()) return weapon->rarityRef->rarityStars;
    if (const auto equipment = item.As<EquipmentInventoryRef>()) return StarsOf(*equipment);
    if (const auto box = item.As<RandomDropCollectionRef>()) return box->rarity ? box->rarity->rarityStarts : NoStars;
    if (const auto experience = item.As<PlayerExpRef>()) return experience->rarity->rarityStarts;
    if (const auto pack = item.As<RegionPackRef>()) return pack->rarity->rarityStarts;
    if (const auto currency = item.As<CurrencyRef>()) return currency->rarity->rarityStarts;
    if (const auto skin = item.As<WeaponSkinRef>()) return StarsOf(*skin);
    if (item.As<HordeEventPremiumRef>()) return std::numeric_limits<int32_t>::max();
    if (const auto hero = item.As<HeroRef>()) return hero->visualRef->rewardPriority;
    return NoStars;
}

int32_t Compare(Ref<InventoryRef> a, Ref<InventoryRef> b) { return EvaluateRarityStars(a) - EvaluateRarityStars(b); }

} // namespace Kvd::Inventory::Rules::InventoryUtils
