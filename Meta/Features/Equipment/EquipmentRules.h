#pragma once
#include "Current/Equipment.h"
#include "Equipment/EquipmentFusionMatchRules.h"
#include "Records/Equipment.h"
#include "Records/EquipmentFusion.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"
#include "Rules/Runs/Loadout.h"

namespace Kvd::Features::Equipment::Rules {

enum class CommitFusionErrorCode : int32_t {
    None,
    MaxFusionLevel,
    NoPatterns,
    ComponentsCountMismatch,
    RepeatingComponents,
    PatternNotFits
};
DESCRIBED(CommitFusionErrorCode)

// One stat line of an item at given levels; `GetStatValue` resolves it to a number.
struct EquipmentStat {
    Ref<EquipmentStatTypeRef> typeRef;
    Ref<EquipmentItemRef> itemRef;
    int32_t fusionLevelIndex = 0, upgradeLevelIndex = 0;

    friend bool operator==(const EquipmentStat&, const EquipmentStat&) = default;
};

struct EquipmentPerk {
    Ref<EquipmentPerkRef> perkRef;
    bool isActive = false;

    friend bool operator==(const EquipmentPerk&, const EquipmentPerk&) = default;
};

// A planned fusion. The components are in the order of the pattern's slots.
struct EquipmentFusionDescriptor {
    EquipmentId equipmentId;
    List<EquipmentId> componentIds;
};

// The sum of permanent health and attack modifiers. Percentages add up, they do not compound.
struct ModifiersSummary {
    float HPmult = 1;
    int32_t bonusHP = 0;
    float ATTmult = 1;
    int32_t bonudAttack = 0;
};

// Owned equipment: its levels, slots and fusion (EquipmentFusion.cpp), and the totals of the outfit
// (EquipmentOutfit.cpp).
class EquipmentRules final : public IStartupRules {
public:
    using Modifiers = List<Ref<ModifierRef>>;

    explicit EquipmentRules(PlayRules& rules);

    bool IsFeatureAvailable() const;
    Ref<EquipmentConfigRef> GetConfigRef() const;
    List<EquipmentId> GetAll() const { return IdsOf(_items.All()); }
    bool Exists(EquipmentId id) const { return bool(_items.Find(id)); }
    Ref<EquipmentItemRef> GetItemRef(EquipmentId id) const { return Item(id).itemRef; }
    int32_t GetTotalFusionCount() const { return _common->fusionCount; }
    int32_t GetTotalUpgradeCount() const { return _common->upgradeCount; }
    bool IsMaskVisibleOnHeroModel() const { return !_common->hideHeroModelMask; }
    bool CanShowEquipmentReminder() const;

    // Upgrade levels. Each fusion level has its own cap.
    int32_t GetUpgradeLevelIndex(EquipmentId id) const { return Item(id).upgradeLevelIndex; }
    static int32_t GetMaxUpgradeLevelIndex(Ref<EquipmentItemRef> item, int32_t fusionLevelIndex) {
        return ClampedAt(item->upgradeCaps, fusionLevelIndex);
    }
    static int32_t GetMaxUpgradeLevelIndex(Ref<EquipmentInventoryRef> reward) {
        return GetMaxUpgradeLevelIndex(reward->itemRef, GetInitialFusionLevelIndex(reward));
    }
    int32_t GetMaxUpgradeLevelIndex(EquipmentId id) const {
        return GetMaxUpgradeLevelIndex(GetItemRef(id), GetFusionLevelIndex(id));
    }
    bool IsMaxUpgradeLevel(EquipmentId id) const { return GetUpgradeLevelIndex(id) >= GetMaxUpgradeLevelIndex(id); }
    const InventoryItemsPrice& GetUpgradeLevelPrice(EquipmentId id) const;
    const InventoryRewards& GetDowngradeLevelRefund(EquipmentId id) const;
    bool CanUpgradeLevel(EquipmentId id) const;
    bool CanUpgradeLevelWhilePossible(EquipmentId id) const { return CanUpgradeLevel(id); }
    bool CanDowngradeLevel(EquipmentId id) const { return GetUpgradeLevelIndex(id) > 0; }

    // Fusion levels.
    int32_t GetFusionLevelIndex(EquipmentId id) const { return Item(id).fusionLevelIndex; }
    int32_t GetMaxFusionLevelIndex(EquipmentId id) const { return GetItemRef(id)->fusionSteps.Count() - 1; }
    bool IsMaxFusionLevel(EquipmentId id) const { return GetFusionLevelIndex(id) >= GetMaxFusionLevelIndex(id); }
    bool IsMaxFusionAndLevel(EquipmentId id) const { return IsMaxFusionLevel(id) && IsMaxUpgradeLevel(id); }
    // The result may lie outside the item's fusion steps.
    static int32_t GetInitialFusionLevelIndex(Ref<EquipmentInventoryRef> reward);
    Ref<EquipmentFusionStepRef> GetFusionStepRef(EquipmentId id) const {
        return ClampedAt(GetItemRef(id)->fusionSteps, GetFusionLevelIndex(id));
    }
    Ref<EquipmentFusionStepRef> GetNextFusionStepRef(EquipmentId id) const {
        return ClampedAt(GetItemRef(id)->fusionSteps, GetFusionLevelIndex(id) + 1);
    }

