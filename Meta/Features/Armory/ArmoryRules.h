#pragma once
#include "Current/Armory.h"
#include "Records/Armory.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"
#include "Rules/Runs/Loadout.h"

namespace Kvd::Features::Armory::Rules {

enum class CanEquipCheckResult : int32_t { Success, NotEquippable, Locked, AlreadyEquipped };
DESCRIBED(CanEquipCheckResult)

// A perk slot of a skin, by its position in the skin's record.
struct WeaponPerkRefId {
    WeaponSkinId skinId;
    int32_t perkIndex = 0;

    friend bool operator==(const WeaponPerkRefId&, const WeaponPerkRefId&) = default;
};

// A rarity step of a skin.
struct WeaponSkinRarityRefId {
    WeaponSkinId skinId;
    Ref<WeaponRarityRef> rarityRef;

    friend bool operator==(const WeaponSkinRarityRefId&, const WeaponSkinRarityRefId&) = default;
};

// The player's weapons: which skins are unlocked and equipped, their rarities and perks. Skins are unlocked by a grant
// or by their unlock task, and locked again by their revoke task.
class ArmoryRules final : public IStartupRules, public IUpdateRules {
public:
    explicit ArmoryRules(PlayRules& rules);

    Ref<WeaponsConfigRef> weaponsConfigRef() const;
    const List<Ref<WeaponsCategoryRef>>& GetCategories() const { return weaponsConfigRef()->categories; }
    static const Set<Ref<WeaponGroupRef>>& GetWeaponGroups(Ref<WeaponsCategoryRef> category) {
        return category->weaponGroups;
    }
    List<WeaponSkinId> GetAllWeapons() const { return IdsOf(_skins.All()); }
    Ref<WeaponSkinRef> GetSkinRef(WeaponSkinId id) const { return _skins.Get(id)->weaponSkinRef; }
    WeaponSkinId GetSkinByRef(Ref<WeaponSkinRef> skin) const { return RowOf(skin).id(); }
    bool IsSideArm(WeaponSkinId id) const {
        return GetSkinRef(id)->groupRef->categoryRef == weaponsConfigRef()->sidearmCategory;
    }

    bool IsUnlocked(WeaponSkinId id) const { return _skins.Get(id)->isUnlocked; }
    bool IsEquipped(WeaponSkinId id) const { return _skins.Get(id)->equipped; }
    CanEquipCheckResult CanEquipResult(WeaponSkinId id) const;
    bool CanEquip(WeaponSkinId id) const { return CanEquipResult(id) == CanEquipCheckResult::Success; }
    bool IsPurchasable(WeaponSkinId id) const { return !IsUnlocked(id) && !GetSkinRef(id)->unlockTaskRef; }
    bool IsUnlockTaskActive(WeaponSkinId id) const { return !IsUnlocked(id) && GetSkinRef(id)->unlockTaskRef; }
    std::optional<TaskProgress> GetUnlockTaskProgress(WeaponSkinId id) const;

    static bool IsElemental(Ref<WeaponSkinRef> skin) { return !skin->elementalDamageTagRefs.IsEmpty(); }
    static const List<Ref<ElementalDamageTagRef>>& GetElementalDamageTags(Ref<WeaponSkinRef> skin) {
        return skin->elementalDamageTagRefs;
    }
    static List<Ref<VisualDamageTagRef>> GetElementalDamageTagsVisual(Ref<WeaponSkinRef> skin);

