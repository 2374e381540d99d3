#pragma once
#include "Core/Forward.h"
#include "Hud/Elements/Widgets.h"
#include "Records/Weapons.h"

namespace Gameplay::HUD {

// One shape of crosshair.
struct CrosshairView final : Component {
    // Moves the bars this many units from the middle.
    void HandleSpreadChanged(float offset);
    void SetColor(const Color& color);

    Handle<Image> Top, Left, Right, Bottom; // each may be none
};
DESCRIBED(CrosshairView)

// Shows the shape for the weapon in hand, in the colour of what it has just done.
struct CrosshairsView final : Component, ILateUpdate {
    // A type without a shape shows none.
    void SetCurrentCrosshairView(CrosshairType type);
    void HandleSpreadChanged(float offset);
    void SetVisibility(bool isVisible);
    void SetHasTarget(bool hasTarget) { _hasTarget = hasTarget; }
    void HandleHit(bool isKill);
    void ResetCrosshairKillHit();
    void LateUpdate() override;

    List<Handle<CrosshairView>> crosshairViews; // by CrosshairType
    Handle<TimedFade> HitIndicator, KilledIndicator;
    Color baseColor{1, 1, 1}, aimColor{1, 0, 0}, hitColor{1, 0, 0}, killColor{1, 0, 0};

private:
    Handle<CrosshairView> _current;
    bool _hasTarget = false;
};
DESCRIBED(CrosshairsView)

} // namespace Gameplay::HUD
