#include "Hud/Weapons/HUDWeaponButtons.h"

#include "Records/Damage.h"
#include "Records/GameConfig.h"
#include "Records/Weapons.h"
#include "Scene/ThemeColors.h"

namespace Gameplay::HUD {

DESCRIBE(HUDWeaponAmmoElement, BASE(Component) FIELDS(ammoIcon, ammoCurrent, ammoTotal, loadedColor, emptyColor))
DESCRIBE(HUDWeaponButton, BASE(Component) FIELDS(icon, rarity, elementalIcon, ammo, selection, dropMark))
DESCRIBE(HUDWeaponButtons, BASE(Component) FIELDS(buttons))
DESCRIBE(HUDAmmoFull, BASE(Component) FIELDS(image, label, notice))

void HUDWeaponAmmoElement::SetAmmo(Ref<AmmoRef> ammo) {
    if (ammoIcon && ammo) ammoIcon->sprite(LoadSprite(ammo->icon));
}

void HUDWeaponAmmoElement::SetAmmoAmount(int32_t current, std::optional<int32_t> total) {
    ammoCurrent->text(ToText(current));
    ammoCurrent->color(current > 0 ? loadedColor : emptyColor);
    ammoTotal->text(total ? ToText(*total) : String("∞"));
}

void HUDWeaponButton::SetWeapon(Ref<WeaponRef> weapon) {
    Object().activeSelf(bool(weapon));
    if (!weapon) return;
    icon->sprite(LoadSprite(weapon->assetsRef->hudIcon));
    rarity->color(ThemeColors::TryParseColor(weapon->rarityRef->colorTooltip->codeHex).value_or(Color{0, 0, 0, 0}));
    ammo->SetAmmo(weapon->ammoRef);
    const auto element = weapon->elementalDamageRef;
    const bool hasElement = element && element->tags.Count() > 0 && element->tags[0]->visualRef;
    SetActive(*elementalIcon, hasElement);
    if (hasElement) elementalIcon->sprite(LoadSprite(element->tags[0]->visualRef->icon));
}

void HUDWeaponButtons::SetSelectedSlot(WeaponSlot slot) {
    for (int32_t i = 0; i < buttons.Count(); i++) buttons[i]->selection->activeSelf(i == int32_t(slot));
}

void HUDWeaponButtons::SetDropTargetSlot(WeaponSlot slot) {
    for (int32_t i = 0; i < buttons.Count(); i++) buttons[i]->dropMark->activeSelf(i == int32_t(slot));
}

void HUDAmmoFull::SetAmmoRef(Ref<AmmoRef> ammo) {
    if (std::exchange(_ammo, ammo) == ammo) return;
    if (!ammo) return notice->Stop();
    image->sprite(LoadSprite(ammo->icon));
    notice->Play();
}

} // namespace Gameplay::HUD
