#pragma once
#include "Scene/Event.h"
#include "Ui/Selectable.h"

namespace Engine {

// The base of sliders and scrollbars: a handle moves along its parent, from the edge that has the lowest value.
class SlidingControl : public Selectable, public IDragHandler, public IPointerClickHandler {
public:
    Handle<RectTransform> handle; // the part that moves
    RectEdge origin = RectEdge::Left;

protected:
    void OnPointerDown(const PointerEvent& event) override;

    // The handle's position, from 0 to 1.
    virtual void MoveTo(float fraction) = 0;
    // The handle's length as a fraction of the track.
    virtual float HandleLength() const { return 0; }
    // Anchors a rectangle to a section of the track.
    void Place(const Handle<RectTransform>& rect, float from, float to) const;

private:
    void OnDrag(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent&) override {} // keeps the click from a button around the control
    // Returns the position of a screen pixel along the track.
    float PartAt(Vector2 position) const;

    float _grip = 0; // distance from the handle's start to the grabbed point
};
DESCRIBED(SlidingControl)

class Slider final : public SlidingControl {
public:
    // The value is clamped to the limits. A new limit may change it without a notification.
    float value() const { return _value; }
    void value(float value);
    float minValue() const { return _minValue; }
    void minValue(float value);
    float maxValue() const { return _maxValue; }
    void maxValue(float value);
    // Fires for changes by the player and by code.
    Event<float> valueChanged;

    Handle<RectTransform> fill; // reaches from the origin to the value

private:
    void OnEnable() override;
    void MoveTo(float fraction) override;
    void Show() const;
    float Clamp(float value) const;

    float _minValue = 0, _maxValue = 1, _value = 0;
};
DESCRIBED(Slider)

class Scrollbar final : public SlidingControl {
public:
    // The scroll position, from 0 to 1.
    float value() const { return _value; }
    void value(float value);
    // The visible fraction of the content, which is the handle's length, from 0 to 1.
    float size() const { return _size; }
    void size(float value);
    // Fires for changes by the player and by code.
    Event<float> valueChanged;

private:
    void OnEnable() override;
    void MoveTo(float fraction) override;
    float HandleLength() const override { return _size; }
    void Show() const;

    float _value = 0, _size = 0.2f;
};
DESCRIBED(Scrollbar)

} // namespace Engine
