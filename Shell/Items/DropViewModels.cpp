#include "Shell/Items/DropViewModels.h"

#include "Records/Equipment.h"
#include "Rules/Drops/PityCounterRules.h"
#include "Rules/MetaScopeEntry.h"
#include "Shell/Items/ItemInfoButtonViewModel.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Features::Drop::Presentation {

DESCRIBE(RandomDropViewModel,
    BASE(IInventoryItemViewModel) PROPERTIES(randomDropCollectionRef, containsSuperiorGrade)
        ACTIONS(ShowDropInfo, ShowEquipmentInfo) IMMUTABLE(randomDropCollectionRef, containsSuperiorGrade))
DESCRIBE(RandomDropQueueViewModel, BASE(IInventoryItemViewModel) PROPERTIES(randomDropQueueRef, containsSuperiorGrade)
                                       ACTIONS(ShowDropInfo) IMMUTABLE(randomDropQueueRef, containsSuperiorGrade))
DESCRIBE(PityCounterViewModel, BASE(Mvvm::IVersioned) PROPERTIES(nameLid, pityCounterRef, isPityReady, countLeft)
                                   IMMUTABLE(nameLid, pityCounterRef))

static const Inventory::Presentation::ShowsItems<RandomDropCollectionRef, RandomDropViewModel> randomDropItems;
static const Inventory::Presentation::ShowsItems<RandomDropQueueRef, RandomDropQueueViewModel> randomDropQueueItems;
static const MetaScopeEntry pityCounterRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.BindFactory<PityCounterViewModelFactory, PityCounterViewModel>();
});

static Ref<InventoryRef> DroppedItem(Ref<InventoryRef> entry) {
    const auto drop = entry.As<SimpleDropRef>();
    return drop ? drop->item : entry;
}

static bool IsSuperiorDrop(Ref<InventoryRef> entry) {
    const Ref<InventoryRef> item = DroppedItem(entry);
    const auto anyRarity = item.As<RandomRarityEquipmentDropRef>();
    const auto grade =
        anyRarity ? anyRarity->equipment->grade : InventoryPresentationUtils::EvaluateEquipmentItemGradeRef(item);
    return grade && grade->isSuperiorGrade;
}

bool RandomDropViewModel::containsSuperiorGrade() const {
    return std::ranges::any_of(randomDropCollectionRef->dropItems, IsSuperiorDrop);
}

void RandomDropViewModel::ShowDropInfo() const {
    (*_scope->Resolve<Ibo::UI::Meta::ShowRandomDropInfo>())(randomDropCollectionRef, {}).Detach();
}

// A piece that is drawn in one of several rarities is shown in the best one.
static Ref<EquipmentInventoryRef> EquipmentOf(Ref<InventoryRef> entry, const IReference& reference) {
    const Ref<InventoryRef> item = DroppedItem(entry);
    const auto anyRarity = item.As<RandomRarityEquipmentDropRef>();
    if (!anyRarity) return item.As<EquipmentInventoryRef>();
    const auto best =
        std::ranges::max(anyRarity->rarities, {}, [](const auto& rarity) { return rarity->sortingOrder; });
    return reference.Find<EquipmentInventoryRef>(
        EquipmentInventoryRef::AssembleEquipmentInventoryRefId(anyRarity->equipment, best, 0));
}

void RandomDropViewModel::ShowEquipmentInfo() const {
    List<Ref<EquipmentInventoryRef>> shown;
    for (const Ref<InventoryRef> entry : randomDropCollectionRef->dropItems)
        if (const auto equipment = EquipmentOf(entry, *_scope->Resolve<IReference>());
            equipment && Rules::MatchesAll(*equipment, randomDropCollectionRef->itemsInfoMatcherRefs))
            shown.Add(equipment);
    if (!shown.IsEmpty()) (*_scope->Resolve<Ibo::UI::Meta::ShowEquipmentRefDetails>())(std::move(shown), {}).Detach();
}

bool RandomDropQueueViewModel::containsSuperiorGrade() const {
    return std::ranges::any_of(randomDropQueueRef->dropItems, IsSuperiorDrop);
}

void RandomDropQueueViewModel::ShowDropInfo() const {
    (*_scope->Resolve<Ibo::UI::Meta::ShowRandomDropQueueInfo>())(randomDropQueueRef, {}).Detach();
}

LocalizedStringId PityCounterViewModel::nameLid() const {
    if (!ownNameLid.IsEmpty()) return ownNameLid;
    for (const Ref<PityCounterMatcherBaseRef> matcher : pityCounterRef->matchers) {
        if (const auto item = matcher.As<InventoryItemPityCounterMatcherRef>())
            return UIEntityUtils::GetLidName(item->itemRef);
        if (const auto rarity = matcher.As<EquipmentRarityPityCounterMatcherRef>())
            return UIEntityUtils::GetLidName(rarity->rarity);
    }
    return {};
}

bool PityCounterViewModel::isPityReady() const { return _meta->rules.Get<PityCounterRules>().IsReady(*pityCounterRef); }

int32_t PityCounterViewModel::countLeft() const {
    return _meta->rules.Get<PityCounterRules>().GetCountLeft(*pityCounterRef);
}

} // namespace Kvd::Features::Drop::Presentation
