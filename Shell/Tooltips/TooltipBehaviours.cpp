#include "Shell/Tooltips/TooltipBehaviours.h"

#include "Input/Input.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::Tooltips {

DESCRIBE(TooltipBehaviour, BASE(Component))
DESCRIBE(TooltipShowOnButtonClickView, BASE(TooltipBehaviour) FIELDS(showButton))
DESCRIBE(TooltipHideOnButtonClickView, BASE(TooltipBehaviour) FIELDS(hideButton))
DESCRIBE(TooltipHideOnHardwareBackButtonPressedView, BASE(TooltipBehaviour))
DESCRIBE(TooltipHideOnOutsidePressView, BASE(TooltipBehaviour) FIELDS(insideRects))
DESCRIBE(TooltipHideOnTimeoutView, BASE(TooltipBehaviour) FIELDS(visibilityTimeout))

TooltipView& TooltipBehaviour::tooltipView() const {
    if (auto* const view = Object().GetComponent<TooltipView>()) return *view;
    throw InvalidOperationException(Object().Path() + " has no TooltipView.");
}

void TooltipShowOnButtonClickView::OnEnable() {
    if (Button* const button = showButton ? showButton.Get() : Object().GetComponentInParents<Button>())
        _clicks = button->clicked.Subscribe([this] { tooltipView().Show(); });
}

void TooltipHideOnButtonClickView::OnEnable() {
    if (hideButton) _clicks = hideButton->clicked.Subscribe([this] { tooltipView().Hide(); });
}

bool TooltipHideOnHardwareBackButtonPressedView::TakesBackKey() {
    return std::ranges::any_of(Application::Get().FindComponents<TooltipHideOnHardwareBackButtonPressedView>(),
        [](const auto* tooltip) { return tooltip->tooltipView().isVisible(); });
}

void TooltipHideOnHardwareBackButtonPressedView::LateUpdate() {
    if (Input::Get().WentDown(Key::Escape)) tooltipView().Hide();
}

void TooltipHideOnOutsidePressView::LateUpdate() {
    const std::vector<Touch>& touches = Input::Get().Touches();
    const auto beganOutside = [this](const Touch& touch) {
        return touch.phase == TouchPhase::Began && IsOutside(touch.position);
    };
    // Of several fingers, the last one decides.
    if (std::ranges::any_of(touches, beganOutside) && IsOutside(touches.back().position)) tooltipView().Hide();
}

bool TooltipHideOnOutsidePressView::IsOutside(Vector2 point) const {
    bool hasRect = false;
    for (const Handle<RectTransform>& rect : insideRects) {
        if (rect && rect->Contains(point)) return false;
        hasRect |= bool(rect);
    }
    return hasRect;
}

void TooltipHideOnTimeoutView::OnEnable() {
    const auto restart = [this] { _shownAt = Application::Get().GetTime().scaled; };
    restart();
    _shown = tooltipView().onAfterShow.Subscribe(restart);
}

void TooltipHideOnTimeoutView::Update() {
    if (Application::Get().GetTime().scaled - _shownAt >= visibilityTimeout) tooltipView().Hide();
}

} // namespace Kvd::Tooltips
