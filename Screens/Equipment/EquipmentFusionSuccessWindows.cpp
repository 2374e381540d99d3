/*
 * Gathers what the fusion result windows show: changed stats, a newly gained perk, and the sorted
 * items with their colours. The stat comparison takes a signed step, so the same function serves
 * the preview before a fusion and the summary after it. The window for several items orders them
 * first and then takes its colours from the top one.
 */
#include "Screens/Equipment/EquipmentFusionSuccessWindows.h"

#include "Records/GameConfig.h"
#include "Records/Rewards.h"

namespace Kvd::Features::Equipment::Presentation {

DESCRIBE(EquipmentChangedStat, FIELDS(equipmentStat, prevValue, newValue))
DESCRIBE(EquipmentSingleFusionSuccessWindowViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(item, unlockedPerk, changedStats) ACTIONS(Close)
        IMMUTABLE(item, unlockedPerk, changedStats))
DESCRIBE(EquipmentMultipleFusionSuccessWindowViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(items, backgroundColor, titleColor) ACTIONS(Close)
        IMMUTABLE(items, backgroundColor, titleColor))

List<EquipmentChangedStat> GetChangedStats(const EquipmentModel& equipment, EquipmentId id, int32_t steps) {
    List<EquipmentStat> stats = equipment.rules.GetVisibleStats(id);
    // The level cap joins the list as one more stat, so the loop below compares it in the same
    // way.
    stats.Add(equipment.GetMaxLevelStat(id));

    List<EquipmentChangedStat> changes;
    for (EquipmentStat stat : stats) {
        const int32_t current = equipment.rules.GetStatValue(stat);
        stat.fusionLevelIndex += steps;
        const int32_t other = equipment.rules.GetStatValue(stat);
        // The smaller fusion level always goes into prevValue. With steps -1, a current value of
        // 120 and 100 one level below, the entry reads 100 to 120; with steps 1 and 150 one level
        // above, it reads 120 to 150. The stored stat keeps the shifted fusion level, and
        // unchanged stats are left out.
        if (other != current) changes.Add({stat, steps > 0 ? current : other, steps > 0 ? other : current});
    }
    return changes;
}

std::shared_ptr<EquipmentPerkViewModel> GetUnlockedPerk(Ref<EquipmentItemRef> item, int32_t fusionLevelIndex) {
    const Ref<EquipmentPerkRef> perk = EquipmentRules::GetUnlockedPerkAtFusionLevelIndex(item, fusionLevelIndex);
    return perk ? std::make_shared<EquipmentPerkViewModel>(EquipmentPerk{perk, true}) : nullptr;
}

EquipmentMultipleFusionSuccessWindowViewModel::EquipmentMultipleFusionSuccessWindowViewModel(
    const List<EquipmentId>& ids, std::shared_ptr<EquipmentItemViewModelFactory> makeItem,
    std::shared_ptr<MetaModel> meta) {
    for (const EquipmentId id : ids) items.Add((*makeItem)(id));
    const auto levelsOf = [](const auto& item) {
        return std::pair(item->fusionLevelIndex(), item->upgradeLevelIndex());
    };
    // Pairs compare the fusion level first and the upgrade level only on a tie, so (3, 1) comes
    // before (2, 9).
    items.Sort([&](const auto& a, const auto& b) { return levelsOf(a) > levelsOf(b); });

    // Has to follow the sort, because the first item decides the colours.
    const EquipmentRarityGroupRef& rarity = *items[0]->rarityRef();
    const GenericRewardConfigRef& defaults = *meta->rules.configRef.genericRewardConfigRef;
    // Each colour falls back to the default by itself, so a rarity may define just one of them.
    backgroundColor = rarity.rewardBackgroundColor ? rarity.rewardBackgroundColor : defaults.defaultBackgroundColor;
    titleColor = rarity.rewardTitleColor ? rarity.rewardTitleColor : defaults.defaultTitleColor;
}

} // namespace Kvd::Features::Equipment::Presentation
