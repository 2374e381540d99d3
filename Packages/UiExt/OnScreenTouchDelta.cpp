#include "UiExt/OnScreenTouchDelta.h"

#include "Types/Describe.h"

namespace Kvd::ScreenInput {

DESCRIBE(OnScreenTouchDelta, BASE(Component) FIELDS(touchButton, horizontalAxis, verticalAxis))

// Changes the number of enabled instances that use a name. Returns true for the first and after the last.
static bool CountUser(const String& name, int32_t change) {
    static Map<String, int32_t> users;
    return !name.IsNullOrEmpty() && (users.GetOrAdd(name) += change) == std::max(change, 0);
}

void OnScreenTouchDelta::OnEnable() {
    VirtualControls& controls = Input::Get().controls;
    if (CountUser(touchButton, 1)) controls.RegisterButton(touchButton);
    for (const String& axis : {horizontalAxis, verticalAxis})
        if (CountUser(axis, 1)) controls.RegisterAxis(axis);
}

void OnScreenTouchDelta::OnDisable() {
    if (_isDragging) OnEndDrag({}); // or the button stays pressed for others that use its name
    VirtualControls& controls = Input::Get().controls;
    if (CountUser(touchButton, -1)) controls.UnregisterButton(touchButton);
    for (const String& axis : {horizontalAxis, verticalAxis})
        if (CountUser(axis, -1)) controls.UnregisterAxis(axis);
}

void OnScreenTouchDelta::OnBeginDrag(const PointerEvent& event) {
    _isDragging = true;
    _lastScreenPosition = event.position;
    if (!touchButton.IsNullOrEmpty()) Input::Get().controls.SetPressed(touchButton, true);
}

void OnScreenTouchDelta::OnDrag(const PointerEvent& event) {
    const Screen& screen = Input::Get().screen;
    const Vector2 pixels = event.position - std::exchange(_lastScreenPosition, event.position);
    _pendingDelta = {pixels.x / std::max(screen.width, 1), pixels.y / std::max(screen.height, 1)};
}

void OnScreenTouchDelta::OnEndDrag(const PointerEvent&) {
    _isDragging = false;
    if (!touchButton.IsNullOrEmpty()) Input::Get().controls.SetPressed(touchButton, false);
    Report();
}

void OnScreenTouchDelta::Update() {
    if (_isDragging) Report();
}

void OnScreenTouchDelta::Report() {
    const Vector2 delta = std::exchange(_pendingDelta, {});
    if (!horizontalAxis.IsNullOrEmpty()) Input::Get().controls.SetAxis(horizontalAxis, delta.x);
    if (!verticalAxis.IsNullOrEmpty()) Input::Get().controls.SetAxis(verticalAxis, delta.y);
}

} // namespace Kvd::ScreenInput
