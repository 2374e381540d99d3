#pragma once
#include "Types/Curve.h"
#include "Types/Map.h"
#include "Types/Quaternion.h"

// Records that pose the first-person rig over the normalized time of an animator state. Angles are in degrees.
namespace Gameplay::Animation::Cameras {

enum class SettingsType : int32_t { None, Const, Curve };
DESCRIBED(SettingsType)

struct FloatSettings {
    SettingsType Type{};
    float ConstValue = 0;
    Curve CurveValue;

    // Returns the fallback for the type None.
    float GetValue(float normalizedTime, float fallback) const;
    // Returns the least and the greatest key of a curve; nothing for the other types.
    std::optional<std::pair<float, float>> CurveRange() const;
};
DESCRIBED(FloatSettings)

struct VectorSettings {
    SettingsType Type{};
    Vector3 ConstValue;
    Curve CurveValueX, CurveValueY, CurveValueZ;

    Vector3 GetValue(float normalizedTime, Vector3 fallback) const;
    // Takes the vector as Euler angles.
    Quaternion GetQuaternionValue(float normalizedTime, const Quaternion& fallback) const;
};
DESCRIBED(VectorSettings)

struct CameraState {
    String Name = "Default";            // the full path, short name or tag of the animator states that it applies to
    FloatSettings OnEnterStateFOVCurve; // a curve shapes the blend of the fields of view into this state
    FloatSettings EnvironmentCameraFov{SettingsType::Const, 65}, PlayerCameraFov{SettingsType::Const, 60};
    VectorSettings WeaponPosition{SettingsType::Const}, WeaponRotation{SettingsType::Const};
    VectorSettings CameraPosition{SettingsType::Const}, CameraRotation{SettingsType::Const};
};
DESCRIBED(CameraState)

// Not used by the game.
struct AnimationStatesOptions {
    CameraState Default;
    List<CameraState> States;
};
DESCRIBED(AnimationStatesOptions)

// The offsets of the rig over the normalized time of a dash. Not used by the game.
struct DashEffectConfig {
    Curve envFovAnimation;
    VectorSettings cameraPosition, cameraRotation, weaponPosition, weaponRotation;
    float effectDuration = 0; // seconds
};
DESCRIBED(DashEffectConfig)

// The values of the rig at one moment.
struct StateParameters {
    float envFov = 0, playerFov = 0;
    bool scopeCameraIsOrtho = false;
    float scopeFov = 0, scopeOrthoSize = 0;
    Vector3 weaponPos;
    Quaternion weaponRot;
    Vector3 cameraPos, cameraRot;

    // Keeps scopeCameraIsOrtho.
    void Reset() { *this = {.scopeCameraIsOrtho = scopeCameraIsOrtho}; }
    // Moves towards the target by a part, which the curve, if it is one, replaces for the fields of view.
    void Lerp(const StateParameters& target, float t, const FloatSettings* OnEnterStateFOVCurve = nullptr);
};

String ToText(const StateParameters& parameters);

} // namespace Gameplay::Animation::Cameras
