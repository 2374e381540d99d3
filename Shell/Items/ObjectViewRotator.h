#pragma once
#include "Scene/SceneObject.h"
#include "Types/Curve.h"

namespace Kvd::Inventory::Presentation {

// Turns a 3D preview while the player drags over it (see OnScreenTouchDelta), and turns it back a while after release.
class ObjectViewRotator final : public Component, public ILateUpdate {
public:
    Handle<SceneObject> _target;
    float _maxBias = 10; // in degrees; 0 is no limit
    // The part of the turn that is left, by the part of the return's time that is left.
    Curve _transitionCurve{{{0, 0}, {1, 1}}};
    float _delay = 1, _duration = 0.5f; // of the return, in seconds
    String _touchButton = "RotateTouch", _horizontalAxis = "RotateX";
    float _rotationSpeed = 360; // in degrees for a drag across the screen

private:
    enum class State { Idle, Drag, Wait, Recover };

    void Awake() override;
    void LateUpdate() override;
    void Turn(float bias);

    State _state = State::Idle;
    float _bias = 0, _initialBias = 0, _recoverPower = 0; // in degrees
    float _waitTimer = 0, _recoverTimer = 0;              // in seconds
};
DESCRIBED(ObjectViewRotator)

} // namespace Kvd::Inventory::Presentation
