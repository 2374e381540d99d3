#pragma once
#include "Scene/Event.h"
#include "Ui/Events.h"

namespace Kvd::Mvvm {

// Reports what the pointer does with its object, beside the control that is there.
class PointerEvents final : public Component,
                            public IPointerDownHandler,
                            public IPointerUpHandler,
                            public IPointerExitHandler,
                            public IDragHandler {
public:
    Event<> pressed, released, left;
    Event<Vector2> dragged; // by so many pixels

private:
    void OnPointerDown(const PointerEvent&) override { pressed.OnNext(); }
    void OnPointerUp(const PointerEvent&) override { released.OnNext(); }
    void OnPointerExit(const PointerEvent&) override { left.OnNext(); }
    void OnDrag(const PointerEvent& event) override { dragged.OnNext(event.delta); }
};
DESCRIBED(PointerEvents)

} // namespace Kvd::Mvvm
