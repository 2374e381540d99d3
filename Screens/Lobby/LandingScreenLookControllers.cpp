/*
 * Lets a swipe turn the lobby's camera or hero and brings it back afterwards. A drag changes the
 * offset, its end starts a wait, and the update at the end of each frame leads from the wait
 * through the return to rest. The base class owns this timing, while the derived classes limit the
 * offset and apply it on top of the angle they remembered.
 */
#include "Screens/Lobby/LandingScreenLookControllers.h"

#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::LandingScreen {
DESCRIBE(LandingScreenCameraFocusPoints, BASE(Component) FIELDS(cameraFollowPoint))
}

namespace Kvd::UI::Meta {

DESCRIBE(ILandingScreenLookController, BASE(Component) FIELDS(maxBias, transitionCurve, delay, duration))
DESCRIBE(LandingScreenCameraController, BASE(ILandingScreenLookController) FIELDS(_virtualCamera))
DESCRIBE(LandingScreenCharacterRotator, BASE(ILandingScreenLookController))

void ILandingScreenLookController::EndDrag() {
    _state = State::Wait;
    _waitTimer = delay;
}

void ILandingScreenLookController::LateUpdate() {
    // Limits the step so that a slow frame does not skip the return: half a second takes at least
    // eight frames.
    constexpr float LongestStep = 1.0f / 15;
    const float step = std::clamp<float>(Application::Get().GetTime().unscaledDelta, 0, LongestStep);
    if (_state == State::Recover) {
        _recoverTimer -= step;
        if (_recoverTimer <= 0) _state = State::Idle;
        // The timer runs down to zero. From an offset of 20, a curve value of 0.5 gives 10. At the
        // end the offset is exactly zero, and a duration of zero never reaches the division.
        _bias = _recoverTimer <= 0 ? 0 : _recoverPower * transitionCurve.Evaluate(_recoverTimer / duration);
        Apply();
    } else if (_state == State::Wait && (_waitTimer -= step) <= 0) {
        _state = State::Recover;
        _recoverTimer = duration;
        // The start is stored, because the return overwrites the offset in each frame.
        _recoverPower = GetRecoverPower();
    }
}

void LandingScreenCameraController::Awake() {
    instance = this;
    _orbitalTransposer = _virtualCamera->GetComponent<OrbitalTransposer>();
    _initialBias = _orbitalTransposer->headingBias;
}

void LandingScreenCameraController::OnDrag(float value) {
    _state = State::Drag;
    _bias = std::clamp(_bias + value, -1.0f, 1.0f);
    Apply();
}

void LandingScreenCharacterRotator::StartDrag() {
    _state = State::Drag;
    const auto heroes = Object().GetComponentsInChildren<LandingScreen::LandingScreenCameraFocusPoints>();
    // A known target keeps its first angle; reading it again while the hero is turned would shift
    // his rest position.
    if (_target || heroes.empty()) return;
    _target = &heroes[0]->Object();
    _initialBias = _target->transform.rotation().EulerAngles().y;
    _bias = 0;
}

void LandingScreenCharacterRotator::OnDrag(float value) {
    // Once the target is lost the state is idle, and the rest of the swipe is ignored.
    if (_state != State::Drag) return;
    _bias += value * 180 / std::numbers::pi_v<float>;
    if (maxBias > 0) _bias = std::clamp(_bias, -maxBias, maxBias);
    Apply();
}

void LandingScreenCharacterRotator::EndDrag() {
    if (_state == State::Drag) ILandingScreenLookController::EndDrag();
}

void LandingScreenCharacterRotator::Apply() {
    if (_target) return _target->transform.rotation(Quaternion::Euler({0, _bias + _initialBias, 0}));
    // Without a target the motion ends, and the next swipe looks for a hero again.
    _state = State::Idle;
    _bias = 0;
}

} // namespace Kvd::UI::Meta
