#pragma once
#include "Input/Input.h"
#include "Types/Handle.h"

namespace Engine {

class SceneObject;

enum class PointerButton : int32_t { Left, Right, Middle };
enum class MoveDirection : int32_t { Left, Up, Right, Down, None };

// What a finger or the mouse does. Places are pixels of the screen from its lower left corner.
struct PointerEvent {
    int32_t pointerId = 0; // the finger's id; the mouse has 0
    PointerButton button = PointerButton::Left;
    Vector2 position, delta; // delta since the frame before
    Vector2 pressPosition;
    Vector2 scrolled;        // of the wheel, in notches
    Handle<SceneObject> hit; // what is below the pointer now
    bool isDragging = false;
};

// Interfaces for components that handle events of their object. Pointer events go to the nearest handler at or above
// what was hit, enter and exit to all above it; the others go to the selected object.
struct IPointerDownHandler {
    virtual void OnPointerDown(const PointerEvent& event) = 0;
};
// The press on the object is over, wherever that happens.
struct IPointerUpHandler {
    virtual void OnPointerUp(const PointerEvent& event) = 0;
};
// Pressed and released on the object, without dragging something else in between.
struct IPointerClickHandler {
    virtual void OnPointerClick(const PointerEvent& event) = 0;
};
struct IPointerEnterHandler {
    virtual void OnPointerEnter(const PointerEvent& event) = 0;
};
struct IPointerExitHandler {
    virtual void OnPointerExit(const PointerEvent& event) = 0;
};
// Something in the object is pressed that this one may drag.
struct IPotentialDragHandler {
    virtual void OnPotentialDrag(const PointerEvent& event) = 0;
};
struct IBeginDragHandler {
    virtual void OnBeginDrag(const PointerEvent& event) = 0;
};
struct IDragHandler {
    virtual void OnDrag(const PointerEvent& event) = 0;
};
struct IEndDragHandler {
    virtual void OnEndDrag(const PointerEvent& event) = 0;
};
struct IScrollHandler {
    virtual void OnScroll(const PointerEvent& event) = 0;
};
struct ISelectHandler {
    virtual void OnSelect() = 0;
};
struct IDeselectHandler {
    virtual void OnDeselect() = 0;
};
// An arrow key.
struct IMoveHandler {
    virtual void OnMove(MoveDirection direction) = 0;
};
// Return or Space.
struct ISubmitHandler {
    virtual void OnSubmit() = 0;
};
// Escape.
struct ICancelHandler {
    virtual void OnCancel() = 0;
};
// Receives all typing; the three handlers above then get nothing.
struct ITypingHandler {
    virtual void OnTyped(const Typed& typed) = 0;
};

} // namespace Engine
