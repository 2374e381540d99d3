#pragma once
#include "Presentation/CameraStates/CameraState.h"
#include "Scene/SceneObject.h"

namespace Gameplay::Animation::Cameras {

// What an attachment such as a scope lays over a camera state. Not used by the game.
struct CameraStateOverride {
    String Name;
    FloatSettings overrideBlend;
    bool CenteringEnabled = false, isOrthoGraphic = false;
    FloatSettings PlayerCameraFov, ScopeCameraFov, ScopeCameraOrthoSize, InSightVisibility;
    float WeaponPositionMultiplier = 1;
    VectorSettings WeaponPosition, WeaponRotation, CameraPosition, CameraRotation;
};
DESCRIBED(CameraStateOverride)

} // namespace Gameplay::Animation::Cameras

namespace Kvd::Hux::Gameplay::Animation::Cameras {

// Evaluates an override, whose record must outlive it. Each getter blends from its fallback to the record's value, and
// returns the fallback for settings of the type None. Not used by the game.
class RuntimeCameraStateOverride {
public:
    using Record = ::Gameplay::Animation::Cameras::CameraStateOverride;

    RuntimeCameraStateOverride(
        const Record& state, SceneObject& modelRoot, SceneObject& weaponRoot, SceneObject& offsetDummy)
        : _state(state), _modelRoot(&modelRoot), _weaponRoot(&weaponRoot), _offsetDummy(&offsetDummy) {}

    const String& name() const { return _state.Name; }
    // Replaces a constant field of view of the weapon pass; 0 clears that.
    void Override(float playerScopeCameraFOV) { _playerScopeFov = playerScopeCameraFOV; }
    void Update(float time);
    // Moves the centred objects onto the line of sight.
    void LateUpdate(const ::Gameplay::Animation::Cameras::StateParameters& additive, float time) const;
    // Throws for an object that is centred already.
    void SetCenteredObjects(const List<Handle<SceneObject>>& objects);

    bool IsScopeCameraOrthoGraphic() const { return _state.isOrthoGraphic; }
    float GetPlayerCameraFov(float fallback, float scopeBlend) const;
    float GetScopeCameraFov(float fallback, float scopeBlend) const {
        return Mix(fallback, _state.ScopeCameraFov.GetValue(_time, fallback), scopeBlend);
    }
    float GetScopeCameraOrthoSize(float fallback) const {
        return Mix(fallback, _state.ScopeCameraOrthoSize.GetValue(_time, fallback));
    }
    float GetInSightVisibility(float fallback) const {
        return Mix(fallback, _state.InSightVisibility.GetValue(_time, fallback));
    }
    Vector3 GetCameraPosition(Vector3 fallback) const {
        return Mix(fallback, _state.CameraPosition.GetValue(_time, fallback));
    }
    Vector3 GetCameraRotation(Vector3 fallback) const {
        return Mix(fallback, _state.CameraRotation.GetValue(_time, fallback));
    }
    Vector3 GetWeaponPosition(Vector3 fallback) const;
    Vector3 GetWeaponRotation(Vector3 fallback) const;

private:
    template<class T> T Mix(T fallback, T value, float factor = 1) const {
        return fallback + (value - fallback) * std::clamp(_blendValue * factor, 0.0f, 1.0f);
    }

    const Record& _state;
    Handle<SceneObject> _modelRoot, _weaponRoot, _offsetDummy;
    Map<Handle<SceneObject>, Vector3> _centeredTransforms; // with their first local positions
    float _time = 0, _blendValue = 0, _playerScopeFov = 0;
};

} // namespace Kvd::Hux::Gameplay::Animation::Cameras
