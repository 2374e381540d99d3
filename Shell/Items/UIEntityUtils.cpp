#include "Shell/Items/UIEntityUtils.h"

#include "Records/Armory.h"
#include "Records/BattlePass.h"
#include "Records/Campaign.h"
#include "Records/Currencies.h"
#include "Records/Drops.h"
#include "Records/Equipment.h"
#include "Records/Heroes.h"
#include "Records/HordeEvents.h"
#include "Records/Player.h"
#include "Records/RandomDrops.h"
#include "Records/Store.h"
#include "Records/Weapons.h"

namespace UI::Meta::Utility::UIEntityUtils {

namespace {

struct Look {
    LocalizedStringId name;
    String icon;
    LocalizedStringId description;
};

// Those that give another item look like that one; no more than so many in a row.
constexpr int32_t LongestChain = 8;

Look LookOf(Ref<EntityRef> record, int32_t depth = 0) {
    if (depth == LongestChain) return {};
    const auto lookOfItem = [depth](Ref<EntityRef> item) { return LookOf(item, depth + 1); };
    if (const auto currency = record.As<CurrencyRef>())
        return {currency->locName, currency->icon, currency->locDescription};
    if (const auto hero = record.As<HeroRef>())
        return {hero->visualRef->lidName, hero->visualRef->icon, hero->visualRef->lidBio};
    if (const auto part = record.As<HeroPartRef>()) return {part->lidName, part->icon, part->lidDescription};
    if (const auto skin = record.As<HeroSkinRef>()) return {skin->lidName, skin->icon};
    if (const auto experience = record.As<PlayerExpRef>())
        return {experience->locName, experience->icon, experience->locDescription};
    if (const auto equipment = record.As<EquipmentItemRef>())
        return {equipment->itemNameLid, equipment->iconPath, equipment->itemDescriptionLid};
    if (const auto equipment = record.As<EquipmentInventoryRef>()) return lookOfItem(equipment->itemRef);
    if (const auto drop = record.As<InventoryDropItemRef>()) return lookOfItem(drop->item);
    if (const auto fill = record.As<FillOutCurrencyInventoryRef>()) return lookOfItem(fill->currencyRef);
    if (const auto drop = record.As<SimpleDropRef>()) return lookOfItem(drop->item);
    if (const auto box = record.As<RandomDropCollectionRef>()) return {box->lidName, box->icon, box->lidDescription};
    if (const auto box = record.As<RandomDropQueueRef>()) return {box->lidName, box->icon, box->lidDescription};
    if (const auto drop = record.As<RandomRarityEquipmentDropRef>()) return {{}, drop->icon};
    if (const auto rarity = record.As<EquipmentRarityGroupRef>()) return {rarity->lidRarityLevelName, rarity->icon};
    if (const auto product = record.As<StoreProductRef>()) return lookOfItem(product->visualRef);
    if (const auto product = record.As<StoreProductVisualRef>())
        return {product->lidName, product->icon, product->lidDescription};
    if (const auto skin = record.As<WeaponSkinRef>()) return {skin->name, skin->icon, skin->description};
    if (const auto weapon = record.As<RareWeaponRewardRef>()) return lookOfItem(weapon->weaponSkinRef);
    if (const auto perk = record.As<PerkRewardRef>()) return {perk->weaponPerkRef->lidTitle, perk->weaponPerkRef->icon};
    if (const auto token = record.As<PersistentTokenItemRef>()) return {token->name, token->icon, token->description};
    if (const auto premium = record.As<BattlePassPremiumRef>()) return {premium->lidName, premium->icon};
    if (const auto premium = record.As<HordeEventPremiumRef>())
        return {premium->lidName, premium->rewardIcon, premium->lidDescription};
    if (const auto pack = record.As<RegionPackRef>()) return {pack->nameLid, pack->icon, pack->descriptionLid};
    if (const auto skip = record.As<CompleteRegionRewardRef>())
        return {{skip->regionRef->nameLid}, skip->regionRef->bossImage};
    return {};
}

} // namespace

LocalizedStringId GetLidName(Ref<EntityRef> record) { return LookOf(record).name; }
LocalizedStringId GetDescription(Ref<EntityRef> record) { return LookOf(record).description; }
String GetIcon(Ref<EntityRef> record) { return LookOf(record).icon; }

} // namespace UI::Meta::Utility::UIEntityUtils
