#include "Bots/Views/BotAnimationAimingController.h"

#include "Bots/Mind/BotHelpers.h"
#include "Core/GameplayGeometry.h"
#include "Mathematics/MathUtil.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Smooth.h"

namespace Gameplay {

DESCRIBE(AimingFollowTransform, FIELDS(transform, weight))
DESCRIBE(BotAnimationAimingController,
    BASE(Component) FIELDS(_controllable, _aimTransform, _aimAltTransform, _curveAimingName, _verticalAimingName,
        _vertAimSmoothTime, _vertAimingAnimAngleMax, _maxAimIterations, _aimAngleThreshold, _minRotAngle, _maxRotAngle))
DESCRIBE(BotAim, FIELDS(transitionDuration, targetAngleThreshold, followRate))

void BotAnimationAimingController::Awake() {
    _animator = Object().GetComponent<Animator>();
    _vertAimingAnimAngleMax = std::abs(_vertAimingAnimAngleMax);
    float sum = 0;
    for (const AimingFollowTransform& bone : _controllable) sum += bone.weight;
    for (AimingFollowTransform& bone : _controllable) bone.weight = sum > 0 ? bone.weight / sum : 0;
}

void BotAnimationAimingController::OnEnable() {
    _weight = 0;
    if (_animator) _posing = _animator->moved.Subscribe([this](const RootMotion&) { UpdateAimLook(); });
}

void BotAnimationAimingController::UpdateAimLook() {
    const float weight = _curveAimingName.IsNullOrEmpty() ? _weight : _weight * _animator->Get(_curveAimingName);
    if (weight < 0.001f) {
        _verticalAiming = _verticalVelocity = 0;
        return;
    }
    float bracket = 1;
    for (int32_t pass = 0; pass < _maxAimIterations; pass++, bracket /= 2) {
        for (int32_t i = _controllable.Count() - 1; i >= 0; i--)
            for (const Vector3 axis : {Vector3{0, 1, 0}, RightOf(Object().transform)})
                TurnBone(_controllable[i].transform->transform, axis, bracket, _controllable[i].weight * weight);
        if (AngleBetween(ForwardOf(Aimer()), _aimPoint - Aimer().position()) <= _aimAngleThreshold) break;
    }
    WriteVerticalAiming();
}

// Measures the error about the axis at both ends of the bracket, and estimates where between them it is zero.
void BotAnimationAimingController::TurnBone(Transform& bone, Vector3 axis, float bracket, float fraction) const {
    const Quaternion start = bone.rotation();
    const auto errorAt = [&](float angle) {
        bone.rotation(Quaternion::AngleAxis(angle, axis) * start);
        const Vector3 forward = ForwardOf(Aimer()), toAimPoint = _aimPoint - Aimer().position();
        return std::atan2(Dot(axis, Cross(forward, toAimPoint)),
            Dot(forward, toAimPoint) - Dot(forward, axis) * Dot(toAimPoint, axis));
    };
    const float low = _minRotAngle * bracket, high = _maxRotAngle * bracket, a = errorAt(low), b = errorAt(high);
    const float angle = a == b ? 0 : std::lerp(low, high, std::clamp(a / (a - b), 0.0f, 1.0f));
    bone.rotation(Quaternion::AngleAxis(angle * fraction, axis) * start);
}

void BotAnimationAimingController::WriteVerticalAiming() {
    const Vector3 toAimPoint = _aimPoint - Aimer().position();
    if (Length(Flattened(toAimPoint)) < 0.001f) {
        _verticalAiming = toAimPoint.y >= 0 ? 1 : -1;
        _verticalVelocity = 0;
    } else {
        const float target = _vertAimingAnimAngleMax > 0
                                 ? std::clamp(MathUtil::Pitch(toAimPoint) / _vertAimingAnimAngleMax, -1.0f, 1.0f)
                                 : -1;
        _verticalAiming = SmoothDamp(
            _verticalAiming, target, _verticalVelocity, _vertAimSmoothTime, Application::Get().GetTime().delta);
    }
    _animator->Set(_verticalAimingName, _verticalAiming);
}

void BotAim::SetPoint(const SceneObject& view, Vector3 point) {
    point = view.transform.WorldToLocal().TransformPoint(point);
    _isValid = AngleBetween(Flattened(point), {0, 0, 1}) <= targetAngleThreshold;
    if (_isValid) _desiredPoint = point;
}

void BotAim::Update(const SceneObject& view) {
    const float deltaTime = Application::Get().GetTime().delta;
    const bool followsSlowly = followRate > 0 && _weight > 0.001f;
    const Vector3 desired = view.transform.LocalToWorld().TransformPoint(_desiredPoint);
    _point += (desired - _point) * (followsSlowly ? std::min(followRate * deltaTime, 1.0f) : 1);
    _weight = SmoothDamp(_weight, _isValid ? _target : 0, _velocity, transitionDuration, deltaTime);
    if (auto* rig = view.GetComponent<BotAnimationAimingController>()) {
        rig->SetAimPoint(_point);
        rig->SetWeight(_weight);
    }
}

} // namespace Gameplay
