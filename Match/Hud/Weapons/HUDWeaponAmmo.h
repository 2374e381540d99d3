#pragma once
#include "Hud/Elements/Widgets.h"
#include "Hud/HudSystem.h"
#include "Records/Weapons.h"

#include <map>

// A panel with the stock of each type of ammunition. The standard HUD shows the stock on its weapon buttons instead.
namespace Gameplay::Tmp::HUD {

// Not used by the game.
struct HUDWeaponAmmoItem final : Component {
    Handle<Image> icon, fill;
    Handle<SceneObject> selection;
    int32_t maxAmount = 1;
};
DESCRIBED(HUDWeaponAmmoItem)

struct IHUDWeaponAmmo {
    virtual ~IHUDWeaponAmmo() = default;

    virtual void UpdateAmount(AmmoTypes type, int32_t amount) = 0;
    // The base ammunition has no stock, so it hides all items.
    virtual void SetSelected(AmmoTypes type) = 0;
};

// Not used by the game.
struct HUDWeaponAmmo final : Component, IHUDWeaponAmmo {
    void Init(const IReference& reference, AmmoTypes selected);
    void UpdateAmount(AmmoTypes type, int32_t amount) override;
    void SetSelected(AmmoTypes type) override;

    Handle<HUDWeaponAmmoItem> itemPrototype;

private:
    std::map<AmmoTypes, Handle<HUDWeaponAmmoItem>> _items;
};
DESCRIBED(HUDWeaponAmmo)

} // namespace Gameplay::Tmp::HUD

namespace Gameplay::ECS::Systems {

// Feeds the panel of a HUD that has a HUDWeaponAmmoComponent. Not used by the game.
struct UpdateWeaponAmmoSystem final : HudSystem {
    using HudSystem::HudSystem;

    void Update(HUDEntity hud, GameEntity player) override;
};

} // namespace Gameplay::ECS::Systems
