#include "Presentation/CameraStates/StatesFlow.h"

#include "Core/GameplayGeometry.h"
#include "Scene/SceneObject.h"

namespace Gameplay::Animation::Cameras {

void StatesFlow::ExitState(const RuntimeCameraState& state) {
    if (IsBlendingStates() && _states.entering->state == &state)
        _interruptedStateParameters = GetCurrentParameters();
    else if (_states.current)
        _interruptedStateParameters.reset();
    _states.Exit();
}

StateParameters StatesFlow::GetCurrentParameters() const {
    const Transform &weapon = _rig.weaponMovement->transform, &camera = _rig.cameraMovement->transform;
    return {.envFov = _rig.environmentCamera->fieldOfView,
        .playerFov = _rig.weaponRenderFeature->fov(),
        .weaponPos = weapon.localPosition(),
        .weaponRot = weapon.localRotation(),
        .cameraPos = camera.localPosition(),
        .cameraRot = camera.localEulerAngles()};
}

StateParameters StatesFlow::Blend() {
    const auto valuesOf = [&](StateInfo& info) {
        info.Clean();
        return info.state->GetValues(info.time, _lastFrameParams);
    };
    if (!IsBlendingStates()) return valuesOf(*_states.current);
    StateParameters blended = _interruptedStateParameters ? *_interruptedStateParameters : valuesOf(*_states.current);
    const FloatSettings& curve = _states.entering->state->OnEnterStateFOVCurve();
    blended.Lerp(valuesOf(*_states.entering), std::clamp(_states.transitionTime, 0.0f, 1.0f),
        curve.Type == SettingsType::Curve ? &curve : &_states.current->state->OnEnterStateFOVCurve());
    return blended;
}

void StatesFlow::Apply(std::span<const StateParameters> additive, bool applyNearClip) {
    if (!_states.current) return;
    StateParameters shown = _lastFrameParams = Blend();
    for (const StateParameters& offset : additive) {
        shown.envFov += offset.envFov;
        shown.cameraPos += offset.cameraPos;
        shown.cameraRot = (Quaternion::Euler(shown.cameraRot) * Quaternion::Euler(offset.cameraRot)).EulerAngles();
        shown.weaponPos += offset.weaponPos;
        shown.weaponRot = shown.weaponRot * offset.weaponRot;
    }

    Camera& camera = *_rig.environmentCamera;
    if (!applyNearClip) camera.nearClipPlane = _defaultNearClipPlane;
    if (applyNearClip && !additive.empty()) {
        constexpr float nearest = 0.07f;
        const float safe = GetSafeNearPlane(camera.fieldOfView, camera.Aspect(), _rig.characterControllerRadius,
            {shown.cameraPos.x, shown.cameraPos.z});
        camera.nearClipPlane = std::min(_defaultNearClipPlane, std::max(safe, nearest));
    }
    camera.fieldOfView = shown.envFov;
    if (_rig.backgroundCamera) _rig.backgroundCamera->fieldOfView = shown.envFov;
    _rig.weaponRenderFeature->fov(shown.playerFov);
    _rig.weaponMovement->transform.localPosition(shown.weaponPos);
    _rig.weaponMovement->transform.localRotation(shown.weaponRot);
    _rig.cameraMovement->transform.localEulerAngles(shown.cameraRot);
    _rig.cameraMovement->transform.localPosition(shown.cameraPos);
}

float StatesFlow::GetSafeNearPlane(float fieldOfView, float aspect, float radius, Vector2 cameraPos) {
    if (Length(cameraPos) > 0.95f * radius) cameraPos = Normalize(cameraPos) * (0.95f * radius);
    const float halfAngle = std::atan(std::tan(fieldOfView * RadiansPerDegree / 2) * aspect);
    std::optional<Vector2> nearest;
    for (const float side : {1.0f, -1.0f}) {
        const Vector2 edge{side * std::sin(halfAngle), std::cos(halfAngle)};
        const auto hit = FindClosestIntersection({}, radius, cameraPos, cameraPos + edge * radius);
        if (hit && (!nearest || Distance(*hit, cameraPos) < Distance(*nearest, cameraPos))) nearest = hit;
    }
    return nearest ? std::cos(halfAngle) * Distance(cameraPos, *nearest) : 0;
}

} // namespace Gameplay::Animation::Cameras
