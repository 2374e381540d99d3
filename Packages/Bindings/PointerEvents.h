#pragma once
#include "Scene/Event.h"
#include "Ui/Events.h"

namespace Kvd::Mvvm {

// Reports what the pointer does with its object, beside the control that is there.
class PointerEvents final : public Component,
                            public IPointerDownHandler,
                            public IPointerUpHandler,
                            public IPointerExitHandler {
public:
    Event<> pressed, released, left;

private:
    void OnPointerDown(const PointerEvent&) override { pressed.OnNext(); }
    void OnPointerUp(const PointerEvent&) override { released.OnNext(); }
    void OnPointerExit(const PointerEvent&) override { left.OnNext(); }
};
DESCRIBED(PointerEvents)

// Reports the drags on its object, which then do not scroll a list around it.
class DragEvents final : public Component, public IDragHandler {
public:
    Event<Vector2> dragged; // by so many pixels

private:
    void OnDrag(const PointerEvent& event) override { dragged.OnNext(event.delta); }
};
DESCRIBED(DragEvents)

} // namespace Kvd::Mvvm
