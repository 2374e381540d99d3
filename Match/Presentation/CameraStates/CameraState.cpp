#include "Presentation/CameraStates/CameraState.h"

#include "Text/Format.h"
#include "Types/Describe.h"
#include "Types/Rotations.h"

namespace Gameplay::Animation::Cameras {

DESCRIBE(SettingsType, VALUES(None, Const, Curve))
DESCRIBE(FloatSettings, FIELDS(Type, ConstValue, CurveValue))
DESCRIBE(VectorSettings, FIELDS(Type, ConstValue, CurveValueX, CurveValueY, CurveValueZ))
DESCRIBE(CameraState, FIELDS(Name, OnEnterStateFOVCurve, EnvironmentCameraFov, PlayerCameraFov, WeaponPosition,
                          WeaponRotation, CameraPosition, CameraRotation))
DESCRIBE(DashEffectConfig,
    FIELDS(envFovAnimation, cameraPosition, cameraRotation, weaponPosition, weaponRotation, effectDuration))
DESCRIBE(AnimationStatesOptions, FIELDS(Default, States))

float FloatSettings::GetValue(float normalizedTime, float fallback) const {
    return Type == SettingsType::Curve   ? CurveValue.Evaluate(normalizedTime)
           : Type == SettingsType::Const ? ConstValue
                                         : fallback;
}

std::optional<std::pair<float, float>> FloatSettings::CurveRange() const {
    if (Type != SettingsType::Curve || CurveValue.keys.IsEmpty()) return {};
    const auto [least, greatest] = std::ranges::minmax_element(CurveValue.keys, {}, &CurveKey::value);
    return std::pair(least->value, greatest->value);
}

Vector3 VectorSettings::GetValue(float time, Vector3 fallback) const {
    if (Type == SettingsType::Curve)
        return {CurveValueX.Evaluate(time), CurveValueY.Evaluate(time), CurveValueZ.Evaluate(time)};
    return Type == SettingsType::Const ? ConstValue : fallback;
}

Quaternion VectorSettings::GetQuaternionValue(float normalizedTime, const Quaternion& fallback) const {
    return Type == SettingsType::None ? fallback : Quaternion::Euler(GetValue(normalizedTime, {}));
}

void StateParameters::Lerp(const StateParameters& target, float t, const FloatSettings* OnEnterStateFOVCurve) {
    const float clamped = std::clamp(t, 0.0f, 1.0f);
    scopeFov = std::lerp(scopeFov, target.scopeFov, clamped);
    scopeOrthoSize = std::lerp(scopeOrthoSize, target.scopeOrthoSize, clamped);
    scopeCameraIsOrtho &= target.scopeCameraIsOrtho;
    weaponPos += (target.weaponPos - weaponPos) * clamped;
    cameraPos += (target.cameraPos - cameraPos) * clamped;
    weaponRot = Nlerp(weaponRot, target.weaponRot, clamped);
    cameraRot = Nlerp(Quaternion::Euler(cameraRot), Quaternion::Euler(target.cameraRot), clamped).EulerAngles();

    const bool isShaped = OnEnterStateFOVCurve && OnEnterStateFOVCurve->Type == SettingsType::Curve;
    const float ofFov = std::clamp(isShaped ? OnEnterStateFOVCurve->CurveValue.Evaluate(t) : t, 0.0f, 1.0f);
    envFov = std::lerp(envFov, target.envFov, ofFov);
    playerFov = std::lerp(playerFov, target.playerFov, ofFov);
}

String ToText(const StateParameters& parameters) {
    const auto text = [](Vector3 vector) {
        return Format("{0:0.0000f},{1:0.0000f},{2:0.0000f}", vector.x, vector.y, vector.z);
    };
    return Format("Camera:\n  Pos: {0}\n  Rot: {1}\nWeapon:\n  Pos: {2}\n  Rot: {3}\nEnvFov: {4}WpnFov: {5}",
        text(parameters.cameraPos), text(parameters.cameraRot), text(parameters.weaponPos),
        text(parameters.weaponRot.EulerAngles()), parameters.envFov, parameters.playerFov);
}

} // namespace Gameplay::Animation::Cameras
