/*
 * Turns one immutable profile snapshot into the view models of the equipment page. The outfit
 * constructor walks the six slots and asks a factory for an item view model wherever a slot is
 * filled; an item in turn builds its stats, its perks and, if it belongs to a set, a set view
 * model with bonuses and slots. The snapshot is shared by pointer among them, so the lists can
 * read from it for as long as they exist. Everything is decided at construction, hence the
 * constant versions and the immutable lists.
 */
#include "Screens/Profile/PlayerProfileEquipment.h"

namespace Kvd::Features::PlayerProfile::Presentation {

struct PlayerProfileEquipmentSetSlotViewModel final : IEquipmentSetSlotViewModel {
    PlayerProfileEquipmentSetSlotViewModel(Ref<EquipmentSlotRef> slot, bool isActive)
        : IEquipmentSetSlotViewModel(slot), _isActive(isActive) {}

    // Constant because the state is fixed at construction: a changed profile is shown through new
    // objects, not by changing this one.
    int32_t version() const override { return 0; }
    bool isActive() const override { return _isActive; }

private:
    const bool _isActive;
};

struct PlayerProfileEquipmentSetBonusViewModel final : IEquipmentSetBonusViewModel {
    PlayerProfileEquipmentSetBonusViewModel(Ref<EquipmentSetBonusRef> bonus, bool isActive)
        : IEquipmentSetBonusViewModel(bonus), _isActive(isActive) {}

    int32_t version() const override { return 0; }
    bool isSetBonusActive() const override { return _isActive; }

private:
    const bool _isActive;
};

// A null item stands for an empty slot.
struct PlayerProfileEquipmentSlotViewModel final : IEquipmentSlotViewModel {
    PlayerProfileEquipmentSlotViewModel(
        Ref<EquipmentSlotRef> slot, const EquipmentConfigRef& config, std::shared_ptr<IEquipmentItemViewModel> item)
        : IEquipmentSlotViewModel(slot, config), _item(std::move(item)) {}

