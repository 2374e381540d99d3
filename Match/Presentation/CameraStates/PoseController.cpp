#include "Presentation/CameraStates/PoseController.h"

#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Rotations.h"

namespace Gameplay {

DESCRIBE(PoseCameraSettings, FIELDS(cameraOptions, blendSpeed, availableStates))
DESCRIBE(PoseController, BASE(Component) FIELDS(animator, animationEvents, cameraSettings))
DESCRIBE(CharacterShadowBlobCaster, BASE(Component) FIELDS(shadowSize, shadowMaxDistance, shadowRoot))

void PoseController::Subscribe() {
    if (!_cameraStatesController) _cameraStatesController.emplace(cameraSettings.cameraOptions);
    _subscription.Add(
        animationEvents->SubscribeOnEnter([this](Animator& from, const AnimatorStateInfo& state, int32_t layer) {
        _states.Enter(_cameraStatesController->GetStateForAnimatorState(state), state.time,
            from.TransitionProgress(layer).value_or(1));
    }));
    _subscription.Add(
        animationEvents->SubscribeOnUpdate([this](Animator& from, const AnimatorStateInfo& state, int32_t layer) {
        const float time = state.loops ? state.time : std::clamp(state.time, 0.0f, 1.0f);
        _states.Update(
            _cameraStatesController->GetStateForAnimatorState(state), time, from.TransitionProgress(layer).value_or(0));
    }));
    _subscription.Add(
        animationEvents->SubscribeOnExit([this](Animator&, const AnimatorStateInfo&, int32_t) { _states.Exit(); }));
}

void PoseController::Unsubscribe() {
    _subscription.Clear();
    _states.current.reset();
}

void PoseController::UpdatePose(CharacterPose pose) const {
    animator->Set("Pose", pose == CharacterPose::Slide ? 0 : static_cast<int32_t>(pose));
}

void PoseController::Update() {
    if (!_cameraStatesController) return;
    const float step = Application::Get().GetTime().delta * cameraSettings.blendSpeed;
    _blend = std::clamp(_blend + (_cameraOffsetEnabled ? step : -step), 0.0f, 1.0f);
}

Animation::Cameras::StateParameters PoseController::Read(Animation::Cameras::StateInfo& info) const {
    info.Clean();
    Animation::Cameras::StateParameters values = info.state->GetValues(info.time, {});
    for (float* number : {&values.envFov, &values.playerFov, &values.scopeFov}) *number *= _blend;
    for (Vector3* vector : {&values.weaponPos, &values.cameraPos, &values.cameraRot}) *vector *= _blend;
    values.weaponRot = Nlerp({}, values.weaponRot, _blend);
    return values;
}

Animation::Cameras::StateParameters PoseController::GetCameraAdditionalStateParameters(const String& mainStateName) {
    _cameraOffsetEnabled = cameraSettings.availableStates.Contains(mainStateName);
    if (!_states.current && !_states.entering) return {};
    auto values = Read(_states.current ? *_states.current : *_states.entering);
    if (IsComplex()) values.Lerp(Read(*_states.entering), _states.transitionTime);
    return values;
}

std::pair<Vector3, float> CharacterShadowBlobCaster::GetShadowBlobPositionAndSize() const {
    if (!shadowRoot) return {};
    return {shadowRoot->transform.position(), shadowRoot->IsActive() ? shadowSize : 0};
}

} // namespace Gameplay
