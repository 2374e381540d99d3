#include "Presentation/CameraStates/CameraStatesController.h"

namespace Gameplay::Animation::Cameras {

StateParameters RuntimeCameraState::GetValues(float progress, StateParameters defaults) const {
    return {.envFov = GetEnvironmentCameraFOV(progress, defaults.envFov),
        .playerFov = _state->PlayerCameraFov.GetValue(progress, defaults.playerFov),
        .scopeFov = _state->PlayerCameraFov.GetValue(progress, defaults.scopeFov),
        .scopeOrthoSize = defaults.scopeOrthoSize,
        .weaponPos = _state->WeaponPosition.GetValue(progress, defaults.weaponPos),
        .weaponRot = _state->WeaponRotation.GetQuaternionValue(progress, defaults.weaponRot),
        .cameraPos = _state->CameraPosition.GetValue(progress, defaults.cameraPos),
        .cameraRot = _state->CameraRotation.GetValue(progress, defaults.cameraRot)};
}

float RuntimeCameraState::GetEnvironmentCameraFOV(float progress, float fallback) const {
    const FloatSettings& settings = _state->EnvironmentCameraFov;
    float value = settings.GetValue(progress, fallback);
    if (_envFovOverride <= 0) return value;
    if (settings.Type == SettingsType::Const) value = _envFovOverride;
    if (const auto range = settings.CurveRange(); range && _envScopeFovOverride > 0) {
        const auto [least, greatest] = *range;
        const float t = least == greatest ? 0 : std::clamp((value - least) / (greatest - least), 0.0f, 1.0f);
        value = std::lerp(_envScopeFovOverride, _envFovOverride, t);
    }
    return std::lerp(fallback, value, std::clamp(progress, 0.0f, 1.0f));
}

void StateTracker::Enter(const RuntimeCameraState& state, float time, float lerpTime) {
    if (current) transitionTime = lerpTime;
    (current ? entering : current) = StateInfo{&state, time};
}

void StateTracker::Update(const RuntimeCameraState& state, float time, float lerpTime) {
    if (!current || current->state == &state)
        current = StateInfo{&state, time};
    else if (entering && entering->state == &state)
        Enter(state, time, lerpTime);
}

CameraStatesController::CameraStatesController(const AnimationStatesOptions& options,
    std::span<const CameraState> additionalStates, float environmentCameraFOV, float environmentScopeCameraFOV)
    : _defaultState(options.Default, environmentCameraFOV, environmentScopeCameraFOV) {
    const auto add = [&](const CameraState& state) {
        _states.Add(
            AnimatorName(state.Name).hash, RuntimeCameraState(state, environmentCameraFOV, environmentScopeCameraFOV));
    };
    for (const CameraState& state : options.States) add(state);
    for (const CameraState& state : additionalStates)
        if (std::ranges::count(options.States, state.Name, &CameraState::Name) == 0) add(state);
}

const RuntimeCameraState& CameraStatesController::GetStateForAnimatorState(const AnimatorStateInfo& info) const {
    for (const int32_t hash : {info.path, info.name, info.tag})
        if (const RuntimeCameraState* state = _states.Find(hash)) return *state;
    return _defaultState;
}

} // namespace Gameplay::Animation::Cameras
