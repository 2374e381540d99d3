#pragma once
#include "Hero/Controls/TouchJoystick.h"
#include "Hero/Controls/TouchPad.h"

namespace Engine {
class CanvasGroup;
}

namespace Gameplay {

// Feeds the axes and buttons of Controls.h from the keyboard and the captured mouse. It must update after the stick and
// the pad, so its object comes after theirs.
struct DeskControls final : Component, IUpdate {
    // How far a count of the mouse turns the view at the default sensitivity.
    static constexpr float DegreesPerMouseCount = 0.1f;

    // Returns whether the player is in control: the match runs, and no dialog is open. Without it he never is.
    std::function<bool()> isPlaying;

    Handle<TouchJoystick> joystick;
    Handle<TouchPad> pad;
    // Seen from a touch of the screen until the next use of keys or mouse.
    List<Handle<CanvasGroup>> touchOnly;

private:
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
    void ReadKeys() const;
    void ShowTouchControls(bool areShown) const;
};
DESCRIBED(DeskControls)

// Presses a virtual button when a finger lands on its object, or when it lifts there.
struct VirtualButton final : Component, IPointerDownHandler, IPointerClickHandler {
    String button;
    bool pressedOnDown = true;

private:
    void OnPointerDown(const PointerEvent&) override;
    void OnPointerClick(const PointerEvent&) override;
};
DESCRIBED(VirtualButton)

} // namespace Gameplay
