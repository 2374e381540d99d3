#include "Hero/Controls/DeskControls.h"

#include "Hero/Controls/Controls.h"
#include "Scene/Application.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"
#include "Ui/CanvasGroup.h"

namespace Gameplay {

DESCRIBE(DeskControls, BASE(Component) FIELDS(joystick, pad, touchOnly))
DESCRIBE(VirtualButton, BASE(Component) FIELDS(button, pressedOnDown))

namespace {

struct KeyBinding {
    Key key;
    const String& button;
};
// Escape pauses too, as the back key.
const KeyBinding KeyBindings[] = {{Key::Space, Controls::Skills[0]}, {Key::Shift, Controls::Skills[0]},
    {Letter('Q'), Controls::Skills[1]}, {Key::MouseRight, Controls::Skills[1]}, {Letter('R'), Controls::Reload},
    {Letter('E'), Controls::Interact}, {Letter('P'), Controls::Pause}, {Digit(1), Controls::Weapons[0]},
    {Digit(2), Controls::Weapons[1]}, {Digit(3), Controls::Weapons[2]}};

} // namespace

// Shows its CanvasGroup while the game is played with keys and mouse.
struct DeskOnly final : Component, IUpdate {
    void OnEnable() override { Update(); }
    void Update() override { Object().RequireComponent<CanvasGroup>().alpha(Input::Get().isPlayedByTouch() ? 0 : 1); }
};
DESCRIBED(DeskOnly)
DESCRIBE(DeskOnly, BASE(Component))

// Shows its CanvasGroup while the game is played by touch.
struct TouchOnly final : Component, IUpdate {
    void OnEnable() override { Update(); }
    void Update() override { Object().RequireComponent<CanvasGroup>().alpha(Input::Get().isPlayedByTouch() ? 1 : 0); }
};
DESCRIBED(TouchOnly)
DESCRIBE(TouchOnly, BASE(Component))

void DeskControls::OnEnable() {
    for (const KeyBinding& binding : KeyBindings) Input::Get().controls.RegisterButton(binding.button);
    ShowTouchControls(Input::Get().isPlayedByTouch());
}

void DeskControls::OnDisable() {
    for (const KeyBinding& binding : KeyBindings) Input::Get().controls.UnregisterButton(binding.button);
    Input::Get().mouseCaptured(false);
}

void DeskControls::Update() {
    Input& input = Input::Get();
    ShowTouchControls(input.isPlayedByTouch());

    const bool isInControl = isPlaying && isPlaying() && Application::Get().focused.value();
    input.mouseCaptured(isInControl);
    if (!isInControl) {
        // Escape or a press may close the last window and go on with the fight. Some desktops capture the mouse only if
        // its pointer is still above the game by then.
        if (input.WentDown(Key::Escape) || !input.Touches().empty()) input.ConfinePointer(0.6f);
        return;
    }
    ReadKeys();
    // Mice differ much more than fingers do, so the setting reaches from a sixteenth to five times the default.
    pad->DragByMouse(input.MouseDelta() * (DegreesPerMouseCount * std::pow(pad->settingsSensitivityFactor(), 4.f)));
}

void DeskControls::ReadKeys() const {
    Input& input = Input::Get();
    for (const KeyBinding& binding : KeyBindings)
        if (input.WentDown(binding.key)) Controls::Press(binding.button);

    if (joystick->isDragging()) return;
    const auto held = [&](char letter, Key arrow) {
        return float(input.IsDown(Letter(letter)) || input.IsDown(arrow));
    };
    const Vector2 move =
        Normalize(Vector2{held('D', Key::Right) - held('A', Key::Left), held('W', Key::Up) - held('S', Key::Down)});
    input.controls.SetAxis(Controls::Horizontal, move.x);
    input.controls.SetAxis(Controls::Vertical, move.y);
}

void DeskControls::ShowTouchControls(bool areShown) const {
    for (const Handle<CanvasGroup>& group : touchOnly) group->alpha(areShown ? 1 : 0);
}

void VirtualButton::OnPointerDown(const PointerEvent&) {
    if (pressedOnDown) Controls::Press(button);
}

void VirtualButton::OnPointerClick(const PointerEvent&) {
    if (!pressedOnDown) Controls::Press(button);
}

} // namespace Gameplay
