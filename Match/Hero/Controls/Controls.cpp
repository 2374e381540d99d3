#include "Hero/Controls/Controls.h"

#include "Core/Components/HUD.h"
#include "Hero/Controls/TouchPad.h"

namespace Gameplay::Controls {

bool AreThere(Contexts& contexts) {
    return contexts.hUD.GetUniqueEntity<HUDComponent>().Has<DualTouchControlsComponent>();
}

void Press(const String& button) { Input::Get().controls.SetPressed(button, true); }

bool IsPressed(const String& button) { return Input::Get().controls.IsPressed(button); }

bool TakePress(const String& button) {
    const bool wasPressed = IsPressed(button);
    Input::Get().controls.SetPressed(button, false);
    return wasPressed;
}

Vector2 GetMove() { return {Input::Get().controls.GetAxis(Horizontal), Input::Get().controls.GetAxis(Vertical)}; }

std::optional<Vector2> GetLook(Contexts& contexts) {
    if (!AreThere(contexts)) return {};
    const auto& pad = contexts.hUD.GetUniqueEntity<HUDComponent>().Get<DualTouchControlsComponent>().touchPad;
    if (!pad || !pad->isDragging()) return {};
    return Vector2{Input::Get().controls.GetAxis(RotateX), Input::Get().controls.GetAxis(RotateY)};
}

} // namespace Gameplay::Controls
