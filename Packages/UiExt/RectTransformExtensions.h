#pragma once
#include "Render/Camera.h"
#include "Ui/RectTransform.h"

namespace EngineUI {

// The pixels that a rectangle takes in a camera's picture.
inline Rect GetScreenRect(const RectTransform& rectTransform, const Camera& camera) {
    const std::array<Vector3, 4> corners = rectTransform.WorldCorners();
    const Vector3 min = camera.WorldToScreen(corners[0]), max = camera.WorldToScreen(corners[2]);
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

} // namespace EngineUI
