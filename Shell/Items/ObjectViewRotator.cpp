#include "Shell/Items/ObjectViewRotator.h"

#include "Input/Input.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::Inventory::Presentation {

DESCRIBE(ObjectViewRotator, BASE(Component) FIELDS(_target, _maxBias, _transitionCurve, _delay, _duration, _touchButton,
                                _horizontalAxis, _rotationSpeed))

void ObjectViewRotator::Awake() {
    if (_target) _initialBias = _target->transform.localRotation().EulerAngles().y;
}

void ObjectViewRotator::LateUpdate() {
    constexpr float longestStep = 1 / 15.f;
    const VirtualControls& controls = Input::Get().controls;
    const bool isHeld = controls.HasAxis(_horizontalAxis) && controls.IsPressed(_touchButton);
    const float step = std::clamp(Application::Get().GetTime().unscaledDelta, 0.f, longestStep);
    if (isHeld) _state = State::Drag;

    if (_state == State::Drag) {
        const float bias = _bias - controls.GetAxis(_horizontalAxis) * _rotationSpeed;
        Turn(_maxBias > 0 ? std::clamp(bias, -_maxBias, _maxBias) : bias);
        if (isHeld) return;
        _state = State::Wait;
        _waitTimer = _delay;
    }
    if (_state == State::Wait) {
        if ((_waitTimer -= step) > 0) return;
        _state = State::Recover;
        _recoverTimer = _duration;
        _recoverPower = std::remainder(_bias, 360.f); // the shorter way
    } else if (_state == State::Recover) {
        _recoverTimer -= step;
        if (!_target || _recoverTimer <= 0) _state = State::Idle;
        Turn(_state == State::Idle ? 0 : _recoverPower * _transitionCurve.Evaluate(_recoverTimer / _duration));
    }
}

void ObjectViewRotator::Turn(float bias) {
    _bias = bias;
    if (_target) _target->transform.localRotation(Quaternion::Euler({0, _bias + _initialBias, 0}));
}

} // namespace Kvd::Inventory::Presentation