    // Rarities are compared by their stars.
    Ref<WeaponRarityRef> GetSkinRarity(WeaponSkinId id) const { return _skins.Get(id)->rarityRef; }
    const List<Ref<WeaponRef>>& GetWeaponVariants(WeaponSkinId id) const { return GetSkinRef(id)->weaponVariants; }
    // Throws unless exactly one variant has these stars.
    static Ref<WeaponRef> GetWeaponRefBySkinAndRarity(Ref<WeaponSkinRef> skin, Ref<WeaponRarityRef> rarity);
    Ref<WeaponRef> GetCorrespondingWeaponVariant(WeaponSkinId id) const {
        return GetWeaponRefBySkinAndRarity(GetSkinRef(id), GetSkinRarity(id));
    }
    List<WeaponSkinRarityRefId> GetRarities(WeaponSkinId id) const;
    bool IsRarityPurchased(WeaponSkinRarityRefId step) const { return StarsAboveCurrent(step) < 0; }
    bool IsRarityCurrent(WeaponSkinRarityRefId step) const { return StarsAboveCurrent(step) == 0; }
    bool IsRarityLocked(WeaponSkinRarityRefId step) const { return StarsAboveCurrent(step) > 0; }
    List<Ref<StoreProductRef>> GetRarityStoreProducts(WeaponSkinRarityRefId step) const;
    bool CanUpgradeRarity(WeaponSkinId id) const;

    List<WeaponPerkRefId> GetWeaponPerks(WeaponSkinId id) const;
    Ref<WeaponPerkRef> GetWeaponPerkRef(WeaponPerkRefId perk) const {
        return GetSkinRef(perk.skinId)->weaponPerkRefs[perk.perkIndex];
    }
    // Returns the row of an unlocked perk.
    std::optional<WeaponPerkId> GetWeaponPerkByRefId(WeaponPerkRefId perk) const;
    bool isPerkUnlocked(WeaponPerkRefId perk) const { return GetWeaponPerkByRefId(perk).has_value(); }
    List<Ref<StoreProductRef>> GetStoreProductRefsForPerk(WeaponPerkRefId perk) const;
    bool IsPerkFree(WeaponPerkRefId perk) const;

    // Returns the weapons of a run: the equipped ones or, with the auto preset, the best of each group, preferring
    // those that deal `damageTag`.
    Map<Ref<WeaponSkinRef>, WeaponGameplayData> GetGameplayData(Ref<ElementalDamageTagRef> damageTag) const;

    // Replaces the equipped skin of its group or, without multiple selection, of its category. Throws unless
    // `CanEquip`.
    void Equip(WeaponSkinId id);

private:
    using Row = Tracked<WeaponSkinState>;

    void Start() override;
    void Update() override;

    Row RowOf(Ref<WeaponSkinRef> skin) const { return _skins.Get(&WeaponSkinState::weaponSkinRef, skin); }
    int32_t StarsAboveCurrent(WeaponSkinRarityRefId step) const;
    bool HasRarity(Ref<WeaponSkinRef> skin, Ref<WeaponRarityRef> rarity) const;
    Ref<WeaponSkinRef> GetBestWeaponSkinRefForGroup(
        Ref<WeaponGroupRef> group, Ref<ElementalDamageTagRef> damageTag) const;
    Ref<WeaponSkinRef> GetReplacement(WeaponSkinId revoked) const;

    void StartSkin(Ref<WeaponSkinRef> skin);
    void RestartTask(Row row);
    void UnlockWeaponSkin(Row row);
    void RevokeWeaponSkin(Row row);
    void TryAutoEquip(WeaponSkinId id);
    void TryAddFreePerks(WeaponSkinId id);
    void UnlockPerk(WeaponPerkRefId perk);
    WeaponPerkRefId PerkOf(Ref<WeaponSkinRef> skin, Ref<WeaponPerkRef> perk) const;
    void GiveSkin(const WeaponSkinRef& skin, int64_t count, InventoryGiveReporter& reporter);
    void GiveRareWeaponReward(const RareWeaponRewardRef& reward, int64_t count, InventoryGiveReporter& reporter);

    PlayRules& _rules;
    TrackedTable<WeaponSkinState> _skins;
    TrackedTable<WeaponPerkState> _perks;
};

} // namespace Kvd::Features::Armory::Rules

using Kvd::Features::Armory::Rules::ArmoryRules;
using Kvd::Features::Armory::Rules::CanEquipCheckResult;
using Kvd::Features::Armory::Rules::WeaponPerkRefId;
using Kvd::Features::Armory::Rules::WeaponSkinRarityRefId;
