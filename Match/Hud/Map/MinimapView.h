#pragma once
#include "Hud/Elements/Widgets.h"

namespace Gameplay::HUD {

enum class MinimapOutsideMarkerState : int32_t { Inactive, Enemy, InteractiveObject };

// A radar that turns with the player. It is drawn anew in every pass: Begin, a Mark for each thing, End.
struct MinimapView final : Component {
    // Takes the player's place and yaw, and the camera's horizontal field of view, in degrees.
    void Begin(Vector3 position, float heading, float fieldOfView);
    // Shows a marker, or lights the sector of the rim beyond which the thing lies. An enemy's colour wins a sector.
    void Mark(Vector3 position, float yaw, MinimapOutsideMarkerState kind);
    void End();

    Handle<Image> marker, outsideMarker; // samples
    Handle<Image> fovImage;
    Handle<Sprite> enemySprite, interactiveObjectSprite;
    Color enemyColor{1, 0, 0}, interactiveObjectColor{0, 1, 0};
    float insideRadius = 250, scale = 10; // in units, and units a metre
    int32_t outsideMarkersCount = 8;

private:
    void Awake() override;

    std::vector<Handle<Image>> _markers, _ring;
    std::vector<MinimapOutsideMarkerState> _sectors;
    size_t _usedMarkers = 0;
    Vector3 _center;
    float _heading = 0;
};
DESCRIBED(MinimapView)

} // namespace Gameplay::HUD
