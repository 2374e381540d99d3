#pragma once
#include "Scene/Component.h"
#include "Types/Quaternion.h"

namespace Kvd::FirstPersonView {

// Tilts its target about the forward axis when the hero strafes or turns.
class InertialRoll final : public Component, public ILateUpdate {
public:
    Handle<SceneObject> targetTransform;
    float rollFromLook = 0, rollFromStrafe = 0;            // degrees for each degree, or metre, per second
    float leftRollAngleLimit = 0, rightRollAngleLimit = 0; // degrees

private:
    void Start() override;
    void LateUpdate() override;

    Vector3 _oldPosition;
    float _oldYaw = 0;
    float _yawChangeRate = 0, _yawChangeRateDampVelocity = 0, _roll = 0, _rollDampVelocity = 0;
};
DESCRIBED(InertialRoll)

// Lets its target lag behind the rotation of its source.
class RotationDamper final : public Component, public ILateUpdate {
public:
    Handle<SceneObject> sourceTransform, targetTransform;
    float turnInertia = 0; // both the spring's time in seconds, and the share of the lag that shows

private:
    void LateUpdate() override;

    std::optional<Quaternion> _dampedRotation;
    float _dampedRotationAngleDampVelocity = 0;
};
DESCRIBED(RotationDamper)

} // namespace Kvd::FirstPersonView
