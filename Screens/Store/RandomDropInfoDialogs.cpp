/*
 * Turns the drop weights of a box into lines with chances for two dialogs. For a drop collection,
 * ChancesOf unwraps the drops, merges equal lines and sorts them, and the dialog makes an item
 * view model of each line. A drop queue is simpler: its parallel lists are read by index, and the
 * lines keep the order of the data.
 */
#include "Screens/Store/RandomDropInfoDialogs.h"

#include "Records/Equipment.h"
#include "Records/GameConfig.h"
#include "Records/Interface.h"
#include "Text/Format.h"

namespace Kvd::Store::View {

DESCRIBE(RandomDropInfoItemViewModel, PROPERTIES(itemName, gradeName, icon, rarityColor, rarityTextColor, hasRarity,
                                          chance, chancePercentString, isSuperiorGrade, increasedGradeChance, box))
DESCRIBE(RandomDropInfoDialogViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(name, increasedGradeChance, items) ACTIONS(Close))
DESCRIBE(RandomDropQueueInfoItemViewModel, PROPERTIES(item, itemInfoButton, chancePercentString))
DESCRIBE(RandomDropQueueInfoDialogViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(randomDropQueueRef, items) ACTIONS(Close))

namespace {

struct DropChance {
    Ref<EntityRef> itemRef; // an item, or a rarity of equipment
    Ref<EquipmentItemGradeRef> gradeRef;
    float chance = 0;

    // The best grade first; within a grade, plain items by rising chance, then the rarities from the best down.
    auto SortKey() const {
        const auto rarity = itemRef.As<EquipmentRarityGroupRef>();
        // False sorts before true, so graded lines precede ungraded ones and plain items precede
        // rarities. Orders are negated to put the highest first: rarities of order 1 and 3 give -1
        // and -3, so 3 leads.
        return std::tuple(!gradeRef, gradeRef ? -gradeRef->sortingOrder : 0, bool(itemRef), bool(rarity),
            rarity ? -float(rarity->sortingOrder) : chance);
    }
};

// Adds up in 64 bits, so that large weights can't overflow an int32_t before the conversion to
// float.
float SumOf(const List<int32_t>& weights) { return float(std::accumulate(weights.begin(), weights.end(), int64_t{0})); }
// Takes a fraction, not a percentage: 0.125 reads as 12.50 percent.
String PercentText(float chance) { return Format("{0:P2}", chance); }

// Returns one line for each pair of item and grade. Equipment is listed by its rarity, so
// different pieces of the same rarity and grade add up to a single line.
List<DropChance> ChancesOf(const RandomDropCollectionRef& box) {
    List<DropChance> lines;
    const auto add = [&](Ref<EntityRef> item, Ref<EquipmentItemGradeRef> grade, float chance) {
        // Looks for a line with the same item and grade; a new one starts at chance 0, so the
        // addition serves both cases.
        const auto same = std::ranges::find_if(
            lines, [&](const DropChance& line) { return line.itemRef == item && line.gradeRef == grade; });
        (same == lines.end() ? lines.Add({item, grade}) : *same).chance += chance;
    };
    const float total = SumOf(box.dropWeights);
    for (const auto& [drop, weight] : box.itemToWeight) {
        // A simple drop is only a wrapper, so the item inside it is what gets listed.
        const Ref<InventoryRef> item = drop.As<SimpleDropRef>() ? drop.As<SimpleDropRef>()->item : drop;
        // Random equipment shares out its own part of the box among its rarities. With weight 20
        // of 100 and a rarity share of 1 in 4, that rarity gets 0.25 * 0.2 = 0.05.
        if (const auto random = item.As<RandomRarityEquipmentDropRef>())
            for (const auto& [rarity, share] : random->rarityToWeight)
                add(rarity, random->equipment->grade,
                    float(share) / SumOf(random->rarityWeights) * float(weight) / total);
        else if (const auto equipment = item.As<EquipmentInventoryRef>())
            add(equipment->rarity, equipment->itemRef->grade, float(weight) / total);
        else
            add(item, nullptr, float(weight) / total);
    }
    // Sorting waits until the lines are merged, since the chance is part of the key for plain
    // items.
    lines.Sort([](const DropChance& a, const DropChance& b) { return a.SortKey() < b.SortKey(); });
    return lines;
}

} // namespace

RandomDropInfoItemViewModel::RandomDropInfoItemViewModel(
    Ref<EntityRef> item, Ref<EquipmentItemGradeRef> grade, float chance, bool isChanceIncreased)
    : itemName(UIEntityUtils::GetLidName(item)), icon(UIEntityUtils::GetIcon(item)), chance(chance),
      isSuperiorGrade(grade && grade->isSuperiorGrade), increasedGradeChance(isChanceIncreased && isSuperiorGrade) {
    // A rarity stands in for an item here, so its own texts replace the generic name: the
    // description if there is one, else the level name. Only these lines get colours, which is
    // what hasRarity tests.
    if (const auto rarity = item.As<EquipmentRarityGroupRef>()) {
        itemName = rarity->lidRarityLevelDescription.IsEmpty() ? rarity->lidRarityLevelName
                                                               : rarity->lidRarityLevelDescription;
        rarityColor = rarity->color->codeHex;
        rarityTextColor = rarity->textColor->codeHex;
    }
    if (grade) gradeName = LocalizedStringId(grade->lidName);
    // Overrides the item's icon, so a superior line shows its grade instead.
    if (isSuperiorGrade) icon = grade->icon;
}

String RandomDropInfoItemViewModel::chancePercentString() const { return PercentText(chance); }

RandomDropInfoDialogViewModel::RandomDropInfoDialogViewModel(Ref<RandomDropCollectionRef> box, OwnScope scope)
    : name(box->lidName), increasedGradeChance(box->increasedSuperiorGradeChance) {
    for (const DropChance& line : ChancesOf(*box)) {
        // The box's flag goes to each line, but the line keeps it only if its grade is superior.
        items.Add(std::make_shared<RandomDropInfoItemViewModel>(
            line.itemRef, line.gradeRef, line.chance, increasedGradeChance));
        if (items.Last()->isSuperiorGrade) items.Last()->box = std::make_shared<RandomDropViewModel>(box, scope);
    }
}

RandomDropQueueInfoDialogViewModel::RandomDropQueueInfoDialogViewModel(Ref<RandomDropQueueRef> box, StoreFactory store)
    : randomDropQueueRef(box) {
    // Stops at the shortest of the three lists, so no index runs past an end. Chances are still
    // shares of all the weights: weights 1 and 3 give 25 and 75 percent, and an entry cut off here
    // keeps its share of the total.
    for (int32_t i = 0; i < std::min({box->dropItems.Count(), box->dropCount.Count(), box->dropWeights.Count()}); i++)
        items.Add(std::make_shared<RandomDropQueueInfoItemViewModel>(
            store->GetInventoryItemCountPair(box->dropItems[i], box->dropCount[i]),
            store->GetRewardInfoButton(box->dropItems[i], false),
            PercentText(float(box->dropWeights[i]) / SumOf(box->dropWeights))));
}

} // namespace Kvd::Store::View
