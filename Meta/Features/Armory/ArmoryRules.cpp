#include "Armory/ArmoryRules.h"

#include "Armory/ArmoryModel.h"
#include "Armory/ArmoryPresetsRules.h"
#include "Records/Damage.h"
#include "Records/GameConfig.h"
#include "Records/PlayerConditions.h"
#include "Records/Prices.h"
#include "Records/Store.h"
#include "Records/Weapons.h"
#include "Rules/MetaFeature.h"
#include "Text/AnyText.h"
#include "Text/Format.h"

namespace Kvd::Features::Armory::Rules {

DESCRIBE(CanEquipCheckResult, VALUES(Success, NotEquippable, Locked, AlreadyEquipped))

namespace {

const MetaFeature<ArmoryRules, ArmoryModel> armoryFeature;

// Returns the products whose rewards all pass `test`. Throws `error` for a reward that is not a `Reward`.
template<class Reward, class Test>
List<Ref<StoreProductRef>> ProductsGiving(Ref<StoreCategoryRef> category, const char* error, Test test) {
    const auto fits = [&](const auto& entry) {
        const Ref<Reward> reward = entry.key.template As<Reward>();
        if (!reward) throw InvalidDataException(error);
        return test(*reward);
    };
    List<Ref<StoreProductRef>> products;
    if (!category) return products;
    for (const Ref<StoreProductRef> product : category->productRefs)
        if (std::ranges::all_of(product->reward.AsDictionary(), fits)) products.Add(product);
    return products;
}

// Returns whether only one of the skins can be equipped.
bool AreAlternatives(const WeaponSkinRef& a, const WeaponSkinRef& b) {
    const WeaponsCategoryRef& category = *a.groupRef->categoryRef;
    return category.multipleSkinSelectionEnabled ? a.groupRef == b.groupRef
                                                 : category.weaponGroups.Contains(b.groupRef);
}

} // namespace

ArmoryRules::ArmoryRules(PlayRules& rules) : _rules(rules), _skins(rules.state), _perks(rules.state) {
    rules.inventory.Add<WeaponSkinRef>(
        [this](const auto& skin, int64_t count, auto& reporter) { GiveSkin(skin, count, reporter); });
    rules.inventory.Add<RareWeaponRewardRef>(
        [this](const auto& reward, int64_t count, auto& reporter) { GiveRareWeaponReward(reward, count, reporter); });
    rules.inventory.Add<PerkRewardRef>([this](const auto& reward, int64_t count, auto& reporter) {
        UnlockPerk(PerkOf(reward.weaponSkinRef, reward.weaponPerkRef));
        reporter.WillGive(&reward, count);
    });
    rules.conditionRules.Add<WeaponSkinUnlockedConditionRef>(
        [this](const auto& condition) { return HasRarity(condition.weaponSkinRef, condition.weaponRarityRef); });
    rules.conditionRules.Add<WeaponPerkUnlockedConditionRef>([this](const auto& condition) {
        const Row row = _skins.Find(&WeaponSkinState::weaponSkinRef, condition.weaponSkinRef);
        return row && isPerkUnlocked({row.id(), row->weaponSkinRef->weaponPerkRefs.IndexOf(condition.weaponPerkRef)});
    });
}

Ref<WeaponsConfigRef> ArmoryRules::weaponsConfigRef() const { return _rules.configRef.weaponsConfigRef; }

CanEquipCheckResult ArmoryRules::CanEquipResult(WeaponSkinId id) const {
    using enum CanEquipCheckResult;
    if (!IsUnlocked(id)) return Locked;
    return IsEquipped(id) ? AlreadyEquipped : Success;
}

std::optional<TaskProgress> ArmoryRules::GetUnlockTaskProgress(WeaponSkinId id) const {
    const Row row = _skins.Get(id);
    if (row->isUnlocked || !row->stateTransitionTask) return {};
    return _rules.taskRules.GetProgress(*row->stateTransitionTask);
}

List<Ref<VisualDamageTagRef>> ArmoryRules::GetElementalDamageTagsVisual(Ref<WeaponSkinRef> skin) {
    List<Ref<VisualDamageTagRef>> visuals;
    for (const Ref<ElementalDamageTagRef> tag : skin->elementalDamageTagRefs) visuals.Add(tag->visualRef);
    return visuals;
}

Ref<WeaponRef> ArmoryRules::GetWeaponRefBySkinAndRarity(Ref<WeaponSkinRef> skin, Ref<WeaponRarityRef> rarity) {
    const auto hasStars = [&](Ref<WeaponRef> variant) {
        return variant->rarityRef->rarityStars == rarity->rarityStars;
    };
    if (std::ranges::count_if(skin->weaponVariants, hasStars) != 1)
        throw InvalidDataException(Format("{0} needs exactly one variant of the rarity {1}.", skin->id, rarity->id));
    return *std::ranges::find_if(skin->weaponVariants, hasStars);
}

List<WeaponSkinRarityRefId> ArmoryRules::GetRarities(WeaponSkinId id) const {
    List<WeaponSkinRarityRefId> steps;
    for (const Ref<WeaponRef> variant : GetWeaponVariants(id)) steps.Add({id, variant->rarityRef});
    return steps;
}

int32_t ArmoryRules::StarsAboveCurrent(WeaponSkinRarityRefId step) const {
    return step.rarityRef->rarityStars - GetSkinRarity(step.skinId)->rarityStars;
}

bool ArmoryRules::HasRarity(Ref<WeaponSkinRef> skin, Ref<WeaponRarityRef> rarity) const {
    const WeaponSkinState& row = _skins.GetOrDefault(&WeaponSkinState::weaponSkinRef, skin);
    return row.isUnlocked && row.rarityRef->rarityStars >= rarity->rarityStars;
}

List<Ref<StoreProductRef>> ArmoryRules::GetRarityStoreProducts(WeaponSkinRarityRefId step) const {
    const Ref<WeaponSkinRef> skin = GetSkinRef(step.skinId);
    return ProductsGiving<RareWeaponRewardRef>(skin->rarityUpgradesCategory,
        "store products for weapon rarity should have only RareWeaponRewardRef",
        [&](const auto& reward) { return reward.weaponSkinRef == skin && reward.rarityRef == step.rarityRef; });
}

bool ArmoryRules::CanUpgradeRarity(WeaponSkinId id) const {
    return GetSkinRef(id)->rarityUpgradesCategory && IsUnlocked(id) &&
           std::ranges::any_of(GetRarities(id), [this](auto step) { return IsRarityLocked(step); });
}

List<WeaponPerkRefId> ArmoryRules::GetWeaponPerks(WeaponSkinId id) const {
    List<WeaponPerkRefId> perks;
    for (int32_t i = 0; i < GetSkinRef(id)->weaponPerkRefs.Count(); i++) perks.Add({id, i});
    return perks;
}

std::optional<WeaponPerkId> ArmoryRules::GetWeaponPerkByRefId(WeaponPerkRefId perk) const {
    for (const auto& row : _perks.Where(&WeaponPerkState::skinId, perk.skinId))
        if (row->index == perk.perkIndex) return row.id();
    return {};
}

List<Ref<StoreProductRef>> ArmoryRules::GetStoreProductRefsForPerk(WeaponPerkRefId perk) const {
    const Ref<WeaponSkinRef> skin = GetSkinRef(perk.skinId);
    return ProductsGiving<PerkRewardRef>(skin->perkUpgradesCategory,
        "store products for weapon perks should have only Perk Reward Refs", [&](const auto& reward) {
        return reward.weaponSkinRef == skin && reward.weaponPerkRef == GetWeaponPerkRef(perk);
    });
}

bool ArmoryRules::IsPerkFree(WeaponPerkRefId perk) const {
    return std::ranges::any_of(GetStoreProductRefsForPerk(perk),
        [](Ref<StoreProductRef> product) { return bool(product->price.As<FreePriceRef>()); });
}

// Compares the skins' first variants: one that deals the damage tag wins, then the higher power, then the later row.
Ref<WeaponSkinRef> ArmoryRules::GetBestWeaponSkinRefForGroup(
    Ref<WeaponGroupRef> group, Ref<ElementalDamageTagRef> damageTag) const {
    const auto rank = [&](Ref<WeaponSkinRef> skin) {
        const WeaponRef& variant = *skin->weaponVariants[0];
        const bool hasTag = damageTag && variant.elementalDamageRef &&
                            variant.elementalDamageRef->tags.Contains(Ref<DamageTagRef>(damageTag));
        return std::pair(hasTag, variant.baseStatsRef->stats.Get(WeaponStats::power));
    };
    Ref<WeaponSkinRef> best;
    for (const Row& row : _skins.Where(&WeaponSkinState::isUnlocked, true))
        if (row->weaponSkinRef->groupRef == group && (!best || rank(row->weaponSkinRef) >= rank(best)))
            best = row->weaponSkinRef;
    return best;
}

Map<Ref<WeaponSkinRef>, WeaponGameplayData> ArmoryRules::GetGameplayData(Ref<ElementalDamageTagRef> damageTag) const {
    Map<Ref<WeaponSkinRef>, WeaponGameplayData> weapons;
    const auto add = [&](const Row& row) {
        WeaponGameplayData& data = weapons.Set(row->weaponSkinRef, {.rarityRef = row->rarityRef});
        const auto& perks = row->weaponSkinRef->weaponPerkRefs;
        for (const auto& perk : _perks.Where(&WeaponPerkState::skinId, row.id()))
            if (perk->index >= 0 && perk->index < perks.Count()) data.perks.Add(perks[perk->index]);
    };
    if (_rules.Get<ArmoryPresetsRules>().IsAutoPresetEnabled()) {
        for (const Ref<WeaponsCategoryRef> category : GetCategories())
            for (const Ref<WeaponGroupRef> group : category->weaponGroups)
                if (const Ref<WeaponSkinRef> best = GetBestWeaponSkinRefForGroup(group, damageTag)) add(RowOf(best));
    } else {
        for (const Row& row : _skins.Where(&WeaponSkinState::equipped, true)) add(row);
    }
    return weapons;
}

void ArmoryRules::Equip(WeaponSkinId id) {
    const Ref<WeaponSkinRef> skin = GetSkinRef(id);
    if (const auto result = CanEquipResult(id); result != CanEquipCheckResult::Success)
        throw InvalidOperationException(
            Format("Equip weapon with tag '{0}' failed with result: {1}", skin->id, Any(result)));
    Ref<WeaponSkinRef> previous;
    for (Row other : _skins.Where(&WeaponSkinState::equipped, true)) {
        if (!AreAlternatives(*skin, *other->weaponSkinRef)) continue;
        other.Set(&WeaponSkinState::equipped, false);
        previous = other->weaponSkinRef;
    }
    _skins.Get(id).Set(&WeaponSkinState::equipped, true);
    if (previous)
        _rules.analytics->LogEquippedWeaponChange(previous, skin);
    else
        _rules.analytics->LogWeaponEquipped(skin);
}

void ArmoryRules::Start() {
    if (!weaponsConfigRef()) return;
    for (const Ref<WeaponsCategoryRef> category : GetCategories())
        for (const Ref<WeaponGroupRef> group : category->weaponGroups)
            for (const Ref<WeaponSkinRef> skin : group->skins) StartSkin(skin);
    // An equipped skin has no row while its record is missing. By the time that is back, another one is equipped, too.
    for (const Ref<WeaponsCategoryRef> category : GetCategories())
        for (const Ref<WeaponGroupRef> group : category->weaponGroups) {
            const Ref<WeaponSkinRef> best = GetBestWeaponSkinRefForGroup(group, nullptr);
            if (!best) continue;
            bool isEquipped = false;
            for (Row row : _skins.Where(&WeaponSkinState::equipped, true)) {
                if (!AreAlternatives(*best, *row->weaponSkinRef)) continue;
                if (isEquipped) row.Set(&WeaponSkinState::equipped, false);
                isEquipped = true;
            }
            if (!isEquipped) Equip(GetSkinByRef(best));
        }
}

// Adds the skin's row, or adapts it to static data that has changed.
void ArmoryRules::StartSkin(Ref<WeaponSkinRef> skin) {
    Row row = _skins.GetOrAdd(&WeaponSkinState::weaponSkinRef, skin);
    if (row->isUnlocked) TryAddFreePerks(row.id());
    const Ref<TaskRef> running = row->stateTransitionTask ? row->stateTransitionTask->taskRef : nullptr;
    if (running != (row->isUnlocked ? skin->revokeTaskRef : skin->unlockTaskRef)) RestartTask(row);
    if (!row->rarityRef || row->rarityRef->rarityStars < skin->rarityRef->rarityStars)
        row.Set(&WeaponSkinState::rarityRef, skin->rarityRef);
}

void ArmoryRules::Update() {
    for (const Row& row : _skins.All()) {
        const Ref<WeaponSkinRef> skin = row->weaponSkinRef;
        if (!row->isUnlocked && _rules.taskRules.IsCompleted(row->stateTransitionTask)) {
            UnlockWeaponSkin(row);
            _rules.analytics->StartEcoTransaction(EcoSource::Unlock_Task)
                ->LogItemsReceived({{skin, 1}}, skin->unlockTaskRef);
        }
        if (row->isUnlocked && _rules.taskRules.IsCompleted(row->stateTransitionTask)) RevokeWeaponSkin(row);
    }
}

// An unlocked skin waits for its revoke task, a locked one for its unlock task.
void ArmoryRules::RestartTask(Row row) {
    const Ref<TaskRef> task = row->isUnlocked ? row->weaponSkinRef->revokeTaskRef : row->weaponSkinRef->unlockTaskRef;
    row.Set(&WeaponSkinState::stateTransitionTask, task ? _rules.taskRules.Start(task) : nullptr);
}

void ArmoryRules::UnlockWeaponSkin(Row row) {
    row.Set(&WeaponSkinState::isUnlocked, true);
    TryAddFreePerks(row.id());
    RestartTask(row);
    TryAutoEquip(row.id());
}

void ArmoryRules::RevokeWeaponSkin(Row row) {
    row.Set(&WeaponSkinState::isUnlocked, false);
    row.Set(&WeaponSkinState::equipped, false);
    RestartTask(row);
    if (const Ref<WeaponSkinRef> replacement = GetReplacement(row.id())) TryAutoEquip(GetSkinByRef(replacement));
}

// Returns the best skin of the same group; failing that, any unlocked side arm for a side arm.
Ref<WeaponSkinRef> ArmoryRules::GetReplacement(WeaponSkinId revoked) const {
    const Ref<WeaponGroupRef> ownGroup = GetSkinRef(revoked)->groupRef;
    const Ref<WeaponSkinRef> best = GetBestWeaponSkinRefForGroup(ownGroup, nullptr);
    if (best || !IsSideArm(revoked)) return best;
    for (const Ref<WeaponGroupRef> group : ownGroup->categoryRef->weaponGroups)
        for (const Ref<WeaponSkinRef> skin : group->skins)
            if (RowOf(skin)->isUnlocked) return skin;
    return nullptr;
}

void ArmoryRules::TryAutoEquip(WeaponSkinId id) {
    const Ref<WeaponSkinRef> skin = GetSkinRef(id);
    const auto isEquippedInGroup = [&](const WeaponSkinState& row) {
        return row.equipped && row.weaponSkinRef->groupRef == skin->groupRef;
    };
    if (CanEquip(id) && (skin->autoEquip || _skins.Where(isEquippedInGroup).IsEmpty())) Equip(id);
}

void ArmoryRules::TryAddFreePerks(WeaponSkinId id) {
    for (const WeaponPerkRefId perk : GetWeaponPerks(id))
        if (IsPerkFree(perk)) UnlockPerk(perk);
}

void ArmoryRules::UnlockPerk(WeaponPerkRefId perk) {
    if (isPerkUnlocked(perk)) return;
    Tracked<WeaponPerkState> row = _perks.Add();
    row.Set(&WeaponPerkState::index, perk.perkIndex);
    row.Set(&WeaponPerkState::skinId, perk.skinId);
}

WeaponPerkRefId ArmoryRules::PerkOf(Ref<WeaponSkinRef> skin, Ref<WeaponPerkRef> perk) const {
    const int32_t index = skin->weaponPerkRefs.IndexOf(perk);
    if (index < 0)
        throw InvalidDataException(
            Format("weapon skin with ref {0} do not have perk with ref {1}", skin->id, perk->id));
    return {GetSkinByRef(skin), index};
}

void ArmoryRules::GiveSkin(const WeaponSkinRef& skin, int64_t count, InventoryGiveReporter& reporter) {
    const Row row = RowOf(&skin);
    if (row->isUnlocked) return _rules.inventory.GiveSubstitution(skin.substitutionReward, count, reporter);
    UnlockWeaponSkin(row);
    reporter.WillGive(&skin, 1);
}

void ArmoryRules::GiveRareWeaponReward(
    const RareWeaponRewardRef& reward, int64_t count, InventoryGiveReporter& reporter) {
    const Ref<WeaponSkinRef> skin = reward.weaponSkinRef;
    if (HasRarity(skin, reward.rarityRef))
        return _rules.inventory.GiveSubstitution(reward.substitutionReward, count, reporter);
    Row row = RowOf(skin);
    if (!row->isUnlocked) reporter.WillGive(skin, 1);
    reporter.WillGive(&reward, 1);
    UnlockWeaponSkin(row);
    row.Set(&WeaponSkinState::rarityRef, reward.rarityRef);
    for (const Ref<WeaponPerkRef> perk : reward.perkRefs) UnlockPerk(PerkOf(skin, perk));
}

} // namespace Kvd::Features::Armory::Rules
