#pragma once
#include "Core/Views/DropHudViews.h"
#include "Hud/Elements/Widgets.h"
#include "Hud/HudSystem.h"

// A banner with the name of a weapon that was picked up. The standard HUD does not show it.
namespace Gameplay::Tmp::HUD {

struct EquippedWeaponFanfareView final : Component, IEquippedWeaponFanfareView {
    bool Visible() const override { return content->IsPlaying(); }
    void ShowFanfare(const WeaponRef& weapon, const ILocalization& localization);

    Handle<Gameplay::HUD::TimedFade> content;
    Handle<Image> weaponIcon, ammoIcon, rarity;
    Handle<Label> weaponName;
};
DESCRIBED(EquippedWeaponFanfareView)

} // namespace Gameplay::Tmp::HUD

namespace Gameplay::ECS::Systems {

// Shows the banner for each ShowEquippedWeaponFanfareEventComponent, and creates it for the first. Not used by the
// game.
struct EquippedWeaponFanfareSystem final : HudSystem {
    using HudSystem::HudSystem;

    void Update(HUDEntity hud, GameEntity player) override;

private:
    Handle<Tmp::HUD::EquippedWeaponFanfareView> _view;
};

} // namespace Gameplay::ECS::Systems
