#include "Hud/Weapons/EquippedWeaponFanfareView.h"

#include "Core/Components/RoomEvents.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Hud/Elements/HUDMain.h"
#include "Records/Armory.h"
#include "Records/GameConfig.h"
#include "Records/Weapons.h"
#include "Scene/ThemeColors.h"

namespace Gameplay::Tmp::HUD {

DESCRIBE(EquippedWeaponFanfareView, BASE(Component) FIELDS(content, weaponIcon, ammoIcon, rarity, weaponName))

void EquippedWeaponFanfareView::ShowFanfare(const WeaponRef& weapon, const ILocalization& localization) {
    weaponName->text(localization.GetStringSafe(weapon.weaponSkinRef->name));
    weaponIcon->sprite(Gameplay::HUD::LoadSprite(weapon.weaponSkinRef->icon));
    ammoIcon->sprite(Gameplay::HUD::LoadSprite(weapon.ammoRef->icon));
    rarity->color(ThemeColors::TryParseColor(weapon.rarityRef->colorTooltip->codeHex).value_or(Color{0, 0, 0, 0}));
    content->Play();
}

} // namespace Gameplay::Tmp::HUD

namespace Gameplay::ECS::Systems {

void EquippedWeaponFanfareSystem::Update(HUDEntity hud, GameEntity) {
    const auto& services = _contexts.singleton.services();
    for (const EventsEntity event : Events<ShowEquippedWeaponFanfareEventComponent>()) {
        if (!_view) {
            SceneObject* root = hud.Get<HudRootsComponent>().hudRoots->worldRoot.Get();
            _view = InstantiatePrefab(Common().equipmentFanfarePath, root)
                        .GetComponent<Tmp::HUD::EquippedWeaponFanfareView>();
            hud.Replace<EquippedWeaponFanfareViewComponent>(_view);
        }
        const EntityRefId& id = event.Get<ShowEquippedWeaponFanfareEventComponent>().weaponRefId;
        _view->ShowFanfare(*services.reference->Get<WeaponRef>(id), *services.Resolve<ILocalization>());
        event.Set<ToDeleteComponent>(true);
    }
}

} // namespace Gameplay::ECS::Systems