    int32_t version() const override { return 0; }
    std::shared_ptr<IEquipmentItemViewModel> equippedItem() const override { return _item; }

private:
    const std::shared_ptr<IEquipmentItemViewModel> _item;
};

DESCRIBE(PlayerProfileEquipmentSetSlotViewModel, BASE(IEquipmentSetSlotViewModel))
DESCRIBE(PlayerProfileEquipmentSetBonusViewModel, BASE(IEquipmentSetBonusViewModel))
DESCRIBE(PlayerProfileEquipmentSlotViewModel, BASE(IEquipmentSlotViewModel))
DESCRIBE(PlayerProfileEquipmentSetViewModel, BASE(IEquipmentSetViewModel))
DESCRIBE(PlayerProfileEquipmentItemViewModel, BASE(IEquipmentItemViewModel) PROPERTIES(name, description))
DESCRIBE(PlayerProfileEquipmentInstanceDetailsWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(item) IMMUTABLE(item))
DESCRIBE(PlayerProfileOutfitViewModel, BASE(IOutfitViewModel) PROPERTIES(heroRef))

static List<const PlayerProfileEquipmentSlotData*> GetSlotsData(const PlayerProfileData& profile) {
    // These pointers lead into the profile itself, so they are valid only while it lives. The
    // caller's lambda holds the shared profile for that reason.
    return {&profile.slot1, &profile.slot2, &profile.slot3, &profile.slot4, &profile.slot5, &profile.slot6};
}

// Both lists work from the profile passed in, so the set looks as it does on the profile's owner.
// Which bonuses are active, and whether the set is, comes ready-made from the profile and is not
// worked out here from the items worn.
PlayerProfileEquipmentSetViewModel::PlayerProfileEquipmentSetViewModel(Ref<EquipmentSetRef> set, SharedProfile profile)
    : IEquipmentSetViewModel(set),
      _bonuses(MakeViewModels<IEquipmentSetBonusViewModel>([set]() -> auto& { return EquipmentRules::GetBonuses(set); },
          [profile](Ref<EquipmentSetBonusRef> bonus) {
              return std::make_shared<PlayerProfileEquipmentSetBonusViewModel>(
                  bonus, profile->activeSetBonuses.Contains(bonus));
          }, Mvvm::Versioned::immutable)),
      _slots(MakeViewModels<IEquipmentSetSlotViewModel>([profile] { return GetSlotsData(*profile); },
          [set](const PlayerProfileEquipmentSlotData* slot) {
              // The itemRef check comes first because an empty slot has no item to ask for its
              // set. With items of this set in slots 1 and 3 and an item of another set in slot 2,
              // entries 1 and 3 are active and the other four are not.
              return std::make_shared<PlayerProfileEquipmentSetSlotViewModel>(
                  slot->slotRef, slot->itemRef && slot->itemRef->equipmentSetRef == set);
          }, Mvvm::Versioned::immutable)),
      _isSetActive(profile->activeSets.Contains(set)) {}

// Needs a filled slot: itemRef is dereferenced in the initialisers without a check. The profile
// parameter is moved from early on, so the set is built from the member _profile; using the
// parameter there would pass null.
PlayerProfileEquipmentItemViewModel::PlayerProfileEquipmentItemViewModel(PlayerProfileEquipmentSlotData slot,
    SharedProfile profile, std::shared_ptr<ShowPlayerProfileEquipmentInstanceDetails> showDetails,
    std::shared_ptr<EquipmentStatViewModelFactory> makeStat, std::shared_ptr<EquipmentPerkViewModelFactory> makePerk)
    : _slot(slot), _profile(std::move(profile)), _showDetails(std::move(showDetails)),
      _equipmentSet(slot.itemRef->equipmentSetRef
                        ? std::make_shared<PlayerProfileEquipmentSetViewModel>(slot.itemRef->equipmentSetRef, _profile)
                        : nullptr),
      _visibleStats(MakeViewModels<EquipmentStatViewModel>(
          [slot] {
              // Stats depend on both the fusion and the upgrade level, whereas the perks below
              // depend on the fusion level alone.
              return EquipmentRules::GetVisibleStats(slot.itemRef, slot.fusionLevelIndex, slot.upgradeLevelIndex);
          }, *makeStat, Mvvm::Versioned::immutable)),
      _perks(MakeViewModels<EquipmentPerkViewModel>([slot] {
          return EquipmentRules::GetPerks(slot.itemRef, slot.fusionLevelIndex);
      }, *makePerk, Mvvm::Versioned::immutable)) {}

PlayerProfileOutfitViewModel::PlayerProfileOutfitViewModel(SharedProfile profile,
    std::shared_ptr<EquipmentModel> equipment, std::shared_ptr<PlayerProfileEquipmentItemViewModelFactory> makeItem)
    : _profile(std::move(profile)) {
    // The slot definitions come from the game's rules and only the contents come from the profile.
    const EquipmentConfigRef& config = *equipment->rules.GetConfigRef();
    // Uses _profile because the constructor's parameter has already been moved from. An empty slot
    // gets a null item, which keeps the item view model's demand for a valid itemRef.
    const auto makeSlot = [&](Ref<EquipmentSlotRef> slot, const PlayerProfileEquipmentSlotData& data) {
        return std::make_shared<PlayerProfileEquipmentSlotViewModel>(
            slot, config, data.itemRef ? (*makeItem)(data, _profile) : nullptr);
    };
    // Definition and content are paired by number alone, so both sides of each line must name the
    // same slot.
    slot1 = makeSlot(config.slot1, _profile->slot1);
    slot2 = makeSlot(config.slot2, _profile->slot2);
    slot3 = makeSlot(config.slot3, _profile->slot3);
    slot4 = makeSlot(config.slot4, _profile->slot4);
    slot5 = makeSlot(config.slot5, _profile->slot5);
    slot6 = makeSlot(config.slot6, _profile->slot6);
}

} // namespace Kvd::Features::PlayerProfile::Presentation
