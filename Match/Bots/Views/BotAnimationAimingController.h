#pragma once
#include "Animation/Animator.h"
#include "Scene/SceneObject.h"

namespace Gameplay {

struct AimingFollowTransform {
    Handle<SceneObject> transform;
    float weight = 1; // its share of the correction
};
DESCRIBED(AimingFollowTransform)

// Bends a chain of a bot's bones, after the animator has posed it, so that a mark points at the aim point. Every bone
// of the chain must be driven by a clip, which undoes the bending in the next frame. Angles are in degrees.
class BotAnimationAimingController final : public Component {
public:
    List<AimingFollowTransform> _controllable; // from the root outwards
    Handle<SceneObject> _aimTransform, _aimAltTransform;
    String _curveAimingName = "CurveAiming";       // the parameter that gives the weight; empty for none
    String _verticalAimingName = "VerticalAiming"; // receives the pitch, from -1 to 1
    float _vertAimSmoothTime = 0.4f;               // seconds
    float _vertAimingAnimAngleMax = 0;             // the pitch that is 1
    int32_t _maxAimIterations = 5;
    float _aimAngleThreshold = 0.01f, _minRotAngle = -45, _maxRotAngle = 45;

    void SetAimPoint(Vector3 point) { _aimPoint = point; }
    // Sets how far the chain bends, from 0, which switches the rig off, to 1.
    void SetWeight(float weight) { _weight = weight; }
    void SetAimingEnabled(bool isEnabled) { SetWeight(isEnabled ? 1 : 0); }
    void SetAimingMode(bool isMain) { _usesMain = isMain; }
    void UpdateAimLook();

private:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override { _posing.Dispose(); }
    const Transform& Aimer() const { return (_usesMain ? _aimTransform : _aimAltTransform)->transform; }
    void TurnBone(Transform& bone, Vector3 axis, float bracket, float fraction) const;
    void WriteVerticalAiming();

    Handle<Animator> _animator;
    Disposable _posing;
    Vector3 _aimPoint;
    float _weight = 0, _verticalAiming = 0, _verticalVelocity = 0;
    bool _usesMain = true;
};
DESCRIBED(BotAnimationAimingController)

// The aiming of a driver: it fades the rig on the driver's object in and out, and ignores points behind the bot. A bot
// that turns away takes its last point along, as its chain can't bend that far.
struct BotAim {
    float transitionDuration = 0.3f; // seconds
    float targetAngleThreshold = 90; // degrees
    float followRate = 0;            // per second, at which the rig follows the point; 0 is at once

    void SetEnabled(bool isEnabled) { _target = isEnabled ? 1 : 0; }
    void Restart() { _weight = _velocity = _target = 0; }
    void SetPoint(const SceneObject& view, Vector3 point);
    void Update(const SceneObject& view);

private:
    Vector3 _desiredPoint; // in the space of the view
    Vector3 _point;
    float _target = 0, _weight = 0, _velocity = 0;
    bool _isValid = false;
};
DESCRIBED(BotAim)

} // namespace Gameplay
