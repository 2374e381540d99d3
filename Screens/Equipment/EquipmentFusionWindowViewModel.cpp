/*
 * Runs the fusion screen: a press on a list entry makes it the main item, fills a slot with it or
 * puts it back. The main item decides which slots exist, so changing it discards the slots and the
 * components in them. Changes of the selection end in an increment of _version, which is part of
 * the window's version and so refreshes the queries bound to the window. Committing or auto-fusing
 * clears the selection and then opens a result window or a hint.
 */
#include "Screens/Equipment/EquipmentFusionWindowViewModel.h"

namespace Kvd::Features::Equipment::Presentation {

using Mvvm::Versioned::By;

DESCRIBE(EquipmentFusionItemViewModel,
    BASE(EquipmentListItemViewModel) PROPERTIES(isSelected, canSelect, isRecommendedToFuse) ACTIONS(Select))
DESCRIBE(EquipmentFusionSlotViewModel, PROPERTIES(item, expectedData))
DESCRIBE(EquipmentFusionWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(sortableEquipment, mainItem,
        componentSlots, unlockedPerk, changedStats, canCommitFusion, canRunAutoFusion, isFuseButtonHighlighted,
        isAnyItemHighlighted, scrollIndex) ACTIONS(CommitFusion, RunAutoFusion, Close))

EquipmentFusionItemViewModel::EquipmentFusionItemViewModel(std::shared_ptr<EquipmentItemViewModel> owned,
    EquipmentFusionWindowViewModel& window, std::shared_ptr<BadgesModel> badges)
    : EquipmentListItemViewModel(std::move(owned)), _window(window),
      _canSelect([this] { return _window.CanSelectItem(*this); }, By(window)),
      _isFusionAvailable([this, badges = std::move(badges)] {
          // Bound to the item and not to the window, as the answer does not depend on what is
          // picked.
          return badges->fusionBadgesModel.IsAnyFusionAvailableFor(item->equipmentId);
      }, item) {}

int32_t EquipmentFusionItemViewModel::version() const { return _window.version(); }
bool EquipmentFusionItemViewModel::isSelected() const { return _window.IsItemSelected(*this); }
// The window stores the entry in a slot or as the main item, so it needs shared ownership. The
// entry must therefore already be held by a shared_ptr.
void EquipmentFusionItemViewModel::Select() { _window.OnItemSelect(shared_from_this()); }

EquipmentFusionWindowViewModel::EquipmentFusionWindowViewModel(std::shared_ptr<EquipmentModel> equipment,
    std::shared_ptr<BadgesModel> badges, std::shared_ptr<MetaNavigator> uiModel,
    std::shared_ptr<SortableEquipmentViewModelFactory> makeSortable,
    std::shared_ptr<EquipmentItemViewModelFactory> makeItem,
    std::shared_ptr<ShowSingleFusionSuccessWindow> showSingleSuccess,
    std::shared_ptr<ShowMultipleFusionSuccessWindow> showMultipleSuccess,
    std::shared_ptr<ShowLocalizedTextHint> showHint)
    : sortableEquipment(
          (*makeSortable)(MakeViewModels<EquipmentListItemViewModel>([this] { return _equipment->rules.GetAll(); },
                              [this, makeItem = std::move(makeItem), badges = std::move(badges)](EquipmentId id) {
                                  // Entries keep a plain reference to the window and must not be
                                  // used after it is gone. This list is also built before
                                  // _equipment is set, since members initialise in declaration
                                  // order, so the lambdas may run only after that.
                                  return std::make_shared<Entry>((*makeItem)(id), *this, badges);
                              }, By(*this)),
              [this](const auto& a, const auto& b) {
                  // A negative difference puts a first, so lower weights lead the list. The casts
                  // hold because the factory above makes nothing but Entry objects.
                  return GetFusionItemWeight(static_cast<Entry&>(*a)) - GetFusionItemWeight(static_cast<Entry&>(*b));
              })),
      componentSlots(Mvvm::ViewModelCollection<std::shared_ptr<EquipmentFusionSlotViewModel>>::Create(
          [this]() -> auto& { return _slots; }, By(*this))),
      changedStats(Mvvm::ViewModelCollection<EquipmentChangedStat>::Create(
          [this] {
              return _mainItem ? GetChangedStats(*_equipment, _mainItem->item->equipmentId, 1)
                               : List<EquipmentChangedStat>();
          }, By(*this))),
      _equipment(std::move(equipment)), _uiModel(std::move(uiModel)), _showSingleSuccess(std::move(showSingleSuccess)),
      _showMultipleSuccess(std::move(showMultipleSuccess)), _showHint(std::move(showHint)),
      _unlockedPerk(
          [this] {
              // Asks for the next fusion level, as the main item has not been fused yet.
              return _mainItem ? GetUnlockedPerk(_mainItem->item->itemRef(), _mainItem->item->fusionLevelIndex() + 1)
                               : nullptr;
          }, By(*this)),
      _screenMark(_uiModel->OnElementVisible(UIElementIdFactory::FusionScreen())) {
    // Starts with no selection through the usual path, which also publishes the mark of the empty
    // target slot.
    SetMainItem(nullptr);
}

void EquipmentFusionWindowViewModel::Dispose() {
    _screenMark.Dispose();
    _mainSlotMark.Dispose();
    for (const auto& slot : _slots) slot->readyMark.Dispose();
}

// Lower weights come first, and worn items lead within each group. With a main item, that item
// weighs 1, selectable entries 2 or 3 and the rest 4 or 5. Without one, recommended entries weigh
// 6 or 7 and the others 8 or 9. For example, an unworn entry that fits a free slot gets 2 + 1 = 3.
int32_t EquipmentFusionWindowViewModel::GetFusionItemWeight(const Entry& entry) const {
    if (_mainItem.get() == &entry) return 1;
    const int32_t unworn = entry.item->isEquipped() ? 0 : 1;
    if (_mainItem) return (entry.canSelect() ? 2 : 4) + unworn;
    return (entry.isRecommendedToFuse() ? 6 : 8) + unworn;
}

int32_t EquipmentFusionWindowViewModel::GetHighlightedItemIndex() const {
    return IndexOfFirst(
        sortableEquipment->items, [](const auto& entry) { return entry->item->isFusionElementHighlighted(); });
}

// Compares addresses and not ids, so it finds only the very entry object that was picked.
EquipmentFusionSlotViewModel* EquipmentFusionWindowViewModel::FindSlotWith(const Entry& entry) const {
    for (const auto& slot : _slots)
        if (slot->item.get() == &entry) return slot.get();
    return nullptr;
}

// Takes the first free slot that accepts the entry. Without a main item there are no slots, so the
// loop never reaches the null _mainItem.
EquipmentFusionSlotViewModel* EquipmentFusionWindowViewModel::FindEmptySlotFor(const Entry& entry) const {
    for (int32_t i = 0; i < _slots.Count(); i++)
        if (!_slots[i]->item &&
            _equipment->rules.CanBeFusedWith(_mainItem->item->equipmentId, entry.item->equipmentId, i))
            return _slots[i].get();
    return nullptr;
}

bool EquipmentFusionWindowViewModel::CanSelectItem(const Entry& entry) const {
    // A picked entry stays selectable, since a second press has to put it back. An item at its
    // highest fusion level is refused as a main item and as a component alike.
    return !entry.item->isMaxFusionLevel() && (!_mainItem || IsItemSelected(entry) || FindEmptySlotFor(entry));
}

void EquipmentFusionWindowViewModel::OnItemSelect(std::shared_ptr<Entry> entry) {
    if (!CanSelectItem(*entry)) return;
    if (!_mainItem) return SetMainItem(std::move(entry));
    // Putting back the main item also empties the component slots, because they belong to its
    // fusion pattern.
    if (_mainItem == entry) return SetMainItem(nullptr);

    if (EquipmentFusionSlotViewModel* taken = FindSlotWith(*entry)) {
        taken->readyMark.Dispose();
        taken->item = nullptr;
    } else {
        // Cannot be null here: CanSelectItem passed, and the entry is neither the main item nor in
        // a slot, so a free slot must have matched.
        EquipmentFusionSlotViewModel& slot = *FindEmptySlotFor(*entry);
        // The mark has to be made before the entry is moved into the slot, as it reads the entry's
        // id.
        slot.readyMark =
            _uiModel->OnElementVisible(UIElementIdFactory::FusionComponentsReady(entry->item->equipmentId));
        slot.item = std::move(entry);
    }
    // Reached only for component changes; SetMainItem does its own increment.
    _version++;
}

void EquipmentFusionWindowViewModel::SetMainItem(std::shared_ptr<Entry> entry) {
    // Takes the old slots out of the window before emptying them. Their marks and items are
    // released explicitly, so a slot object that is still held elsewhere keeps neither.
    for (const auto& slot : std::exchange(_slots, {})) {
        slot->readyMark.Dispose();
        slot->item = nullptr;
    }
    _mainItem = std::move(entry);
    _version++;
    if (!_mainItem) {
        _mainSlotMark = _uiModel->OnElementVisible(UIElementIdFactory::FusionTargetSlotEmpty());
        return;
    }

    const EquipmentItemViewModel& item = *_mainItem->item;
    // Makes one slot for each rule, in the pattern's order. A slot's position is the index that
    // FindEmptySlotFor passes to the rules.
    for (const EquipmentSlotHelpers::Rule rule : item.fusionStepRef()->fuseComponentsPattern)
        _slots.Add(
            std::make_shared<EquipmentFusionSlotViewModel>(EquipmentSlotHelpers::GetRequiredForMergerEquipmentData(
                rule, *item.itemRef(), item.fusionLevelIndex(), *_equipment->rules.GetConfigRef())));
    _mainSlotMark = _uiModel->OnElementVisible(UIElementIdFactory::FusionTargetSelection(item.equipmentId));
}

List<EquipmentId> EquipmentFusionWindowViewModel::GetComponentIds() const {
    List<EquipmentId> ids;
    for (const auto& slot : _slots)
        if (slot->item) ids.Add(slot->item->item->equipmentId);
    return ids;
}

bool EquipmentFusionWindowViewModel::canCommitFusion() const {
    // The check for slots also guards the null _mainItem, since slots exist only with a main item.
    // Empty slots add no id, so a half-filled fusion hands the rules a shorter list.
    return !_slots.IsEmpty() && _equipment->rules.CanCommitFusion(_mainItem->item->equipmentId, GetComponentIds());
}

void EquipmentFusionWindowViewModel::CommitFusion() {
    if (!canCommitFusion()) return;
    // The id is copied because clearing the selection below drops the main item, while the success
    // window still needs it. The component ids must likewise be collected before the slots are
    // cleared.
    const EquipmentId id = _mainItem->item->equipmentId;
    _equipment->CommitFusion(id, GetComponentIds());
    SetMainItem(nullptr);
    (*_showSingleSuccess)(id, {}).Detach();
}

void EquipmentFusionWindowViewModel::RunAutoFusion() {
    List<EquipmentId> fused;
    if (canRunAutoFusion()) {
        SetMainItem(nullptr); // the picked items may be consumed
        fused = _equipment->RunAutoFusion();
    }
    // The hint covers both cases: auto-fusion was not available, or it ran and returned no items.
    if (fused.IsEmpty()) return (*_showHint)(_equipment->rules.GetConfigRef()->LockedFuseAllHintLid);
    (*_showMultipleSuccess)(std::move(fused), {}).Detach();
}

} // namespace Kvd::Features::Equipment::Presentation
