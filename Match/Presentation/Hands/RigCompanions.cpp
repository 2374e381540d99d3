#include "Presentation/Hands/RigCompanions.h"

#include "Core/GameplayGeometry.h"
#include "Mathematics/MathUtil.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Rotations.h"
#include "Types/Smooth.h"

namespace Kvd::FirstPersonView {

DESCRIBE(InertialRoll,
    BASE(Component) FIELDS(targetTransform, rollFromLook, rollFromStrafe, leftRollAngleLimit, rightRollAngleLimit))
DESCRIBE(RotationDamper, BASE(Component) FIELDS(sourceTransform, targetTransform, turnInertia))

void InertialRoll::Start() {
    _oldPosition = targetTransform->transform.position();
    _oldYaw = targetTransform->transform.rotation().EulerAngles().y;
}

void InertialRoll::LateUpdate() {
    constexpr float yawSmoothTime = 0.05f, rollSmoothTime = 0.1f;
    Transform& target = targetTransform->transform;
    const float deltaTime = std::max(Application::Get().GetTime().delta, 0.000001f);
    const float yaw = target.rotation().EulerAngles().y;
    const float rate = MathUtil::RotationDir(std::exchange(_oldYaw, yaw), yaw) / deltaTime;
    _yawChangeRate =
        rate != 0 ? rate : SmoothDamp(_yawChangeRate, 0.0f, _yawChangeRateDampVelocity, yawSmoothTime, deltaTime);

    const Vector3 velocity = (target.position() - std::exchange(_oldPosition, target.position())) / deltaTime;
    const Vector3 forward = Normalize(::Gameplay::ForwardOf(target) * Vector3{1, 0, 1});
    const float strafe = Dot(velocity, {forward.z, 0, -forward.x});
    const float wanted = -rollFromStrafe * strafe - _yawChangeRate * rollFromLook;
    const float limited = std::min(std::max(wanted, -rightRollAngleLimit), leftRollAngleLimit);
    _roll = SmoothDamp(_roll, limited, _rollDampVelocity, rollSmoothTime, deltaTime);
    target.localRotation(Quaternion::AngleAxis(_roll, {0, 0, 1}));
}

void RotationDamper::LateUpdate() {
    constexpr float largestLag = 90; // degrees
    const Quaternion source = sourceTransform->transform.rotation();
    Quaternion& damped =
        _dampedRotation ? *_dampedRotation : _dampedRotation.emplace(targetTransform->transform.rotation());
    if (const float angle = AngleBetween(damped, source); angle > 0) {
        const float remaining =
            SmoothDamp(angle, 0.0f, _dampedRotationAngleDampVelocity, turnInertia, Application::Get().GetTime().delta);
        damped = Nlerp(damped, source, 1 - std::min(remaining, largestLag) / angle);
    }
    targetTransform->transform.rotation(Nlerp(source, damped, turnInertia));
}

} // namespace Kvd::FirstPersonView
