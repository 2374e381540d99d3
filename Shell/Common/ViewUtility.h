#pragma once
#include "Render/Camera.h"

// Converts between the game's world and that of the canvases, which is the screen in pixels.
namespace Kvd::Ibo::UI::Game::ViewUtility {

// Returns nothing for a point behind the camera.
inline std::optional<Vector3> GameToUIPos(const Camera& gameCamera, Vector3 position) {
    const Vector3 pixel = gameCamera.WorldToScreen(position);
    return pixel.z > 0 ? std::optional(Vector3{pixel.x, pixel.y, 0}) : std::nullopt;
}

// Returns the point that lies `depth` metres behind this place of a canvas.
inline Vector3 UIToGamePos(const Camera& gameCamera, Vector3 position, float depth) {
    return gameCamera.ScreenToWorld({position.x, position.y, depth});
}

} // namespace Kvd::Ibo::UI::Game::ViewUtility
