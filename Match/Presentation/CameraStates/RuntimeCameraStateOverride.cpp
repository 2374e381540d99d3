#include "Presentation/CameraStates/RuntimeCameraStateOverride.h"

#include "Core/GameplayGeometry.h"
#include "Mathematics/MathUtil.h"
#include "Types/Describe.h"

namespace Gameplay::Animation::Cameras {

DESCRIBE(CameraStateOverride,
    FIELDS(Name, overrideBlend, CenteringEnabled, isOrthoGraphic, PlayerCameraFov, ScopeCameraFov, ScopeCameraOrthoSize,
        InSightVisibility, WeaponPositionMultiplier, WeaponPosition, WeaponRotation, CameraPosition, CameraRotation))

} // namespace Gameplay::Animation::Cameras

namespace Kvd::Hux::Gameplay::Animation::Cameras {

using ::Gameplay::Animation::Cameras::SettingsType;

void RuntimeCameraStateOverride::Update(float time) {
    _time = time;
    _blendValue = _state.overrideBlend.GetValue(time, 1);
}

void RuntimeCameraStateOverride::SetCenteredObjects(const List<Handle<SceneObject>>& objects) {
    for (const Handle<SceneObject>& object : objects)
        _centeredTransforms.Add(object, object->transform.localPosition());
}

float RuntimeCameraStateOverride::GetPlayerCameraFov(float fallback, float scopeBlend) const {
    if (_playerScopeFov > 0 && _state.PlayerCameraFov.Type == SettingsType::Const) return _playerScopeFov;
    float value = _state.PlayerCameraFov.GetValue(_time, fallback);
    if (const auto range = _state.PlayerCameraFov.CurveRange(); range && _playerScopeFov > 0) {
        const auto [least, greatest] = *range;
        value = std::lerp(
            greatest, value, least == greatest ? 0 : std::clamp((value - least) / (greatest - least), 0.0f, 1.0f));
    }
    return Mix(fallback, value, scopeBlend);
}

Vector3 RuntimeCameraStateOverride::GetWeaponPosition(Vector3 fallback) const {
    if (_state.WeaponPosition.Type == SettingsType::None) return fallback;
    const Vector3 weapon = _offsetDummy->transform.WorldToLocal().TransformPoint(_weaponRoot->transform.position());
    return Mix(fallback, _state.WeaponPosition.GetValue(_time, {}) * _state.WeaponPositionMultiplier +
                             _modelRoot->transform.localRotation() * weapon);
}

Vector3 RuntimeCameraStateOverride::GetWeaponRotation(Vector3 fallback) const {
    if (_state.WeaponRotation.Type == SettingsType::None) return fallback;
    const Vector3 forward =
        _offsetDummy->transform.rotation().Inverse() * _weaponRoot->transform.rotation() * Vector3{0, 0, 1};
    const Vector3 look = Quaternion::LookRotation(_modelRoot->transform.localRotation() * forward).EulerAngles();
    return Mix(fallback, MathUtil::WrapDegreesEuler(_state.WeaponRotation.GetValue(_time, {}) + look));
}

void RuntimeCameraStateOverride::LateUpdate(
    const ::Gameplay::Animation::Cameras::StateParameters& additive, float time) const {
    const Vector3 toModel = _modelRoot->transform.position() - _offsetDummy->transform.position();
    const Vector3 offset = _offsetDummy->Parent()->transform.WorldToLocal().TransformDirection(toModel) +
                           Vector3{additive.weaponPos.x, 0, 0};
    for (const auto& [object, first] : _centeredTransforms)
        object->transform.localPosition(
            _state.CenteringEnabled ? ::Gameplay::SlerpVector(first, first + offset, time) : first);
}

} // namespace Kvd::Hux::Gameplay::Animation::Cameras
