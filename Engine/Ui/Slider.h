#pragma once
#include "Scene/Event.h"
#include "Ui/Selectable.h"

namespace Engine {

// A control with a part that moves along its parent: the edge where it starts has the lowest value.
class SlidingControl : public Selectable, public IDragHandler {
public:
    Handle<RectTransform> handle; // the part that moves
    RectEdge origin = RectEdge::Left;

protected:
    void OnPointerDown(const PointerEvent& event) override;

    // From 0 to 1.
    virtual void MoveTo(float part) = 0;
    // Which part of the way the handle takes.
    virtual float HandleLength() const { return 0; }
    // Ties a rectangle to a piece of the way.
    void Place(const Handle<RectTransform>& rect, float from, float to) const;

private:
    void OnDrag(const PointerEvent& event) override;
    // Where a pixel of the screen lies on the way of the handle.
    float PartAt(Vector2 position) const;

    float _grip = 0; // from where the handle starts to where it is held
};
DESCRIBED(SlidingControl)

class Slider final : public SlidingControl {
public:
    // Stays within the limits. A new limit may move it, which is not told.
    float value() const { return _value; }
    void value(float value);
    float minValue() const { return _minValue; }
    void minValue(float value);
    float maxValue() const { return _maxValue; }
    void maxValue(float value);
    // Whoever changed it.
    Event<float> valueChanged;

    Handle<RectTransform> fill; // reaches from the origin to the value

private:
    void OnEnable() override;
    void MoveTo(float part) override;
    void Show() const;
    float Clamp(float value) const;

    float _minValue = 0, _maxValue = 1, _value = 0;
};
DESCRIBED(Slider)

class Scrollbar final : public SlidingControl {
public:
    // From 0 to 1.
    float value() const { return _value; }
    void value(float value);
    // How much of the whole is seen: the handle's length, from 0 to 1.
    float size() const { return _size; }
    void size(float value);
    // Whoever changed it.
    Event<float> valueChanged;

private:
    void OnEnable() override;
    void MoveTo(float part) override;
    float HandleLength() const override { return _size; }
    void Show() const;

    float _value = 0, _size = 0.2f;
};
DESCRIBED(Scrollbar)

} // namespace Engine
