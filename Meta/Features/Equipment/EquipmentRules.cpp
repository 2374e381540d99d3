/*
 * Keeps the player's equipment as rows of state: one table holds the items with their two levels,
 * another the slots, which point at items by id. The constructor hooks this into the inventory,
 * tasks and conditions, so that granted rewards become items and other rules can ask about them.
 * Queries combine a row's level indices with the item's static record, while commands test first,
 * then move resources, log and write state. Start has to create the slot rows before anything
 * looks up an item's slot.
 */
#include "Equipment/EquipmentRules.h"

#include "Equipment/EquipmentModel.h"
#include "Records/CounterTasks.h"
#include "Records/FeatureConditions.h"
#include "Records/GameConfig.h"
#include "Records/PlayerConditions.h"
#include "Rules/Conditions/FeaturesBlockerRules.h"
#include "Rules/MetaFeature.h"
#include "Text/Format.h"

namespace Kvd::Features::Equipment::Rules {

DESCRIBE(CommitFusionErrorCode,
    VALUES(None, MaxFusionLevel, NoPatterns, ComponentsCountMismatch, RepeatingComponents, PatternNotFits))

static const MetaFeature<EquipmentRules, EquipmentModel> equipmentFeature;

EquipmentRules::EquipmentRules(PlayRules& rules)
    : _rules(rules), _items(rules.state), _slots(rules.state), _common(rules.state) {
    // Each unit of the reward becomes its own row, so a count of 3 creates three separate items at
    // upgrade level 0. A negative fusion index is raised to 0 here, whereas one past the last step
    // makes Create throw.
    rules.inventory.Add<EquipmentInventoryRef>([this](const auto& reward, int64_t count, auto& reporter) {
        const int32_t fusionLevelIndex = std::max(GetInitialFusionLevelIndex(&reward), 0);
        for (int64_t i = 0; i < count; i++) Create(reward.itemRef, fusionLevelIndex, 0);
        reporter.WillGive(&reward, count);
    });
    // Both tasks read running totals from the saved state. A downgrade leaves the upgrade total as
    // it is, so progress does not fall back.
    rules.taskRules.Add<FuseEquipmentTaskRef>([this](const auto&) { return GetTotalFusionCount(); });
    rules.taskRules.Add<UpgradeEquipmentTaskRef>([this](const auto&) { return GetTotalUpgradeCount(); });
    AddConditions();
}

Ref<EquipmentConfigRef> EquipmentRules::GetConfigRef() const { return _rules.configRef.equipmentConfig; }

void EquipmentRules::AddConditions() {
    ConditionRules& conditions = _rules.conditionRules;
    // The handlers run long after this function has returned, so they must capture this helper by
    // value and not by reference.
    const auto owned = [this](const auto& condition) {
        return _items.Where(&EquipmentItemState::itemRef, condition.itemRef);
    };
    conditions.Add<EquipmentFeatureUnlockedConditionRef>([this](const auto&) { return IsFeatureAvailable(); });
    conditions.Add<GearScoreConditionRef>(
        [this](const auto&) { return GetOutfitSummary().gearScore(); }, &GearScoreConditionRef::gearScore);
    conditions.Add<EquipmentCountConditionRef>(
        [=](const auto& condition) { return owned(condition).Count(); }, &EquipmentCountConditionRef::count);
    // Yields the highest zero-based level index among the copies of the item. Owning none gives 0,
    // the same as owning one that was never upgraded.
    conditions.Add<EquipmentMaxLevelConditionRef>([=](const auto& condition) {
        int32_t level = 0;
        for (const auto& item : owned(condition)) level = std::max(level, item->upgradeLevelIndex);
        return level;
    }, &EquipmentMaxLevelConditionRef::maxLevel);
    conditions.Add<EquipmentWithRarityCountConditionRef>([this, owned](const auto& condition) {
        int32_t count = 0;
        for (const auto& item : owned(condition)) count += GetFusionStepRef(item.id())->rarity == condition.rarityRef;
        return count;
    }, &EquipmentWithRarityCountConditionRef::count);
    // Item and rarity must match on the same worn piece, and the rarity is that of its current
    // fusion step. A higher rarity does not count.
    conditions.Add<ItemEquippedConditionRef>([this](const auto& condition) {
        return std::ranges::any_of(GetEquippedItems(), [&](EquipmentId id) {
            return GetItemRef(id) == condition.itemRef && GetFusionStepRef(id)->rarity == condition.rarityRef;
        });
    });
}

bool EquipmentRules::IsFeatureAvailable() const {
    return _rules.Get<FeaturesBlockerRules>().IsUnlocked(GetConfigRef());
}

// With a maxCheckCount of 3 the reminder can show at counter values 0, 1 and 2.
bool EquipmentRules::CanShowEquipmentReminder() const {
    const CheckEquipmentRef& config = *_rules.configRef.checkEquipmentConfigRef;
    return IsFeatureAvailable() && _rules.conditionRules.IsMet(config.activityCondition) &&
           _common->checkEquipmentDialogShowCounter < config.maxCheckCount;
}

const InventoryItemsPrice& EquipmentRules::GetUpgradeLevelPrice(EquipmentId id) const {
    if (IsMaxUpgradeLevel(id)) return InventoryItemsPrice::Empty;
    // Steps are indexed by the level being left: going from index 2 to 3 costs the price of step
    // 2.
    return ClampedAt(GetItemRef(id)->upgradeSteps, GetUpgradeLevelIndex(id))->price;
}

const InventoryRewards& EquipmentRules::GetDowngradeLevelRefund(EquipmentId id) const {
    if (!CanDowngradeLevel(id)) return InventoryRewards::Empty;
    // One reward covers the whole way down to 0, so the refund is read from the current step alone
    // and not summed over the lower ones.
    return ClampedAt(GetItemRef(id)->upgradeSteps, GetUpgradeLevelIndex(id))->downgradeToZeroReward;
}

bool EquipmentRules::CanUpgradeLevel(EquipmentId id) const {
    // At the cap the price is Empty, so the price alone could not tell a capped item from a free
    // step. Hence the separate cap test.
    return !IsMaxUpgradeLevel(id) && _rules.inventory.CanTake(GetUpgradeLevelPrice(id));
}

int32_t EquipmentRules::GetInitialFusionLevelIndex(Ref<EquipmentInventoryRef> reward) {
    const auto& steps = reward->itemRef->fusionSteps;
    const auto step = std::ranges::find(steps, reward->rarity, [](const auto& each) { return each->rarity; });
    // The offset counts on from the first step of that rarity. With step rarities A, A, B, B, a
    // reward of B with offset 1 gives 2 + 1 = 3. If no step has the rarity, the result is 0 and
    // the offset is ignored.
    return step == steps.end() ? 0 : step - steps.begin() + reward->rarityOffset;
}

int32_t EquipmentRules::GetStatValue(Ref<EquipmentItemRef> item, int32_t fusionLevelIndex, int32_t upgradeLevelIndex,
    Ref<EquipmentStatTypeRef> type) const {
    const EquipmentStatTypesRef& types = *GetConfigRef()->statTypesRef;
    // These two types come from the upgrade cap and not from the item's stat records. Adding 1
    // turns the zero-based index into a level count, so a cap of 9 gives 10.
    if (type == types.maxLevel || type == types.maxLevelShort)
        return GetMaxUpgradeLevelIndex(item, fusionLevelIndex) + 1;
    const EquipmentFusionStepRef& step = *ClampedAt(item->fusionSteps, fusionLevelIndex);
    // Several records of one type add up, and each is converted to an integer before it is added.
    // With baseCoeff 2, baseValue 10, levelCoeff 1.5, perLevelValue 3 and level index 4, a record
    // gives 20 + 1.5 * 12 = 38. An item without the type yields 0.
    int32_t sum = 0;
    for (const Ref<EquipmentStatRef> stat : item->statRefs)
        if (stat->typeRef == type)
            sum += CastToInteger<int32_t>(
                step.baseCoeff * stat->baseValue + step.levelCoeff * (upgradeLevelIndex * stat->perLevelValue));
    return sum;
}

int32_t EquipmentRules::GetStatValue(EquipmentId id, Ref<EquipmentStatTypeRef> type) const {
    return GetStatValue(GetItemRef(id), GetFusionLevelIndex(id), GetUpgradeLevelIndex(id), type);
}

List<EquipmentStat> EquipmentRules::GetVisibleStats(
    Ref<EquipmentItemRef> item, int32_t fusionLevelIndex, int32_t upgradeLevelIndex) {
    List<EquipmentStat> stats;
    for (const Ref<EquipmentStatRef> stat : item->statRefs)
        if (stat->isDisplayed) stats.Add({stat->typeRef, item, fusionLevelIndex, upgradeLevelIndex});
    return stats;
}

List<EquipmentStat> EquipmentRules::GetVisibleStatsAfter(EquipmentId id, int32_t fusions) const {
    // At either end the neighbouring level is the current one: with a last index of 5, level 5
    // plus 1 stays 5, and level 0 minus 1 stays 0.
    const int32_t level = std::max(std::min(GetFusionLevelIndex(id) + fusions, GetMaxFusionLevelIndex(id)), 0);
    return GetVisibleStats(GetItemRef(id), level, GetUpgradeLevelIndex(id));
}

List<EquipmentPerk> EquipmentRules::GetPerks(Ref<EquipmentItemRef> item, int32_t fusionLevelIndex) {
    List<EquipmentPerk> perks;
    // Locked perks are listed too. A perk with threshold 2 is inactive at fusion index 1 and
    // active from 2 upwards.
    for (const Ref<EquipmentPerkRef> perk : item->perks) perks.Add({perk, fusionLevelIndex >= perk->fusionLevelIndex});
    return perks;
}

Ref<EquipmentPerkRef> EquipmentRules::GetUnlockedPerkAtFusionLevelIndex(
    Ref<EquipmentItemRef> item, int32_t fusionLevelIndex) {
    // Tests for equality, unlike GetPerks, to find the perk that opens exactly at this level. The
    // first in record order wins, and callers must expect null.
    for (const Ref<EquipmentPerkRef> perk : item->perks)
        if (perk->fusionLevelIndex == fusionLevelIndex) return perk;
    return nullptr;
}

// The first slot whose category matches is taken. IsEquipped, Equip and UnEquip all go through
// here, so they throw for an item whose category has no slot.
Tracked<EquipmentSlotState> EquipmentRules::SlotOf(Ref<EquipmentItemRef> item) const {
    for (const auto& slot : _slots.All())
        if (slot->slotRef->matchedCategory == item->category) return slot;
    throw InvalidOperationException(Format("No slot found for category {0}", item->category->id));
}

List<EquipmentId> EquipmentRules::GetEquippedItems() const {
    List<EquipmentId> worn;
    for (const auto& slot : _slots.All())
        if (slot->equipmentId) worn.Add(*slot->equipmentId);
    return worn;
}

int32_t EquipmentRules::CountOfSet(Ref<EquipmentSetRef> set, const List<EquipmentId>& items) const {
    return std::ranges::count(items, set, [this](EquipmentId id) { return GetItemRef(id)->equipmentSetRef; });
}

void EquipmentRules::UpgradeLevel(EquipmentId id) {
    if (!CanUpgradeLevel(id)) throw InvalidOperationException(Format("Cannot upgrade level for {0}", id.id));
    // Must be fetched before the level rises, because the price depends on the current level and
    // is still needed for the log.
    const InventoryItemsPrice& price = GetUpgradeLevelPrice(id);
    _rules.inventory.Take(price);
    _rules.analytics->StartEcoTransaction(EcoSource::Upgrade)->LogItemUpgrade(id, price);
    Increase(_items.Get(id), &EquipmentItemState::upgradeLevelIndex);
    Increase(_common, &EquipmentCommonState::upgradeCount);
}

void EquipmentRules::UpgradeLevelWhilePossible(EquipmentId id) {
    // The first pass runs unchecked, so an item that cannot be upgraded at all throws, while
    // running out later just ends the loop.
    do {
        UpgradeLevel(id);
    } while (CanUpgradeLevel(id));
}

void EquipmentRules::DowngradeLevel(EquipmentId id) {
    if (!CanDowngradeLevel(id)) throw InvalidOperationException(Format("Cannot downgrade level for {0}", id.id));
    ResetUpgradeLevel(id, *_rules.analytics->StartEcoTransaction(EcoSource::Disassemble));
}

void EquipmentRules::ResetUpgradeLevel(EquipmentId id, IEcoTransaction& transaction) {
    // Refund and log both depend on the old level, so the reset to 0 comes last. The caller
    // supplies the transaction and does the checking.
    const InventoryRewards& refund = GetDowngradeLevelRefund(id);
    _rules.inventory.Give(refund);
    transaction.LogItemDisassemble(id, GetUpgradeLevelIndex(id), refund);
    _items.Get(id).Set(&EquipmentItemState::upgradeLevelIndex, 0);
}

void EquipmentRules::Equip(EquipmentId id) {
    if (IsEquipped(id)) throw InvalidOperationException(Format("Cannot Equip {0}, already equipped", id.id));
    Tracked<EquipmentSlotState> slot = SlotOf(GetItemRef(id));
    // Copied before the slot is overwritten, since the log needs the replaced item. It is empty if
    // the slot was free; no UnEquip is needed first.
    const std::optional<EquipmentId> previous = slot->equipmentId;
    slot.Set(&EquipmentSlotState::equipmentId, id);
    _rules.analytics->LogItemEquip(previous, id);
}

void EquipmentRules::UnEquip(EquipmentId id) {
    if (!IsEquipped(id)) throw InvalidOperationException(Format("Cannot UnEquip {0}, not equipped", id.id));
    // The check above ensures that the slot holds this very item, so another piece of the same
    // category is never taken off.
    SlotOf(GetItemRef(id)).Set(&EquipmentSlotState::equipmentId, std::nullopt);
}

void EquipmentRules::IncrementCheckEquipmentReminderCounter() {
    if (!CanShowEquipmentReminder())
        throw InvalidOperationException(
            "Failed to increment counter. Ensure that you call CanShowEquipmentReminder() first.");
    Increase(_common, &EquipmentCommonState::checkEquipmentDialogShowCounter);
}

EquipmentId EquipmentRules::Create(Ref<EquipmentItemRef> item, int32_t fusionLevelIndex, int32_t upgradeLevelIndex) {
    if (fusionLevelIndex >= item->fusionSteps.Count())
        throw InvalidOperationException(Format("Error instantiating equipment. Requested fusion level {0} while only "
                                               "levels up to {1} are available in config",
            fusionLevelIndex, item->fusionSteps.Count() - 1));
    // The cap belongs to the requested fusion level: with a cap of 10, index 10 passes and 11
    // throws. Both checks precede adding the row, so a refusal leaves no half-filled item behind.
    if (const int32_t cap = GetMaxUpgradeLevelIndex(item, fusionLevelIndex); upgradeLevelIndex > cap)
        throw InvalidOperationException(Format("Error instantiating equipment. Requested upgrade level {0} while only "
                                               "levels up to {1} are available for fusion level {2}",
            upgradeLevelIndex, cap, fusionLevelIndex));
    Tracked<EquipmentItemState> row = _items.Add();
    row.Set(&EquipmentItemState::itemRef, item);
    row.Set(&EquipmentItemState::fusionLevelIndex, fusionLevelIndex);
    row.Set(&EquipmentItemState::upgradeLevelIndex, upgradeLevelIndex);
    return row.id();
}

void EquipmentRules::Start() {
    // Runs over all slot records, so a slot newly added to the static data gets its row as well.
    for (const Ref<EquipmentSlotRef> slot : _rules.reference->GetAll<EquipmentSlotRef>())
        _slots.GetOrAdd(&EquipmentSlotState::slotRef, slot);
    // A worn item has no row when its record has left the static data.
    for (Tracked<EquipmentSlotState> slot : _slots.All())
        if (slot->equipmentId && !Exists(*slot->equipmentId)) slot.Set(&EquipmentSlotState::equipmentId, std::nullopt);
}

} // namespace Kvd::Features::Equipment::Rules
