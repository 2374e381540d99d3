#include "Ui/Slider.h"

#include "Types/Describe.h"
#include "Types/Numbers.h"

namespace Engine {

DESCRIBE(SlidingControl, BASE(Selectable) FIELDS(handle, origin))
DESCRIBE(Slider, BASE(SlidingControl) PROPERTIES(minValue, maxValue, value) FIELDS(valueChanged, fill))
DESCRIBE(Scrollbar, BASE(SlidingControl) PROPERTIES(value, size) FIELDS(valueChanged))

namespace {

Axis AxisOf(RectEdge edge) {
    return edge == RectEdge::Left || edge == RectEdge::Right ? Axis::Horizontal : Axis::Vertical;
}
bool IsFar(RectEdge edge) { return edge == RectEdge::Right || edge == RectEdge::Top; }

} // namespace

void SlidingControl::Place(const Handle<RectTransform>& rect, float from, float to) const {
    if (!rect) return;
    const Axis axis = AxisOf(origin);
    Vector2 min = rect->anchorMin(), max = rect->anchorMax();
    Along(axis, min) = IsFar(origin) ? 1 - to : from;
    Along(axis, max) = IsFar(origin) ? 1 - from : to;
    rect->anchorMin(min);
    rect->anchorMax(max);
}

float SlidingControl::PartAt(Vector2 position) const {
    const auto* track = handle ? handle->Parent() : Object().GetComponent<RectTransform>();
    const float length = track ? Along(AxisOf(origin), track->Size()) : 0;
    if (!(length > 0)) return 0;
    const Vector3 point = track->Object().transform.WorldToLocal().TransformPoint({position.x, position.y});
    const float fraction = Along(AxisOf(origin), Vector2{point.x, point.y} - track->rect().Min()) / length;
    return IsFar(origin) ? 1 - fraction : fraction;
}

void SlidingControl::OnPointerDown(const PointerEvent& event) {
    Selectable::OnPointerDown(event);
    if (event.button != PointerButton::Left || !IsInteractable()) return;
    // The handle is held where it was gripped; a press beside it brings its middle there.
    const float length = HandleLength(), part = PartAt(event.position);
    _grip = length / 2;
    if (handle && handle->Contains(event.position)) {
        const float start = AxisOf(origin) == Axis::Horizontal ? handle->anchorMin().x : handle->anchorMin().y;
        const float end = AxisOf(origin) == Axis::Horizontal ? handle->anchorMax().x : handle->anchorMax().y;
        _grip = part - (IsFar(origin) ? 1 - end : start);
    }
    OnDrag(event);
}

void SlidingControl::OnDrag(const PointerEvent& event) {
    if (event.button != PointerButton::Left || !IsInteractable()) return;
    const float travel = 1 - HandleLength();
    if (travel > 0) MoveTo(Clamp01((PartAt(event.position) - _grip) / travel));
}

float Slider::Clamp(float value) const {
    if (!(value > _minValue)) return _minValue; // also for what is no number
    return std::max(std::min(value, _maxValue), _minValue);
}

void Slider::value(float value) {
    const float next = Clamp(value);
    if (next == _value) return;
    _value = next;
    Show();
    valueChanged.OnNext(next);
}

void Slider::minValue(float value) {
    if (!std::isfinite(value)) return;
    _minValue = value;
    _value = Clamp(_value);
    Show();
}

void Slider::maxValue(float value) {
    if (!std::isfinite(value)) return;
    _maxValue = value;
    _value = Clamp(_value);
    Show();
}

void Slider::MoveTo(float fraction) { value(_minValue + (_maxValue - _minValue) * fraction); }

void Slider::OnEnable() {
    Selectable::OnEnable();
    Show();
}

void Slider::Show() const {
    const float fraction = _maxValue > _minValue ? (_value - _minValue) / (_maxValue - _minValue) : 0;
    Place(fill, 0, fraction);
    Place(handle, fraction, fraction);
}

void Scrollbar::value(float value) {
    const float next = Clamp01(value);
    if (next == _value) return;
    _value = next;
    Show();
    valueChanged.OnNext(next);
}

void Scrollbar::size(float value) {
    _size = Clamp01(value);
    Show();
}

void Scrollbar::MoveTo(float fraction) { value(fraction); }

void Scrollbar::OnEnable() {
    Selectable::OnEnable();
    Show();
}

void Scrollbar::Show() const {
    const float start = _value * (1 - _size);
    Place(handle, start, start + _size);
}

} // namespace Engine
