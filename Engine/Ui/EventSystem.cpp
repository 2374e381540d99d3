#include "Ui/EventSystem.h"

#include "Scene/Application.h"
#include "Ui/Arrival.h"
#include "Ui/Ui.h"

namespace Engine {

// Returns how far the pointer may move during a click, and between the two of a double click, in pixels. A player in a
// hurry clicks before the mouse has come to rest.
static float ClickTolerance(const PointerEvent& event, float dragThreshold) {
    if (event.pointerId != Input::Mouse) return dragThreshold;
    return std::max(dragThreshold, 0.02f * Input::Get().screen.height);
}

EventSystem* EventSystem::Current() { return Ui::Current() ? &Ui::Current()->events : nullptr; }

void EventSystem::selected(SceneObject* object) {
    _isSelectedByPress = false;
    if (_selected.Get() == object) return;
    const Handle<SceneObject> former = std::exchange(_selected, object);
    Send(former.Get(), &IDeselectHandler::OnDeselect);
    if (_selected.Get() == object) Send(object, &ISelectHandler::OnSelect);
}

void EventSystem::Forget(const SceneObject& object) {
    const auto isOver = [&](const Handle<SceneObject>& handler) {
        const SceneObject* above = handler.Get();
        while (above && above != &object) above = above->Parent();
        return above != nullptr;
    };
    for (Pointer& pointer : _pointers) {
        for (Handle<SceneObject>* handler : {&pointer.pressed, &pointer.clicked, &pointer.dragged})
            if (isOver(*handler)) *handler = nullptr;
        if (std::ranges::any_of(pointer.entered, isOver)) Enter(pointer, object.Parent());
    }
}

void EventSystem::Process(const Ui& ui, const Input& input) {
    // While a window loads, the player doesn't see it. The clicks of such a long frame are reported one after the
    // other, and are still meant for what was there before.
    constexpr float longestFrame = 0.1f;
    const float delta = input.isBehind() ? 0 : std::min(Application::Get().GetTime().unscaledDelta, longestFrame);
    for (Pointer& pointer : _pointers) pointer.sinceClick += delta;
    bool isMouseDown = false;
    for (const Touch& touch : input.Touches()) {
        isMouseDown |= touch.fingerId == Input::Mouse;
        Pointer& pointer = FindPointer(touch.fingerId, PointerButton::Left);
        Move(ui, pointer, touch.position);
        if (touch.phase == TouchPhase::Began) Press(pointer);
        if (pointer.event.delta != Vector2()) Drag(pointer);
        if (touch.phase != TouchPhase::Ended) continue;
        if (touch.isCancelled) pointer.clicked = {};
        Release(pointer);
        if (touch.fingerId != Input::Mouse) Enter(pointer, nullptr);
    }
    Pointer& mouse = FindPointer(Input::Mouse, PointerButton::Left);
    if (!isMouseDown) Move(ui, mouse, input.MousePosition());
    if (input.Scrolled() != Vector2()) {
        mouse.event.scrolled = input.Scrolled() * scrollMultiplier;
        Send(FindHandler<IScrollHandler>(mouse.event.hit.Get()), &IScrollHandler::OnScroll, mouse.event);
    }
    for (const auto& [key, button] :
        {std::pair(Key::MouseRight, PointerButton::Right), {Key::MouseMiddle, PointerButton::Middle}}) {
        if (!input.IsDown(key) && !input.WentUp(key)) continue;
        Pointer& pointer = FindPointer(Input::Mouse, button);
        Move(ui, pointer, input.MousePosition());
        if (input.WentDown(key)) Press(pointer);
        if (pointer.event.delta != Vector2()) Drag(pointer);
        if (input.WentUp(key)) Release(pointer);
    }
    for (const Typed& typed : input.GetTyped()) Navigate(typed);
    Input::Get().isTyping = IsTyping() && !input.mouseCaptured();
}

bool EventSystem::IsTyping() const { return selected() && FindHandler<ITypingHandler>(selected()) == selected(); }

EventSystem::Pointer& EventSystem::FindPointer(int32_t id, PointerButton button) {
    for (Pointer& pointer : _pointers)
        if (pointer.event.pointerId == id && pointer.event.button == button) return pointer;
    return _pointers.emplace_back(Pointer{{.pointerId = id, .button = button}});
}

void EventSystem::Move(const Ui& ui, Pointer& pointer, Vector2 position) {
    PointerEvent& event = pointer.event;
    const bool isCaptured = event.pointerId == Input::Mouse && Input::Get().mouseCaptured();
    const Graphic* graphic = isCaptured ? nullptr : ui.HitTest(position);
    event.delta = position - std::exchange(event.position, position);
    event.hit = graphic ? &graphic->Object() : nullptr;
    const bool isResting = event.pointerId == Input::Mouse && Input::Get().isMouseResting();
    if (event.button == PointerButton::Left) Enter(pointer, isResting ? nullptr : event.hit.Get());
}

void EventSystem::Enter(Pointer& pointer, SceneObject* object) {
    if ((pointer.entered.empty() ? nullptr : pointer.entered[0].Get()) == object) return;
    std::vector<Handle<SceneObject>> chain;
    for (; object; object = object->Parent()) chain.push_back(object);
    const std::vector<Handle<SceneObject>> former = std::exchange(pointer.entered, chain);
    const PointerEvent event = pointer.event;
    for (const auto& left : former)
        if (std::ranges::find(chain, left) == chain.end()) Send(left.Get(), &IPointerExitHandler::OnPointerExit, event);
    for (const auto& entered : chain)
        if (std::ranges::find(former, entered) == former.end())
            Send(entered.Get(), &IPointerEnterHandler::OnPointerEnter, event);
}

bool EventSystem::IsMeant(const Pointer& pointer) const {
    constexpr float doubleClick = 0.4f; // seconds from the first click to the second press
    const PointerEvent& event = pointer.event;
    SceneObject* const hit = event.hit.Get();
    if (Arrival::IsUnderWayAbove(hit)) return false;
    const SceneObject* const clicked = FindHandler<IPointerClickHandler>(hit);
    const bool isSecond = pointer.sinceClick < doubleClick &&
                          Distance(event.position, pointer.clickPosition) < ClickTolerance(event, dragThreshold);
    return !isSecond || !clicked || clicked == pointer.lastClicked.Get();
}

void EventSystem::Press(Pointer& pointer) {
    PointerEvent& event = pointer.event;
    if (!IsMeant(pointer)) return;
    SceneObject* const hit = event.hit.Get();
    event.pressPosition = event.position;
    event.delta = {};
    event.isDragging = false;
    // Deselects the selected object, unless the press goes to the same one.
    if (FindHandler<ISelectHandler>(hit) != selected()) selected(nullptr);
    pointer.clicked = FindHandler<IPointerClickHandler>(hit);
    pointer.dragged = FindHandler<IDragHandler>(hit);
    pointer.pressed = FindHandler<IPointerDownHandler>(hit);
    if (!pointer.pressed) pointer.pressed = FindHandler<IPointerUpHandler>(hit);
    Send(pointer.dragged.Get(), &IPotentialDragHandler::OnPotentialDrag, PointerEvent(event));
    Send(pointer.pressed.Get(), &IPointerDownHandler::OnPointerDown, PointerEvent(event));
    _isSelectedByPress = true;
}

void EventSystem::Drag(Pointer& pointer) {
    PointerEvent& event = pointer.event;
    if (!pointer.dragged) return;
    if (!event.isDragging) {
        // A list that is dragged by one of its buttons takes the click away from it.
        const bool cancelsClick = pointer.clicked && pointer.clicked != pointer.dragged;
        const float threshold = cancelsClick ? ClickTolerance(event, dragThreshold) : dragThreshold;
        if (Distance(event.position, event.pressPosition) < threshold) return;
        event.isDragging = true;
        // The player doesn't mean the pressed object when he drags another one.
        if (pointer.pressed != pointer.dragged)
            Send(std::exchange(pointer.pressed, {}).Get(), &IPointerUpHandler::OnPointerUp, PointerEvent(event));
        if (pointer.clicked != pointer.dragged) pointer.clicked = {};
        // The drag begins where the pointer has crossed the threshold: a flick may end within this frame.
        PointerEvent start = event;
        start.position = event.pressPosition + Normalize(event.position - event.pressPosition) * threshold;
        Send(pointer.dragged.Get(), &IBeginDragHandler::OnBeginDrag, start);
    }
    Send(pointer.dragged.Get(), &IDragHandler::OnDrag, PointerEvent(event));
}

void EventSystem::Release(Pointer& pointer) {
    const PointerEvent event = pointer.event;
    const bool wasDragging = std::exchange(pointer.event.isDragging, false);
    const auto pressed = std::exchange(pointer.pressed, {}), clicked = std::exchange(pointer.clicked, {}),
               dragged = std::exchange(pointer.dragged, {});
    Send(pressed.Get(), &IPointerUpHandler::OnPointerUp, event);
    if (clicked && FindHandler<IPointerClickHandler>(event.hit.Get()) == clicked.Get()) {
        pointer.lastClicked = clicked;
        pointer.clickPosition = event.position;
        pointer.sinceClick = 0;
        Send(clicked.Get(), &IPointerClickHandler::OnPointerClick, event);
    }
    if (wasDragging) Send(dragged.Get(), &IEndDragHandler::OnEndDrag, event);
}

void EventSystem::Navigate(const Typed& typed) {
    const bool isChoice = typed.key == Key::Return || typed.key == Key::Space || typed.key == Key::Escape;
    if (isChoice && typed.isRepeated) return;
    SceneObject* object = selected();
    if (IsTyping()) return Send(object, &ITypingHandler::OnTyped, typed);
    switch (typed.key) {
    case Key::Left: return Send(object, &IMoveHandler::OnMove, MoveDirection::Left);
    case Key::Up: return Send(object, &IMoveHandler::OnMove, MoveDirection::Up);
    case Key::Right: return Send(object, &IMoveHandler::OnMove, MoveDirection::Right);
    case Key::Down: return Send(object, &IMoveHandler::OnMove, MoveDirection::Down);
    case Key::Return:
    case Key::Space: return Send(TakesKeys() ? object : nullptr, &ISubmitHandler::OnSubmit);
    case Key::Escape: return Send(object, &ICancelHandler::OnCancel);
    default: return;
    }
}

} // namespace Engine