    // Stats and perks.
    int32_t GetStatValue(Ref<EquipmentItemRef> item, int32_t fusionLevelIndex, int32_t upgradeLevelIndex,
        Ref<EquipmentStatTypeRef> type) const;
    int32_t GetStatValue(EquipmentId id, Ref<EquipmentStatTypeRef> type) const;
    int32_t GetStatValue(const EquipmentStat& stat) const {
        return GetStatValue(stat.itemRef, stat.fusionLevelIndex, stat.upgradeLevelIndex, stat.typeRef);
    }
    static List<EquipmentStat> GetVisibleStats(
        Ref<EquipmentItemRef> item, int32_t fusionLevelIndex, int32_t upgradeLevelIndex);
    static List<EquipmentStat> GetVisibleStats(Ref<EquipmentInventoryRef> reward) {
        return GetVisibleStats(reward->itemRef, GetInitialFusionLevelIndex(reward), 0);
    }
    List<EquipmentStat> GetVisibleStats(EquipmentId id) const { return GetVisibleStatsAfter(id, 0); }
    List<EquipmentStat> GetNextVisibleStats(EquipmentId id) const { return GetVisibleStatsAfter(id, 1); }
    List<EquipmentStat> GetPreviousVisibleStats(EquipmentId id) const { return GetVisibleStatsAfter(id, -1); }
    static List<EquipmentPerk> GetPerks(Ref<EquipmentItemRef> item, int32_t fusionLevelIndex);
    static List<EquipmentPerk> GetPerks(Ref<EquipmentInventoryRef> reward) {
        return GetPerks(reward->itemRef, GetInitialFusionLevelIndex(reward));
    }
    List<EquipmentPerk> GetPerks(EquipmentId id) const { return GetPerks(GetItemRef(id), GetFusionLevelIndex(id)); }
    static Ref<EquipmentPerkRef> GetUnlockedPerkAtFusionLevelIndex(
        Ref<EquipmentItemRef> item, int32_t fusionLevelIndex);

    // Slots and sets.
    List<EquipmentSlotId> GetEquipmentSlots() const { return IdsOf(_slots.All()); }
    Ref<EquipmentSlotRef> GetEquipmentSlotRef(EquipmentSlotId slot) const { return _slots.Get(slot)->slotRef; }
    EquipmentSlotId GetEquipmentSlotId(Ref<EquipmentSlotRef> slot) const {
        return _slots.Get(&EquipmentSlotState::slotRef, slot).id();
    }
    EquipmentSlotId GetEquipmentSlotIdForEquipmentItemRef(Ref<EquipmentItemRef> item) const {
        return SlotOf(item).id();
    }
    std::optional<EquipmentId> GetSlotContent(EquipmentSlotId slot) const { return _slots.Get(slot)->equipmentId; }
    bool IsSlotForEquipment(EquipmentSlotId slot, EquipmentId id) const {
        return GetEquipmentSlotRef(slot)->matchedCategory == GetItemRef(id)->category;
    }
    bool IsEquipped(EquipmentId id) const { return SlotOf(GetItemRef(id))->equipmentId == id; }
    List<EquipmentId> GetEquippedItems() const;
    static const List<Ref<EquipmentSetBonusRef>>& GetBonuses(Ref<EquipmentSetRef> set) { return set->bonusRefs; }
    bool IsSetActive(Ref<EquipmentSetRef> set) const { return CountEquipped(set) >= set->minActivityItemsCount; }
    bool IsSetBonusActive(Ref<EquipmentSetBonusRef> bonus) const {
        return CountEquipped(bonus->equipmentSetRef) >= bonus->itemsCount;
    }

    // Fusion.
    bool CanBeFusedWith(EquipmentId target, EquipmentId component, int32_t fusionSlotIndex) const;
    CommitFusionErrorCode GetCommitFusionErrorCode(EquipmentId target, const List<EquipmentId>& components) const;
    bool CanCommitFusion(EquipmentId target, const List<EquipmentId>& components) const {
        return GetCommitFusionErrorCode(target, components) == CommitFusionErrorCode::None;
    }
    // Fills `components` with the first fitting item for each slot of the pattern; leaves it empty on failure.
    bool TryGetFusionComponentsFor(EquipmentId target, List<EquipmentId>& components) const;
    bool IsFusionReady(EquipmentId id) const;
    bool IsAnyFusionReady() const;
    bool IsAutoFusionReady(EquipmentId id) const;
    bool CanRunAutoFusion() const;

