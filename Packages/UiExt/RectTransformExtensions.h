#pragma once
#include "Render/Camera.h"
#include "Ui/ScrollRect.h"

namespace EngineUI {

// The pixels that a rectangle takes in a camera's picture.
inline Rect GetScreenRect(const RectTransform& rectTransform, const Camera& camera) {
    const std::array<Vector3, 4> corners = rectTransform.WorldCorners();
    const Vector3 min = camera.WorldToScreen(corners[0]), max = camera.WorldToScreen(corners[2]);
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

// Returns the viewport of a scroll view, which is its own rectangle unless it names another.
inline const RectTransform& GetViewport(const ScrollRect& scroll) {
    return scroll.viewport ? *scroll.viewport : *scroll.Object().GetComponent<RectTransform>();
}

// How far the content of a scroll view reaches past each edge of the viewport, in units; negative where it ends short.
struct ScrollOverflow {
    float top = 0, right = 0, bottom = 0, left = 0;
};
inline ScrollOverflow GetOverflow(const ScrollRect& scroll) {
    const Rect view = GetViewport(scroll).rect(), content = scroll.content->RectIn(GetViewport(scroll));
    return {content.YMax() - view.YMax(), content.XMax() - view.XMax(), view.y - content.y, view.x - content.x};
}

} // namespace EngineUI
