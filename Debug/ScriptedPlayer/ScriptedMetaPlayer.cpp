#include "ScriptedPlayer/ScriptedMetaPlayer.h"

#include "AfkRewards/AfkRewardsModel.h"
#include "Armory/ArmoryModel.h"
#include "BattlePass/BattlePassModel.h"
#include "DailyBonus/DailyBonusModel.h"
#include "Equipment/EquipmentModel.h"
#include "Heroes/HeroesModel.h"
#include "Quests/QuestsModel.h"
#include "Records/Armory.h"
#include "Records/Campaign.h"
#include "Records/Currencies.h"
#include "Records/GameConfig.h"
#include "Regions/RegionsModel.h"
#include "Store/IStoreModel.h"
#include "Talents/HeroTalentsModel.h"
#include "Talents/PlayerTalentsModel.h"
#include "Trials/TrialsModel.h"

namespace Roomfall {

String ScriptedMetaPlayer::TakeStep() {
    const std::pair<const char*, bool (ScriptedMetaPlayer::*)()> steps[] = {
        {"claims the daily bonus", &ScriptedMetaPlayer::ClaimDailyBonus},
        {"claims a quest", &ScriptedMetaPlayer::ClaimQuest},
        {"claims rewards of the season", &ScriptedMetaPlayer::ClaimSeason},
        {"claims a box of an act", &ScriptedMetaPlayer::ClaimActBox},
        {"claims the rewards of a floor", &ScriptedMetaPlayer::ClaimFloor},
        {"claims what came in meanwhile", &ScriptedMetaPlayer::ClaimWhileAway},
        {"takes something free", &ScriptedMetaPlayer::TakeFreeProduct},
        {"opens a box", &ScriptedMetaPlayer::OpenBox},
        {"wears a better item", &ScriptedMetaPlayer::WearBetterItem},
        {"fuses items", &ScriptedMetaPlayer::FuseItems},
        {"improves a weapon", &ScriptedMetaPlayer::ImproveWeapon},
        {"buys a talent", &ScriptedMetaPlayer::BuyTalent},
        {"evolves the hero", &ScriptedMetaPlayer::EvolveHero},
        {"buys an upgrade", &ScriptedMetaPlayer::SpendBrass},
    };
    for (const auto& [name, step] : steps)
        if ((this->*step)()) return name;
    return nullptr;
}

Ref<RegionRef> ScriptedMetaPlayer::ChooseRegion() const {
    const RegionsRules& regions = Get<RegionsModel>()->rules;
    const Ref<RegionRef> region = regions.GetCurrentCampaignRegionRef();
    return regions.IsHardLocked(region) && region->requiredRef ? region->requiredRef : region;
}

std::optional<TrialsSectorId> ScriptedMetaPlayer::ChooseFloor() const {
    const RegionsRules& regions = Get<RegionsModel>()->rules;
    const TrialsRules& trials = Get<TrialsModel>()->rules;
    if (!trials.IsFeatureAvailable() || !regions.IsHardLocked(regions.GetCurrentCampaignRegionRef())) return {};
    const auto power = Get<EquipmentModel>()->rules.GetOutfitSummary().gearScore();
    for (const TrialsChapterId chapter : trials.GetActiveChapters())
        for (const TrialsSectorId floor : trials.GetSectors(chapter))
            if (!trials.IsSectorPassed(floor) && trials.CanPlaySector(floor) == CanPlaySectorErrorCode::None &&
                trials.GetRegion(floor)->greenPower <= power)
                return floor;
    return {};
}

bool ScriptedMetaPlayer::ClaimDailyBonus() {
    const auto bonus = Get<DailyBonusModel>();
    if (bonus->rules.CanClaimAnyDay()) return bonus->ClaimAllDays(), true;
    if (!bonus->rules.CanClaimAnyMilestone()) return false;
    bonus->ClaimMilestone({bonus->rules.GetFirstUnclaimedOrCurrentMilestoneIndex()});
    return true;
}

bool ScriptedMetaPlayer::ClaimQuest() {
    const auto quests = Get<QuestsModel>();
    for (const QuestId id : quests->rules.GetQuests())
        if (quests->rules.CanClaim(id) == QuestClaimErrorCode::None) return quests->Claim(id), true;
    return false;
}

bool ScriptedMetaPlayer::ClaimSeason() {
    const auto passes = Get<BattlePassModel>();
    for (const BattlePassId id : passes->rules.GetActiveBattlePassIds())
        if (passes->rules.IsFeatureAvailable() && passes->rules.HasRewardsToClaim(id))
            return passes->ClaimAllRewards(id), true;
    return false;
}

bool ScriptedMetaPlayer::ClaimActBox() {
    const auto regions = Get<RegionsModel>();
    for (const Ref<CampaignActRef> act : regions->rules.GetOrderedCampaignActs())
        for (const Ref<CampaignActRewardBoxRef> box : act->rewardBoxes)
            if (regions->rules.CanClaim(box)) return regions->Claim(box), true;
    return false;
}

bool ScriptedMetaPlayer::ClaimFloor() {
    const auto trials = Get<TrialsModel>();
    for (const TrialsChapterId chapter : trials->rules.GetActiveChapters())
        for (const TrialsSectorId floor : trials->rules.GetSectors(chapter))
            if (trials->CanClaimReward(floor)) return trials->ClaimRewards(floor), true;
    return false;
}

bool ScriptedMetaPlayer::ClaimWhileAway() {
    const auto rewards = Get<AfkRewardsModel>();
    if (!rewards->isBadgeTimeoutPassed() || !rewards->rules.CanConsume()) return false;
    rewards->Consume();
    return true;
}

bool ScriptedMetaPlayer::Buy(const std::function<bool(const StoreProductRef&)>& accepts) {
    const auto store = Get<IStoreModel>();
    List<StoreProductId> products = store->catalogRules().GetAvailableProducts(accepts);
    store->catalogRules().SortByOrder(products);
    for (const StoreProductId id : products)
        if (store->CanBuy(id) == CanBuyErrorCode::None) return store->Buy(id), true;
    return false;
}

bool ScriptedMetaPlayer::TakeFreeProduct() {
    return Buy([](const StoreProductRef& product) { return bool(product.price.As<FreePriceRef>()); });
}

// Amber goes on the better boxes.
bool ScriptedMetaPlayer::OpenBox() {
    const Ref<InventoryRef> amber = Get<PlayRules>()->configRef.currencyHc;
    return Buy([&](const StoreProductRef& product) {
        const auto price = product.price.As<InventoryPriceRef>();
        return price && product.categoryRef->category == StoreCategory::MysteryBoxes &&
               (!price->inventoryPrice.items.Contains(amber) || product.id.id == "product_trunk_amber");
    });
}

bool ScriptedMetaPlayer::ImproveWeapon() {
    const Ref<InventoryRef> amber = Get<PlayRules>()->configRef.currencyHc;
    const ArmoryRules& armory = Get<ArmoryModel>()->rules;
    // The store goes on selling a rarity that he owns, and gives its price back.
    const auto isOwned = [&](const InventoryItemCountPair& reward) {
        const auto weapon = reward.item.As<RareWeaponRewardRef>();
        return weapon && !armory.IsRarityLocked({armory.GetSkinByRef(weapon->weaponSkinRef), weapon->rarityRef});
    };
    return Buy([&](const StoreProductRef& product) {
        const auto price = product.price.As<InventoryPriceRef>();
        return price && !price->inventoryPrice.items.Contains(amber) &&
               std::ranges::none_of(product.reward.GetItems(), isOwned) &&
               (product.categoryRef->category == StoreCategory::WeaponRarityUpgrade ||
                   product.categoryRef->category == StoreCategory::WeaponPerks);
    });
}

bool ScriptedMetaPlayer::WearBetterItem() {
    const auto equipment = Get<EquipmentModel>();
    if (!equipment->rules.IsFeatureAvailable()) return false;
    for (const EquipmentSlotId slot : equipment->rules.GetEquipmentSlots())
        if (const std::optional<EquipmentId> item = equipment->CanReceiveUpgrade(slot))
            return equipment->Equip(*item), true;
    return false;
}

bool ScriptedMetaPlayer::FuseItems() {
    const auto equipment = Get<EquipmentModel>();
    if (!equipment->rules.IsFeatureAvailable()) return false;
    const std::optional<EquipmentFusionDescriptor> fusion = equipment->TrySuggestFusion();
    if (fusion) equipment->CommitFusion(fusion->equipmentId, fusion->componentIds.Clone());
    return fusion.has_value();
}

bool ScriptedMetaPlayer::BuyTalent() {
    const auto talents = Get<PlayerTalentsModel>();
    if (!talents->rules.IsFeatureAvailable()) return false;
    for (const PlayerTalentId id : talents->rules.GetAllPlayerTalents())
        if (talents->rules.CanPurchaseTalent(id) == CanPurchasePlayerTalentErrorCode::None)
            return talents->PurchaseTalent(id), true;
    const auto heroTalents = Get<HeroTalentsModel>();
    for (const HeroTalentId id : heroTalents->rules.GetAllHeroTalents(Get<HeroesModel>()->rules.GetEquippedHero()))
        if (heroTalents->rules.CanPurchaseTalent(id) == CanPurchaseHeroTalentErrorCode::None)
            return heroTalents->PurchaseTalent(id), true;
    return false;
}

bool ScriptedMetaPlayer::EvolveHero() {
    const auto heroes = Get<HeroesModel>();
    const HeroId hero = heroes->rules.GetEquippedHero();
    if (!heroes->rules.CanEvoluteHero(hero)) return false;
    heroes->EvoluteHero(hero);
    return true;
}

// Levels of the hero and of what he wears cost brass.
bool ScriptedMetaPlayer::SpendBrass() {
    const auto heroes = Get<HeroesModel>();
    const auto equipment = Get<EquipmentModel>();
    const Ref<InventoryRef> brass = Get<PlayRules>()->configRef.currencySc;
    const auto cost = [&](const InventoryItemsPrice& price) {
        return price.items.Contains(brass) ? *price.items.Find(brass) : 0;
    };
    const HeroId hero = heroes->rules.GetEquippedHero();

    std::optional<EquipmentId> cheapest;
    if (equipment->rules.IsFeatureAvailable())
        for (const EquipmentId id : equipment->rules.GetEquippedItems())
            if (equipment->rules.CanUpgradeLevel(id) &&
                (!cheapest || cost(equipment->rules.GetUpgradeLevelPrice(id)) <
                                  cost(equipment->rules.GetUpgradeLevelPrice(*cheapest))))
                cheapest = id;
    if (heroes->rules.CanLevelUpHero(hero) && (!cheapest || cost(heroes->rules.GetLevelUpPrice(hero)) <=
                                                                cost(equipment->rules.GetUpgradeLevelPrice(*cheapest))))
        heroes->LevelUpHero(hero);
    else if (cheapest)
        equipment->UpgradeLevel(*cheapest);
    else
        return false;
    return true;
}

} // namespace Roomfall
