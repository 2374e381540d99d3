#include "Hud/Weapons/HUDWeaponAmmo.h"

#include "Core/Components/RoomEvents.h"
#include "Core/Components/Weapons.h"

namespace Gameplay::Tmp::HUD {

DESCRIBE(HUDWeaponAmmoItem, BASE(Component) FIELDS(icon, fill, selection))
DESCRIBE(HUDWeaponAmmo, BASE(Component) FIELDS(itemPrototype))

void HUDWeaponAmmo::Init(const IReference& reference, AmmoTypes selected) {
    for (const AmmoTypes type : {AmmoTypes::Light, AmmoTypes::Heavy, AmmoTypes::Special})
        _items[type] = &Gameplay::HUD::CloneSample(*itemPrototype);
    for (const Ref<AmmoRef> ammo : reference.GetAll<AmmoRef>()) {
        if (!_items.contains(ammo->ammoType)) continue;
        _items[ammo->ammoType]->icon->sprite(Gameplay::HUD::LoadSprite(ammo->icon));
        _items[ammo->ammoType]->maxAmount = std::max(1, ammo->maxAmount);
    }
    SetSelected(selected);
}

void HUDWeaponAmmo::UpdateAmount(AmmoTypes type, int32_t amount) {
    if (const auto item = _items.find(type); item != _items.end())
        item->second->fill->fillAmount(float(amount) / float(item->second->maxAmount));
}

void HUDWeaponAmmo::SetSelected(AmmoTypes type) {
    for (const auto& [itemType, item] : _items) {
        item->Object().activeSelf(type != AmmoTypes::Base);
        item->selection->activeSelf(itemType == type);
    }
}

} // namespace Gameplay::Tmp::HUD

namespace Gameplay::ECS::Systems {

void UpdateWeaponAmmoSystem::Update(HUDEntity hud, GameEntity player) {
    if (!hud.Has<HUDWeaponAmmoComponent>()) return;
    auto& panel = *hud.Get<HUDWeaponAmmoComponent>().weaponAmmo;
    for (const AmmoState& stock : player.Get<AmmoStatesComponent>().ammoStates)
        if (stock.ammoRef) panel.UpdateAmount(stock.ammoRef->ammoType, stock.amount.value_or(0));
    for (const EventsEntity event : Events<UpdateWeaponAmmoSelectionComponent>()) {
        panel.SetSelected(event.Get<UpdateWeaponAmmoSelectionComponent>().ammoType);
        event.Set<ToDeleteComponent>(true);
    }
}

} // namespace Gameplay::ECS::Systems
