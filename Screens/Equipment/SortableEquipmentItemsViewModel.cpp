#include "Screens/Equipment/SortableEquipmentItemsViewModel.h"

namespace Kvd::Features::Equipment::Presentation {

DESCRIBE(EquipmentListItemViewModel, BASE(Mvvm::IVersioned) PROPERTIES(item, name, description))
DESCRIBE(EquipmentComparisonViewModel, PROPERTIES(statTypeRef, isSelected) ACTIONS(Select, CycleNext))
DESCRIBE(SortableEquipmentItemsViewModel, BASE(Mvvm::IVersioned) PROPERTIES(items, comparisons, selectedComparison,
                                              isEmpty) ACTIONS(CycleComparison) VOLATILE(isEmpty))

namespace {

using Entry = std::shared_ptr<EquipmentListItemViewModel>;
using SortValue = int32_t (*)(const Entry&);

int32_t FusionLevelOf(const Entry& entry) { return entry->item->fusionLevelIndex(); }
int32_t LevelOf(const Entry& entry) { return entry->item->upgradeLevelIndex(); }
int32_t GradeOf(const Entry& entry) { return entry->item->itemRef()->grade->sortingOrder; }
int32_t CategoryOf(const Entry& entry) { return entry->item->itemRef()->category->sortingOrder; }
int32_t RecordOrderOf(const Entry& entry) { return entry->item->itemRef()->sortingOrder; }
int32_t SetOrderOf(const Entry& entry) {
    const Ref<EquipmentSetRef> set = entry->item->itemRef()->equipmentSetRef;
    return set ? set->sortingOrder : 0;
}

EquipmentComparison DescendingBy(std::initializer_list<SortValue> values) {
    Mvvm::ComparisonBuilder<Entry> builder;
    for (const SortValue value : values) builder.Descending(value);
    return builder.Descending(RecordOrderOf).Build();
}

const auto SortByRarityComparison = DescendingBy({FusionLevelOf, GradeOf, CategoryOf, LevelOf, SetOrderOf});
const auto SortByLevelComparison = DescendingBy({LevelOf, FusionLevelOf, GradeOf, CategoryOf, SetOrderOf});
const auto SortByTypeComparison = DescendingBy({CategoryOf, FusionLevelOf, GradeOf, LevelOf, SetOrderOf});
const auto SortBySetComparison = DescendingBy({SetOrderOf, FusionLevelOf, GradeOf, CategoryOf, LevelOf});

auto MakeComparisons(SortableEquipmentItemsViewModel& list, const EquipmentStatTypesRef& types) {
    List<std::shared_ptr<EquipmentComparisonViewModel>> all = {
        std::make_shared<EquipmentComparisonViewModel>(list, types.rarity, SortByRarityComparison),
        std::make_shared<EquipmentComparisonViewModel>(list, types.level, SortByLevelComparison),
        std::make_shared<EquipmentComparisonViewModel>(list, types.category, SortByTypeComparison),
        std::make_shared<EquipmentComparisonViewModel>(list, types.equipmentSet, SortBySetComparison)};
    all.Sort([](const auto& a, const auto& b) { return a->statTypeRef->sortingOrder < b->statTypeRef->sortingOrder; });
    return all;
}

} // namespace

bool EquipmentComparisonViewModel::isSelected() const { return _list.selectedComparison().get() == this; }
void EquipmentComparisonViewModel::Select() const { _list.OnComparisonSelect(*this); }
void EquipmentComparisonViewModel::CycleNext() const { _list.CycleComparison(); }

SortableEquipmentItemsViewModel::SortableEquipmentItemsViewModel(ViewModels<EquipmentListItemViewModel> items,
    EquipmentComparison externalComparison, std::shared_ptr<EquipmentModel> equipment)
    : items(std::move(items)), comparisons(MakeComparisons(*this, *equipment->rules.GetConfigRef()->statTypesRef)),
      _externalComparison(std::move(externalComparison)) {
    OnComparisonSelect(*comparisons[0]);
}

void SortableEquipmentItemsViewModel::OnComparisonSelect(const EquipmentComparisonViewModel& comparison) {
    const auto found = std::ranges::find(comparisons, &comparison, [](const auto& each) { return each.get(); });
    const int32_t index = found - comparisons.begin();
    if (std::exchange(_selectedIndex, index) == index) return;
    items->sortingComparison(Mvvm::ComparisonBuilder(_externalComparison).Combine(comparison.comparison).Build());
    _version++;
}

} // namespace Kvd::Features::Equipment::Presentation
