#include "Hero/Controls/TouchJoystick.h"

#include "Records/GameplayConfig.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Smooth.h"

namespace Kvd::Qel::Gameplay {

DESCRIBE(TouchJoystick, BASE(TouchBase) FIELDS(pivotImage, joystickImage, widthSetter, joystickID))

void TouchJoystick::OnEnable() {
    TouchBase::OnEnable();
    _isDragging = false;
}

void TouchJoystick::OnDisable() {
    _isDragging = false;
    if (touchController) touchController->Reset();
    TouchBase::OnDisable();
}

void TouchJoystick::OnPointerDown(const PointerEvent& event) {
    if (!_isDragging && touchController->IsPointerIdFree(event.pointerId)) StartDrag(event.pointerId, event.position);
}

void TouchJoystick::StartDrag(int32_t pointerId, Vector2 position) {
    _isDragging = true;
    Finger() = pointerId;
    _centerPos = _lastPos = position;
    _smoothVelocity = {};
}

void TouchJoystick::OnPointerUp(const PointerEvent& event) {
    if (Finger() == event.pointerId) Release();
}

void TouchJoystick::Release() {
    _isDragging = false;
    Finger().reset();
}

void TouchJoystick::Update() {
    if (!_config) return;
    if (_isDragging && !Application::Get().focused.value()) Release();
    const Touch* touch = FindTouch(Finger());
    if (!touch) {
        const Vector3 rest = pivotImage->Parent()->transform.position();
        _centerPos = _lastPos = {rest.x, rest.y};
        return Show({});
    }
    _lastPos = _config->joystick_smoothTime > 0
                   ? SmoothDamp(_lastPos, touch->position, _smoothVelocity, _config->joystick_smoothTime,
                         touch->deltaTime, _config->joystick_smoothSpeed)
                   : touch->position;
    const Vector2 offset = (_lastPos - _centerPos) * _config->joystick_sensitivity;
    Show(Normalize(offset) * std::min(Length(offset), Radius()));
}

void TouchJoystick::Show(Vector2 offset) {
    pivotImage->transform.position({_centerPos.x, _centerPos.y, 0});
    if (joystickImage) joystickImage->transform.position({_centerPos.x + offset.x, _centerPos.y + offset.y, 0});

    const float radius = Radius(), deadZone = _config->joystick_deadZone;
    const bool canMove = radius > 0 && deadZone < 1;
    WriteAxes(Normalize(offset) * (canMove ? Clamp01((Length(offset) / radius - deadZone) / (1 - deadZone)) : 0));
}

float TouchJoystick::Radius() const {
    return Distance(widthSetter->transform.position(), widthSetter->Parent()->transform.position());
}

} // namespace Kvd::Qel::Gameplay
