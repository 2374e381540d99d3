#pragma once
#include "Cameras/Transposers.h"
#include "Types/Curve.h"

namespace Kvd::LandingScreen {

// Points of a hero's model that the lobby's cameras look at.
struct LandingScreenCameraFocusPoints final : Component {
    Handle<SceneObject> cameraFollowPoint;
};
DESCRIBED(LandingScreenCameraFocusPoints)

} // namespace Kvd::LandingScreen

namespace Kvd::UI::Meta {

// Something that a swipe turns. A while after the release it eases back.
class ILandingScreenLookController : public Component, public ILateUpdate {
public:
    float maxBias = 10; // in degrees
    // The part of the offset that is left, by the part of the return's time that is left.
    Curve transitionCurve{{{0, 0}, {1, 1}}};
    float delay = 1, duration = 0.5f; // before the return, and of it, in seconds

    virtual void StartDrag() { _state = State::Drag; }
    virtual void OnDrag(float value) = 0;
    virtual void EndDrag();

protected:
    enum class State { Idle, Drag, Wait, Recover };

    // Shows `_bias`.
    virtual void Apply() = 0;
    // Returns the offset from which the return starts.
    virtual float GetRecoverPower() const { return _bias; }

    State _state = State::Idle;
    float _bias = 0;

private:
    void LateUpdate() final;

    float _waitTimer = 0, _recoverTimer = 0, _recoverPower = 0;
};
DESCRIBED(ILandingScreenLookController)

// Swings the lobby's camera sideways. Its offset is from -1 to 1, which is `maxBias` to either side.
class LandingScreenCameraController final : public ILandingScreenLookController {
public:
    inline static Handle<LandingScreenCameraController> instance; // the one that woke last
    Handle<SceneObject> _virtualCamera;

    void OnDrag(float value) override;

private:
    void Awake() override;
    void Apply() override { _orbitalTransposer->headingBias = _bias * maxBias + _initialBias; }

    Handle<OrbitalTransposer> _orbitalTransposer;
    float _initialBias = 0;
};
DESCRIBED(LandingScreenCameraController)

// Turns the hero below its object. Its offset is in degrees, and without a limit when `maxBias` is 0.
class LandingScreenCharacterRotator final : public ILandingScreenLookController {
public:
    inline static Handle<LandingScreenCharacterRotator> instance; // the one that woke last

    void StartDrag() override;
    // The value is in radians.
    void OnDrag(float value) override;
    void EndDrag() override;

private:
    void Awake() override { instance = this; }
    void Apply() override;
    // The hero turns back the short way.
    float GetRecoverPower() const override { return std::remainder(_bias, 360.0f); }

    Handle<SceneObject> _target;
    float _initialBias = 0;
};
DESCRIBED(LandingScreenCharacterRotator)

} // namespace Kvd::UI::Meta
