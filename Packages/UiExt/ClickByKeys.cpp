#include "UiExt/ClickByKeys.h"

#include "Input/Input.h"
#include "Types/Describe.h"
#include "Ui/Arrival.h"
#include "Ui/Ui.h"

namespace Kvd::UiExt {

bool IsInFront(const Component& control) {
    const Rect rect = Rect::Around(control.Object().RequireComponent<RectTransform>().WorldCorners());
    const Graphic* const hit = Ui::Current()->HitTest(rect.Center());
    return hit && hit->GetCanvas() == control.Object().GetComponentInParents<Canvas>();
}

// Lets Space and Enter click the button that its object is or belongs to, as long as no window covers it and no
// selected control takes them.
class ClickByKeys final : public Component, public IUpdate {
    void Update() override {
        const bool isPressed = Input::Get().WentDown(Key::Space) || Input::Get().WentDown(Key::Return);
        if (isPressed && !EventSystem::Current()->TakesKeys() && IsInFront(*this) &&
            !Arrival::IsUnderWayAbove(&Object()))
            EventSystem::Send(EventSystem::FindHandler<ISubmitHandler>(&Object()), &ISubmitHandler::OnSubmit);
    }
};
DESCRIBED(ClickByKeys)
DESCRIBE(ClickByKeys, BASE(Component))

} // namespace Kvd::UiExt
