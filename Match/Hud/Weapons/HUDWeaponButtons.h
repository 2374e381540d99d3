#pragma once
#include "Core/Values.h"
#include "Core/Views/DropHudViews.h"
#include "Hud/Elements/Widgets.h"

namespace Gameplay::HUD {

// The rounds in a clip and in the stock.
struct HUDWeaponAmmoElement final : Component {
    void SetAmmo(Ref<AmmoRef> ammo);
    // No total is an unlimited stock.
    void SetAmmoAmount(int32_t current, std::optional<int32_t> total);

    Handle<Image> ammoIcon; // may be none
    Handle<Label> ammoCurrent, ammoTotal;
    Color loadedColor{1, 1, 1}, emptyColor{1, 0, 0};
};
DESCRIBED(HUDWeaponAmmoElement)

// One weapon slot. A VirtualButton on the same object takes the presses.
struct HUDWeaponButton final : Component {
    // Hides the button for an empty slot.
    void SetWeapon(Ref<WeaponRef> weapon);

    Handle<Image> icon, rarity, elementalIcon;
    Handle<HUDWeaponAmmoElement> ammo;
    Handle<SceneObject> selection, dropMark;
};
DESCRIBED(HUDWeaponButton)

struct HUDWeaponButtons final : Component {
    void SetSelectedSlot(WeaponSlot slot);
    // Marks the slot whose weapon a pick-up would replace; SlotsCount marks none.
    void SetDropTargetSlot(WeaponSlot slot);

    List<Handle<HUDWeaponButton>> buttons; // by slot
};
DESCRIBED(HUDWeaponButtons)

// Says that there is no room for this ammunition. It fades by itself, however long the ammunition stays in reach.
struct HUDAmmoFull final : Component, Tmp::HUD::IHUDAmmoFull {
    void SetAmmoRef(Ref<AmmoRef> ammo) override;

    Handle<Image> image;
    Handle<Label> label;
    Handle<TimedFade> notice;

private:
    Ref<AmmoRef> _ammo;
};
DESCRIBED(HUDAmmoFull)

} // namespace Gameplay::HUD
