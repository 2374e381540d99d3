#pragma once
#include "Ui/Slider.h"

namespace Engine {

// What happens when the content is dragged beyond its bounds.
enum class MovementType : int32_t {
    Unrestricted,
    Elastic, // follows with resistance, and springs back when released
    Clamped, // stops at the bounds
};
DESCRIBED(MovementType)

// Scrolls its content inside a viewport: by dragging with inertia, by the wheel, and by scrollbars.
class ScrollRect final : public Component,
                         public IPotentialDragHandler,
                         public IBeginDragHandler,
                         public IDragHandler,
                         public IEndDragHandler,
                         public IScrollHandler,
                         public ILateUpdate {
public:
    Handle<RectTransform> content, viewport; // without a viewport, its own rectangle is used
    Handle<Scrollbar> horizontalScrollbar, verticalScrollbar;
    bool hidesUnusedScrollbars = false;      // while the content fits
    bool horizontal = true, vertical = true; // the axes that scroll
    MovementType movementType = MovementType::Elastic;
    float elasticity = 0.1f;         // approximate time to spring back, in seconds
    float decelerationRate = 0.135f; // fraction of the speed left after a second; 0 stops at once
    float scrollSensitivity = 40;    // units for a notch of the wheel

    Vector2 velocity; // in units a second
    // Ends the inertia, and lets go of the content: a finger that still drags takes hold of it anew.
    void StopMovement() {
        velocity = {};
        _finger.reset();
    }

    // The scroll position: 0, 0 at the content's lower left, 1, 1 at its upper right.
    Vector2 normalizedPosition() const;
    void normalizedPosition(Vector2 value);

    // Fires at most once a frame, after the content has moved or changed its size.
    Event<Vector2> valueChanged;

private:
    // The bounds of viewport and content, in the viewport's space.
    struct Bounds {
        Rect view, content;
        friend bool operator==(const Bounds&, const Bounds&) = default;
    };

    void OnEnable() override;
    void OnDisable() override;
    void OnPotentialDrag(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;
    void LateUpdate() override;

    const RectTransform& GetViewport() const;
    Bounds GetBounds() const;
    bool Moves(Axis axis) const { return axis == Axis::Horizontal ? horizontal : vertical; }
    // Returns the offset that makes the content cover the viewport again after it has moved by this much.
    Vector2 MissingAfter(Vector2 move) const;
    Vector2 PointIn(Vector2 screenPoint) const;
    void MoveTo(Vector2 position);
    // Updates the velocity from how far a finger has moved the content since the last frame.
    void MeasureSpeed();
    void SetNormalized(Axis axis, float value);
    void ShowBars(const Bounds& bounds);

    std::optional<int32_t> _finger; // id of the dragging touch
    bool _isShowingBars = false;
    Vector2 _pointerStart, _contentStart, _lastPosition;
    Bounds _lastBounds;
    CompositeDisposable _bars;
};
DESCRIBED(ScrollRect)

} // namespace Engine
