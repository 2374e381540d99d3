#include "Hero/Controls/TouchPad.h"

#include "Records/GameplayConfig.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Smooth.h"

namespace Kvd::Qel::Gameplay {

DESCRIBE(TouchPad, BASE(TouchBase) FIELDS(joystickImage))

// The finger's place, in pixels.
static constexpr const char *TouchPosX = "TouchPosX", *TouchPosY = "TouchPosY";

static float HalfScreenWidth() { return Input::Get().screen.width / 2.f; }

void TouchPad::OnEnable() {
    TouchBase::OnEnable();
    for (const char* axis : {TouchPosX, TouchPosY}) Input::Get().controls.RegisterAxis(axis);
}

void TouchPad::OnDisable() {
    EndDrag();
    _isMouseDragging = false;
    for (const char* axis : {TouchPosX, TouchPosY}) Input::Get().controls.UnregisterAxis(axis);
    TouchBase::OnDisable();
}

void TouchPad::OnPointerUp(const PointerEvent& event) {
    if (touchController->touchPadID == event.pointerId) EndDrag();
}

void TouchPad::DragByMouse(Vector2 degrees) {
    if (_isDragging || degrees == Vector2()) return;
    _isMouseDragging = true;
    WriteAxes(degrees);
}

void TouchPad::Update() {
    if (std::exchange(_isMouseDragging, false)) WriteAxes({});
    if (!_config || _endDragFrame == Application::Get().GetTime().frame) return;
    if (!_isDragging) TryStartDrag();
    if (!_isDragging) return;
    const Touch* touch = FindTouch(touchController->touchPadID);
    if (touch && touch->phase != TouchPhase::Ended && !HasLeftFast(*touch))
        Drag(*touch);
    else
        EndDrag();
}

void TouchPad::TryStartDrag() {
    for (const Touch& touch : Input::Get().Touches()) {
        if (touch.phase == TouchPhase::Ended || touch.position.x <= HalfScreenWidth() ||
            !touchController->IsPointerIdFree(touch.fingerId))
            continue;
        _isDragging = true;
        touchController->touchPadID = touch.fingerId;
        return;
    }
}

// The threshold is in half screen widths per second.
bool TouchPad::HasLeftFast(const Touch& touch) const {
    const double elapsed = Application::Get().GetTime().unscaled - _lastTime;
    return touch.position.x < HalfScreenWidth() && elapsed > 0 &&
           Distance(touch.position, _lastPos) / (elapsed * HalfScreenWidth()) > _config->dragThreshold;
}

void TouchPad::Drag(const Touch& touch) {
    const Time& time = Application::Get().GetTime();
    if (!std::exchange(_hasValidPosition, true)) _lastPos = touch.position;
    const Vector2 position = _config->touchSmoothTime > 0 ? SmoothDamp(_lastPos, touch.position, _smoothVelocity,
                                                                _config->touchSmoothTime, time.unscaledDelta)
                                                          : touch.position;
    Vector2 delta = (position - std::exchange(_lastPos, position)) *
                    Vector2{_config->pad_Xsensitivity, _config->pad_Ysensitivity} * settingsSensitivityFactor();
    if (Dot(delta, delta) > 0.0001f && !std::exchange(_hasValidDeltaPosition, true))
        delta *= _config->touchPadSmoothingCoef;
    _lastTime = time.unscaled;

    Input::Get().controls.SetAxis(TouchPosX, position.x);
    Input::Get().controls.SetAxis(TouchPosY, position.y);
    if (joystickImage) joystickImage->transform.position({position.x, position.y, 0});
    WriteAxes(delta);
}

void TouchPad::EndDrag() {
    _endDragFrame = Application::Get().GetTime().frame;
    _isDragging = _hasValidPosition = _hasValidDeltaPosition = false;
    if (touchController) touchController->touchPadID.reset();
    _smoothVelocity = {};
    WriteAxes({});
}

} // namespace Kvd::Qel::Gameplay
