#include "Ui/ScrollRect.h"

#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Numbers.h"
#include "Types/Smooth.h"
#include "Ui/EventSystem.h"

namespace Engine {

DESCRIBE(MovementType, VALUES(Unrestricted, Elastic, Clamped))
DESCRIBE(
    ScrollRect, BASE(Component) FIELDS(content, viewport, horizontalScrollbar, verticalScrollbar, hidesUnusedScrollbars,
                    horizontal, vertical, movementType, elasticity, decelerationRate, scrollSensitivity, valueChanged))

namespace {

constexpr std::array BothAxes = {Axis::Horizontal, Axis::Vertical};

// How far content follows that is pulled this far beyond its bounds: less and less.
float Stretch(float pulled, float room) {
    if (!(room > 0)) return 0;
    return (1 - 1 / (std::abs(pulled) * 0.55f / room + 1)) * room * (pulled < 0 ? -1 : 1);
}

} // namespace

const RectTransform& ScrollRect::GetViewport() const {
    if (viewport) return *viewport;
    if (const auto* rect = Object().GetComponent<RectTransform>()) return *rect;
    throw InvalidOperationException("What scrolls needs a rectangle: " + Object().Path());
}

ScrollRect::Bounds ScrollRect::GetBounds() const {
    Bounds bounds{GetViewport().rect(), {}};
    if (!content) return bounds;
    bounds.content = content->RectIn(GetViewport());
    // Content that is smaller than the viewport has room around it, by its pivot.
    const Vector2 room = Max(bounds.view.Size() - bounds.content.Size(), {});
    const Vector2 min = bounds.content.Min() - room * content->pivot();
    bounds.content = Rect::FromCorners(min, min + bounds.content.Size() + room);
    return bounds;
}

Vector2 ScrollRect::MissingAfter(Vector2 move) const {
    if (movementType == MovementType::Unrestricted) return {};
    const Bounds bounds = GetBounds();
    const Vector2 atStart = bounds.view.Min() - bounds.content.Min() - move;
    const Vector2 atEnd = bounds.view.Max() - bounds.content.Max() - move;
    constexpr float rounding = 0.001f;
    Vector2 missing;
    if (horizontal) missing.x = atStart.x < -rounding ? atStart.x : atEnd.x > rounding ? atEnd.x : 0;
    if (vertical) missing.y = atEnd.y > rounding ? atEnd.y : atStart.y < -rounding ? atStart.y : 0;
    return missing;
}

Vector2 ScrollRect::PointIn(Vector2 screenPoint) const {
    const Vector3 point =
        GetViewport().Object().transform.WorldToLocal().TransformPoint({screenPoint.x, screenPoint.y});
    return {point.x, point.y};
}

void ScrollRect::MoveTo(Vector2 position) {
    const Vector2 now = content->anchoredPosition();
    content->anchoredPosition({horizontal ? position.x : now.x, vertical ? position.y : now.y});
}

Vector2 ScrollRect::normalizedPosition() const {
    const Bounds bounds = GetBounds();
    Vector2 normalized;
    for (const Axis axis : BothAxes) {
        const float hidden = Along(axis, bounds.content.Size() - bounds.view.Size());
        const float before = Along(axis, bounds.view.Min() - bounds.content.Min());
        Along(axis, normalized) = hidden > 0.001f ? before / hidden : before > 0 ? 1 : 0;
    }
    return normalized;
}

void ScrollRect::normalizedPosition(Vector2 value) {
    for (const Axis axis : BothAxes) SetNormalized(axis, Along(axis, value));
}

void ScrollRect::SetNormalized(Axis axis, float value) {
    if (!content) return;
    const Bounds bounds = GetBounds();
    const float hidden = Along(axis, bounds.content.Size() - bounds.view.Size());
    Vector2 position = content->anchoredPosition();
    Along(axis, position) += Along(axis, bounds.view.Min() - bounds.content.Min()) - value * hidden;
    content->anchoredPosition(position);
    Along(axis, velocity) = 0;
}

void ScrollRect::OnEnable() {
    for (const auto& [bar, axis] :
        {std::pair(horizontalScrollbar, Axis::Horizontal), {verticalScrollbar, Axis::Vertical}})
        if (bar)
            bar->valueChanged
                .Subscribe([this, axis](float value) {
                if (!_isShowingBars) SetNormalized(axis, value);
            }).AddTo(_bars);
}

void ScrollRect::OnDisable() {
    _bars.Clear();
    StopMovement();
}

void ScrollRect::OnPotentialDrag(const PointerEvent&) {
    // A player who stops the content doesn't mean the item that happens to pass there.
    constexpr float fast = 100; // units a second
    const float speed = Length(std::exchange(velocity, {}));
    if (speed > fast && content) EventSystem::Current()->Forget(content->Object());
}

void ScrollRect::OnBeginDrag(const PointerEvent& event) {
    if (event.button != PointerButton::Left || !content || _finger) return;
    _finger = event.pointerId;
    _pointerStart = PointIn(event.position);
    _contentStart = content->anchoredPosition();
}

void ScrollRect::OnDrag(const PointerEvent& event) {
    if (!_finger) OnBeginDrag(event);
    if (_finger != event.pointerId || !content) return;
    Vector2 position = _contentStart + PointIn(event.position) - _pointerStart;
    const Vector2 missing = MissingAfter(position - content->anchoredPosition());
    position += missing;
    const Vector2 room = GetViewport().Size();
    if (movementType == MovementType::Elastic)
        position = position - Vector2{Stretch(missing.x, room.x), Stretch(missing.y, room.y)};
    MoveTo(position);
}

void ScrollRect::OnEndDrag(const PointerEvent& event) {
    if (event.button != PointerButton::Left || _finger != event.pointerId) return;
    if (event.delta != Vector2()) MeasureSpeed(); // the end of a flick, which LateUpdate won't see
    _finger.reset();
}

void ScrollRect::OnScroll(const PointerEvent& event) {
    if (!content) return;
    // Content that only moves sideways also follows a wheel, which turns up and down. A swipe on a touchpad has some of
    // both directions, and the larger one counts.
    Vector2 turned = {-event.scrolled.x, -event.scrolled.y};
    if (horizontal && !vertical && std::abs(turned.x) < std::abs(turned.y)) turned.x = -turned.y;
    const Vector2 move = turned * scrollSensitivity;
    StopMovement(); // the inertia of a drag may go the other way
    MoveTo(content->anchoredPosition() + move + MissingAfter(move));
}

void ScrollRect::MeasureSpeed() {
    const float seconds = Application::Get().GetTime().unscaledDelta;
    if (!content || seconds <= 0) return;
    const Vector2 speed = (content->anchoredPosition() - _lastPosition) / seconds;
    velocity += (speed - velocity) * std::min(seconds * 10, 1.0f);
}

void ScrollRect::LateUpdate() {
    if (!content) return;
    const float seconds = Application::Get().GetTime().unscaledDelta;
    if (_finger) {
        MeasureSpeed();
    } else if (const Vector2 missing = MissingAfter({}); missing != Vector2() || velocity != Vector2()) {
        Vector2 position = content->anchoredPosition();
        for (const Axis axis : BothAxes) {
            float &offset = Along(axis, position), &speed = Along(axis, velocity);
            const float back = Along(axis, missing);
            if (movementType == MovementType::Elastic && back != 0) {
                offset = SmoothDamp(offset, offset + back, speed, elasticity, seconds);
            } else {
                speed *= std::pow(Clamp01(decelerationRate), seconds);
                offset += speed * seconds;
            }
            if (!(std::abs(speed) >= 1)) speed = 0; // also what is no number
        }
        if (movementType == MovementType::Clamped) position += MissingAfter(position - content->anchoredPosition());
        MoveTo(position);
    }
    const Bounds bounds = GetBounds();
    if (bounds == _lastBounds && content->anchoredPosition() == _lastPosition) return;
    _lastBounds = bounds;
    _lastPosition = content->anchoredPosition();
    ShowBars(bounds);
    valueChanged.OnNext(normalizedPosition());
}

void ScrollRect::ShowBars(const Bounds& bounds) {
    _isShowingBars = true;
    for (const auto& [bar, axis] :
        {std::pair(horizontalScrollbar, Axis::Horizontal), {verticalScrollbar, Axis::Vertical}}) {
        if (!bar) continue;
        const float whole = Along(axis, bounds.content.Size());
        if (hidesUnusedScrollbars) bar->Object().activeSelf(whole > Along(axis, bounds.view.Size()) + 0.5f);
        bar->size(whole > 0 ? Along(axis, bounds.view.Size()) / whole : 1);
        bar->value(Along(axis, normalizedPosition()));
    }
    _isShowingBars = false;
}

} // namespace Engine
