#include "Shell/Tooltips/TooltipView.h"

#include "Input/Input.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::Tooltips {

DESCRIBE(TooltipView, BASE(Component) FIELDS(bubble, showButton, visibilityTimeout) ACTIONS(Show, Hide))

void TooltipView::OnEnable() {
    if (showButton) _clicks = showButton->clicked.Subscribe([this] { isVisible(!_isVisible); });
}

void TooltipView::OnDisable() {
    _clicks.Dispose();
    Hide();
}

void TooltipView::isVisible(bool value) {
    if (value == _isVisible || !bubble) return;
    if (_isVisible) onBeforeHide.OnNext();
    _isVisible = value;
    bubble->Object().activeSelf(value);
    if (!value) {
        _watching.Dispose();
        bubble->anchoredPosition(_home);
        return;
    }
    _home = bubble->anchoredPosition();
    _shownAt = Application::Get().GetTime().unscaled;
    _watching = Application::Get().Frames(Phase::LateUpdate).Subscribe([this] { Watch(); });
    onAfterShow.OnNext();
}

void TooltipView::Watch() {
    const bool isOver = visibilityTimeout > 0 && Application::Get().GetTime().unscaled - _shownAt >= visibilityTimeout;
    if (isOver || Input::Get().WentDown(Key::Escape) || IsPressedOutside())
        Hide();
    else
        KeepOnScreen();
}

bool TooltipView::IsPressedOutside() const {
    const auto* const button = showButton ? showButton->Object().GetComponent<RectTransform>() : nullptr;
    return std::ranges::any_of(Input::Get().Touches(), [&](const Touch& touch) {
        return touch.phase == TouchPhase::Began && !bubble->Contains(touch.position) &&
               !(button && button->Contains(touch.position));
    });
}

void TooltipView::KeepOnScreen() const {
    constexpr float gap = 8; // in pixels
    const auto corners = bubble->WorldCorners();
    const float pixelsPerUnit = (corners[2].x - corners[0].x) / bubble->Size().x;
    if (!(pixelsPerUnit > 0)) return;
    const auto inward = [](float low, float high, int32_t size) {
        return std::max(gap - low, std::min(0.f, static_cast<float>(size) - gap - high));
    };
    const Screen& screen = Input::Get().screen;
    const Vector2 shift{
        inward(corners[0].x, corners[2].x, screen.width), inward(corners[0].y, corners[2].y, screen.height)};
    if (shift != Vector2()) bubble->anchoredPosition(bubble->anchoredPosition() + shift / pixelsPerUnit);
}

} // namespace Kvd::Tooltips
