#include "Input/Input.h"
#include "Scene/Component.h"
#include "Types/Describe.h"
#include "Ui/EventSystem.h"
#include "UiExt/ClickByKeys.h"

namespace Gameplay::HUD {

// Clicks its button on Enter, and when the key that has paused the match is pressed again, unless a window covers it.
// Not on Space: who pauses while he dashes would go on at once.
struct ResumeKeyView final : Component, IUpdate {
    void OnEnable() override { _isOpening = true; }
    void Update() override {
        const bool isPressed = Input::Get().WentDown(Letter('P')) ||
                               (Input::Get().WentDown(Key::Return) && !EventSystem::Current()->TakesKeys());
        if (isPressed && !_isOpening && Kvd::UiExt::IsInFront(*this))
            EventSystem::Send(&Object(), &ISubmitHandler::OnSubmit);
        _isOpening = _isOpening && isPressed;
    }

private:
    bool _isOpening = true; // the press that paused may still be this frame's
};
DESCRIBED(ResumeKeyView)
DESCRIBE(ResumeKeyView, BASE(Component))

} // namespace Gameplay::HUD
