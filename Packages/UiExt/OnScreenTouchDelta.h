#pragma once
#include "Scene/Component.h"
#include "Ui/Events.h"

namespace Kvd::ScreenInput {

// Publishes a drag over its object as a virtual button and two virtual axes, in screen sizes a frame. Several
// instances may share a name; an empty name is not used.
class OnScreenTouchDelta final : public Component,
                                 public IBeginDragHandler,
                                 public IDragHandler,
                                 public IEndDragHandler,
                                 public IUpdate {
public:
    String touchButton, horizontalAxis, verticalAxis;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    // The axes keep the last movement that was not reported yet.
    void OnEndDrag(const PointerEvent& event) override;
    void Update() override;
    void Report();

    Vector2 _lastScreenPosition, _pendingDelta;
    bool _isDragging = false;
};
DESCRIBED(OnScreenTouchDelta)

} // namespace Kvd::ScreenInput
