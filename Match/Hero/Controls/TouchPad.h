#pragma once
#include "Hero/Controls/TouchBase.h"

namespace Kvd::Qel::Gameplay {

// The look pad. It takes any free finger on the right half of the screen, and writes its movement in degrees.
struct TouchPad final : TouchBase, IUpdate {
    // Is a finger dragging on the pad, or in this frame the mouse?
    bool isDragging() const { return _isDragging || _isMouseDragging; }
    // Counts as a drag of this frame, without smoothing. Call it after the pad's own update; a finger goes first.
    void DragByMouse(Vector2 degrees);

    Handle<SceneObject> joystickImage; // follows the finger; may be none

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnPointerUp(const PointerEvent& event) override;
    void Update() override;

    void TryStartDrag();
    bool HasLeftFast(const Touch& touch) const;
    void Drag(const Touch& touch);
    void EndDrag();

    bool _isMouseDragging = false, _hasValidPosition = false, _hasValidDeltaPosition = false;
    double _lastTime = 0; // unscaled seconds
    int64_t _endDragFrame = -1;
};
DESCRIBED(TouchPad)

} // namespace Kvd::Qel::Gameplay

using Kvd::Qel::Gameplay::TouchPad;
