/*
 * Declares the view models that present a profile's outfit, its items and their sets through the
 * same interfaces as the equipment screens. Each one holds the shared profile or values taken from
 * it at construction, and none has a way to change afterwards. An outfit creates its items through
 * a factory; an item can open a details window, which creates a second item view model from the
 * same slot and profile. The page is refreshed by building a new outfit from a new profile.
 */
#pragma once
#include "PlayerProfile/PlayerProfileRules.h"
#include "Screens/Equipment/OutfitViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"

// The equipment of a profile, read-only, for the views of the equipment page. Nothing here reads the local player's
// items.
namespace Kvd::Features::PlayerProfile::Presentation {

using namespace Equipment::Presentation;
using ServerProtocol::Datapackets::PlayerProfileEquipmentSlotData;
using SharedProfile = std::shared_ptr<const PlayerProfileData>;

// Created for an item that belongs to a set, and also on its own for a set in the profile's list
// of active sets.
class PlayerProfileEquipmentSetViewModel final : public IEquipmentSetViewModel {
public:
    PlayerProfileEquipmentSetViewModel(Ref<EquipmentSetRef> set, SharedProfile profile);

    // Stays 0 because nothing below can change after construction.
    int32_t version() const override { return 0; }
    ViewModels<IEquipmentSetBonusViewModel> bonuses() const override { return _bonuses; }
    ViewModels<IEquipmentSetSlotViewModel> slots() const override { return _slots; }
    bool isSetActive() const override { return _isSetActive; }

private:
    const ViewModels<IEquipmentSetBonusViewModel> _bonuses;
    const ViewModels<IEquipmentSetSlotViewModel> _slots;
    const bool _isSetActive;
};
DESCRIBED(PlayerProfileEquipmentSetViewModel)

struct ShowPlayerProfileEquipmentInstanceDetails
    : std::function<Async<>(PlayerProfileEquipmentSlotData slot, SharedProfile profile, CancellationToken token)> {
    using function::function;
};

// The item in a slot that is not empty.
class PlayerProfileEquipmentItemViewModel final : public IEquipmentItemViewModel {
public:
    // The slot and the profile come from the caller of the factory. The slot must hold an item, as
    // the constructor and the getters dereference itemRef unchecked.
    PlayerProfileEquipmentItemViewModel(PlayerProfileEquipmentSlotData slot, SharedProfile profile,
        std::shared_ptr<ShowPlayerProfileEquipmentInstanceDetails> showDetails,
        std::shared_ptr<EquipmentStatViewModelFactory> makeStat,
        std::shared_ptr<EquipmentPerkViewModelFactory> makePerk);

    Ref<EquipmentItemRef> itemRef() const override { return _slot.itemRef; }
    int32_t fusionLevelIndex() const override { return _slot.fusionLevelIndex; }
    int32_t upgradeLevelIndex() const override { return _slot.upgradeLevelIndex; }
    // The hero's totals, not this item's share.
    OutfitSummary outfitSummary() const override { return _profile->outfitSummary; }
    // Null when the item belongs to no set, so callers have to check.
    std::shared_ptr<IEquipmentSetViewModel> equipmentSet() const override { return _equipmentSet; }
    ViewModels<EquipmentStatViewModel> visibleStats() const override { return _visibleStats; }
    ViewModels<EquipmentPerkViewModel> perks() const override { return _perks; }
    // Does not wait for the window: the task is detached and gets an empty token, so this item
    // cannot close the window again. The slot and the shared profile go along, which lets the
    // window build its content without this object.
    void ShowItemDetails() const override { (*_showDetails)(_slot, _profile, {}).Detach(); }

    LocalizedStringId name() const { return itemRef()->itemNameLid; }
    LocalizedStringId description() const { return itemRef()->itemDescriptionLid; }

private:
    // A copy, so the item does not depend on where the caller kept the slot.
    const PlayerProfileEquipmentSlotData _slot;
    // Must stay declared before _equipmentSet, whose initialiser reads it; members are initialised
    // in order of declaration.
    const SharedProfile _profile;
    const std::shared_ptr<ShowPlayerProfileEquipmentInstanceDetails> _showDetails;
    const std::shared_ptr<IEquipmentSetViewModel> _equipmentSet;
    const ViewModels<EquipmentStatViewModel> _visibleStats;
    const ViewModels<EquipmentPerkViewModel> _perks;
};
DESCRIBED(PlayerProfileEquipmentItemViewModel)
using PlayerProfileEquipmentItemViewModelFactory =
    ViewModelFactory<PlayerProfileEquipmentItemViewModel, PlayerProfileEquipmentSlotData, SharedProfile>;

// Builds its own item instead of taking over the one that was clicked. It therefore keeps showing
// the profile it was opened with, even if the page behind it is rebuilt from a newer one.
struct PlayerProfileEquipmentInstanceDetailsWindowViewModel final : Ibo::UI::RootDialog<> {
    PlayerProfileEquipmentInstanceDetailsWindowViewModel(PlayerProfileEquipmentSlotData slot, SharedProfile profile,
        std::shared_ptr<PlayerProfileEquipmentItemViewModelFactory> makeItem)
        : item((*makeItem)(slot, std::move(profile))) {}

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }

    const std::shared_ptr<PlayerProfileEquipmentItemViewModel> item;
};
DESCRIBED(PlayerProfileEquipmentInstanceDetailsWindowViewModel)

struct PlayerProfileOutfitViewModel final : IOutfitViewModel {
    // Fills slot1 to slot6, which this class does not declare itself; a slot without an item is
    // still created, with a null item inside.
    PlayerProfileOutfitViewModel(SharedProfile profile, std::shared_ptr<EquipmentModel> equipment,
        std::shared_ptr<PlayerProfileEquipmentItemViewModelFactory> makeItem);

    OutfitSummary summary() const override { return _profile->outfitSummary; }
    Ref<HeroRef> heroRef() const { return _profile->heroRef; }

private:
    // Keeps the snapshot alive for the summary and the hero, which are read from it on each call.
    const SharedProfile _profile;
};
DESCRIBED(PlayerProfileOutfitViewModel)
using PlayerProfileOutfitViewModelFactory = ViewModelFactory<PlayerProfileOutfitViewModel, SharedProfile>;

} // namespace Kvd::Features::PlayerProfile::Presentation