    // The totals of a hero in the worn equipment. Modifiers that combat applies itself are appended to `gameMods`.
    OutfitSummary GetOutfitSummary(HeroId hero, Modifiers* gameMods = nullptr) const;
    // Returns the totals of the equipped hero, cached until the state or the time changes.
    OutfitSummary GetOutfitSummary(Modifiers* gameMods = nullptr) const;
    // What one item adds on its own.
    OutfitSummary GetOutfitSummary(EquipmentId id) const { return GetItemSummary(Item(id)); }
    OutfitSummary GetOutfitSummary(Ref<EquipmentInventoryRef> reward) const {
        return GetItemSummary({reward->itemRef, 0, GetInitialFusionLevelIndex(reward)});
    }
    // Returns the gear score of the equipped hero with this item in its slot. It leaves conditional modifiers out.
    int32_t GetGearScoreWith(EquipmentId id) const;
    ModifiersSummary GetModifiersSummary(const Modifiers& modifiers) const;
    // Folds permanent attack and health modifiers into `summary` and appends the others to `gameMods`, if given.
    void AddModifiersTo(const Modifiers& modifiers, ModifiersSummary& summary, Modifiers* gameMods) const;

    // The commands throw when their check refuses.
    void UpgradeLevel(EquipmentId id);
    void UpgradeLevelWhilePossible(EquipmentId id);
    // Resets the item to upgrade level 0 and pays the refund.
    void DowngradeLevel(EquipmentId id);
    void Equip(EquipmentId id);
    void UnEquip(EquipmentId id);
    void CommitFusion(EquipmentId target, const List<EquipmentId>& components);
    // Returns the fused items that still exist afterwards.
    List<EquipmentId> RunAutoFusion();
    void SetMaskVisibilityOnHeroModel(bool value) { _common.Set(&EquipmentCommonState::hideHeroModelMask, !value); }
    void IncrementCheckEquipmentReminderCounter();

    // Adds an item that is not worn. Throws for levels that the record does not have.
    EquipmentId Create(Ref<EquipmentItemRef> item, int32_t fusionLevelIndex, int32_t upgradeLevelIndex);

private:
    using Pattern = List<Ref<EquipmentFusionComponentMatchRuleRef>>;
    struct OutfitSum;
    struct CachedOutfit {
        int32_t version = 0;
        DateTime time;
        OutfitSummary summary;
        Modifiers gameMods;
    };

    void Start() override;

    void AddConditions();
    const EquipmentItemState& Item(EquipmentId id) const { return *_items.Get(id); }
    Tracked<EquipmentSlotState> SlotOf(Ref<EquipmentItemRef> item) const;
    int32_t CountEquipped(Ref<EquipmentSetRef> set) const { return CountOfSet(set, GetEquippedItems()); }
    int32_t CountOfSet(Ref<EquipmentSetRef> set, const List<EquipmentId>& items) const;
    List<EquipmentStat> GetVisibleStatsAfter(EquipmentId id, int32_t fusions) const;
    void ResetUpgradeLevel(EquipmentId id, IEcoTransaction& transaction);

    // What the next fusion of the item needs; empty at the last fusion level.
    const Pattern& PatternOf(EquipmentId target) const;
    String GetEquipmentDescription(EquipmentId id) const;
    List<EquipmentFusionDescriptor> PlanAutoFusion(Ref<EquipmentRarityGroupRef> rarity) const;

    bool IsPermanentDamageIncrease(const ModifierRef& modifier) const;
    void AddItemTo(const EquipmentItemState& item, OutfitSum& sum) const;
    OutfitSum SumOutfit(HeroId hero, const List<EquipmentId>& worn, Modifiers* gameMods) const;
    void AddConditionalModifiersTo(OutfitSum& sum) const;
    OutfitSummary GetItemSummary(const EquipmentItemState& item) const;
    OutfitSummary Total(const OutfitSum& sum) const;

    PlayRules& _rules;
    TrackedTable<EquipmentItemState> _items;
    TrackedTable<EquipmentSlotState> _slots;
    Tracked<EquipmentCommonState> _common;
    EquipmentFusionMatchRules _fusionMatchingRules;
    mutable std::optional<CachedOutfit> _cachedOutfit;
    // Set while conditional modifiers are tested: the summary without them, which their conditions see.
    mutable std::optional<OutfitSummary> _unconditionalSummary;
};

} // namespace Kvd::Features::Equipment::Rules

using Kvd::Features::Equipment::Rules::CommitFusionErrorCode;
using Kvd::Features::Equipment::Rules::EquipmentFusionDescriptor;
using Kvd::Features::Equipment::Rules::EquipmentPerk;
using Kvd::Features::Equipment::Rules::EquipmentRules;
using Kvd::Features::Equipment::Rules::EquipmentStat;
using Kvd::Features::Equipment::Rules::ModifiersSummary;
