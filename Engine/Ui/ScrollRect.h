#pragma once
#include "Ui/Slider.h"

namespace Engine {

// What happens to content that is drawn beyond its bounds.
enum class MovementType : int32_t {
    Unrestricted,
    Elastic, // gives way, and comes back when it is let go
    Clamped, // stops there
};
DESCRIBED(MovementType)

// Moves its content behind a viewport: by dragging, which goes on for a while, by the wheel, and by scrollbars.
class ScrollRect final : public Component,
                         public IPotentialDragHandler,
                         public IBeginDragHandler,
                         public IDragHandler,
                         public IEndDragHandler,
                         public IScrollHandler,
                         public ILateUpdate {
public:
    Handle<RectTransform> content, viewport; // without a viewport it is its own rectangle
    Handle<Scrollbar> horizontalScrollbar, verticalScrollbar;
    bool horizontal = true, vertical = true; // the ways that it moves
    MovementType movementType = MovementType::Elastic;
    float elasticity = 0.1f;         // about how long it takes to come back, in seconds
    float decelerationRate = 0.135f; // which part of the speed is left after a second; 0 stops at once
    float scrollSensitivity = 40;    // units for a notch of the wheel

    Vector2 velocity; // in units a second
    // Ends a drag, and what goes on after one.
    void StopMovement() {
        velocity = {};
        _finger.reset();
    }

    // Where the viewport is in the content: 0, 0 at the lower left, 1, 1 at the upper right.
    Vector2 normalizedPosition() const;
    void normalizedPosition(Vector2 value);

    // Once a frame at most, after the content has moved or changed its size for whatever reason.
    Event<Vector2> valueChanged;

private:
    // Both in the viewport's space.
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
    // How far the content is from covering the viewport once it has moved by this much.
    Vector2 MissingAfter(Vector2 move) const;
    Vector2 PointIn(Vector2 screenPoint) const;
    void MoveTo(Vector2 position);
    void SetNormalized(Axis axis, float value);
    void ShowBars(const Bounds& bounds);

    std::optional<int32_t> _finger; // that drags it
    bool _isShowingBars = false;
    Vector2 _pointerStart, _contentStart, _lastPosition;
    Bounds _lastBounds;
    CompositeDisposable _bars;
};
DESCRIBED(ScrollRect)

} // namespace Engine
