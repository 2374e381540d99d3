#include "Shell/Tooltips/TooltipBehaviours.h"

#include "Input/Input.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Ui/Ui.h"

namespace Kvd::Tooltips {

DESCRIBE(TooltipBehaviour, BASE(Component))
DESCRIBE(TooltipShowOnButtonClickView, BASE(TooltipBehaviour) FIELDS(showButton))
DESCRIBE(TooltipShowOnHoverView, BASE(TooltipBehaviour) FIELDS(restTime))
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

void TooltipShowOnHoverView::Update() {
    const Input& input = Input::Get();
    const bool hasMoved = _mousePosition && *_mousePosition != input.MousePosition();
    _mousePosition = input.MousePosition();
    _isShown &= tooltipView().isVisible();
    if (!IsBelowMouse()) {
        if (std::exchange(_isShown, false)) tooltipView().Hide();
        return _restsSince.reset();
    }
    const double now = Application::Get().GetTime().unscaled;
    if (hasMoved) _restsSince = now;
    if (!tooltipView().isVisible() && _restsSince && now - *_restsSince >= restTime) {
        // One that a click has opened would stay, and may cover this one. Those that open by a click alone may stay.
        for (const auto* other : Application::Get().FindComponents<TooltipShowOnHoverView>())
            if (other->IsActive()) other->tooltipView().Hide();
        _isShown = true;
        tooltipView().Show();
    }
    if (tooltipView().isVisible()) _restsSince.reset(); // once closed, it stays away until the mouse moves
}

void TooltipShowOnHoverView::OnDisable() {
    _isShown = false;
    _mousePosition.reset();
    _restsSince.reset();
}

bool TooltipShowOnHoverView::IsBelowMouse() const {
    const Input& input = Input::Get();
    const auto* const button = Object().GetComponentInParents<Button>();
    const auto* const rect = button ? button->Object().GetComponent<RectTransform>() : nullptr;
    if (!rect || input.mouseCaptured() || !rect->Contains(input.MousePosition())) return false;
    const Graphic* const hit = Ui::Current()->HitTest(input.MousePosition());
    const SceneObject* object = hit ? &hit->Object() : nullptr;
    while (object && object != &button->Object()) object = object->Parent();
    return object;
}

void TooltipHideOnButtonClickView::OnEnable() {
    if (hideButton) _clicks = hideButton->clicked.Subscribe([this] { tooltipView().Hide(); });
}

bool TooltipHideOnHardwareBackButtonPressedView::TakesBackKey() {
    return std::ranges::any_of(
        Application::Get().FindComponents<TooltipHideOnHardwareBackButtonPressedView>(), [](const auto* tooltip) {
        const auto* const hover = tooltip->Object().template GetComponent<TooltipShowOnHoverView>();
        return tooltip->tooltipView().isVisible() && !(hover && hover->isShownByMouse());
    });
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
