#include "UiExt/UIElementVisibilityService.h"

#include "Bindings/BindingElement.h"
#include "Input/Input.h"
#include "Types/Describe.h"
#include "Ui/RectMask.h"

namespace Kvd::UiExt {

DESCRIBE(UIElementVisibilityService, BASE(Component))

Visibility GetVisibility(const RectTransform& element) {
    const Screen& screen = Input::Get().screen;
    const auto* mask = element.Object().GetComponentInParents<RectMask>();
    const Rect clip = mask ? Rect::Around(mask->Object().GetComponent<RectTransform>()->WorldCorners())
                           : Rect{0, 0, float(screen.width), float(screen.height)};
    const Rect own = Rect::Around(element.WorldCorners());
    constexpr float tolerance = 0.5f; // in pixels: an item as broad as its list touches the mask's edges
    const Vector2 spare = Min(own.Min() - clip.Min(), clip.Max() - own.Max());
    if (std::min(spare.x, spare.y) > -tolerance) return Visibility::Full;
    return clip.Overlaps(own) ? Visibility::Partial : Visibility::Hidden;
}

void UIElementVisibilityService::Report(Visibility visibility) {
    _isFullyVisible.value(visibility == Visibility::Full);
    _isPartialVisible.value(visibility != Visibility::Hidden);
}

namespace Bindings {

// Calls an action once, when its object has been fully visible and has then scrolled out of sight. Not used by the
// game.
class ElementVisibleCallback final : public Mvvm::ControlBinding<SceneObject, Mvvm::ActionValue> {
public:
    ElementVisibleCallback() { _hasChildren = true; }

private:
    void Set(const Mvvm::ActionValue& value) override { _executable = value; }
    void OnUpdateChildren() override {
        const Visibility visibility = GetVisibility(*target->GetComponent<RectTransform>());
        _wasFullyVisible |= visibility == Visibility::Full;
        if (visibility != Visibility::Hidden || !_wasFullyVisible || std::exchange(_callbackCalled, true)) return;
        if (const Mvvm::ActionValue action = _executable) action.Invoke();
    }
    void OnUnbind() override {
        _executable = {};
        _wasFullyVisible = _callbackCalled = false;
    }

    Mvvm::ActionValue _executable;
    bool _wasFullyVisible = false, _callbackCalled = false;
};
DESCRIBE(ElementVisibleCallback, BASE(Mvvm::BindingElement) FIELDS(target))

} // namespace Bindings

} // namespace Kvd::UiExt
