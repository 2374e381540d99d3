#pragma once
#include "Graphics/IWeaponRenderFeature.h"
#include "Presentation/CameraStates/CameraStatesController.h"
#include "Render/Camera.h"

namespace Gameplay::Animation::Cameras {

// Blends the camera states of an animator, and writes the result to a first-person rig. Its owner forwards the
// animator's callbacks, and calls Apply once a frame after the animations. Not used by the game.
class StatesFlow {
public:
    struct Rig {
        Handle<Kvd::Qel::Graphics::IWeaponRenderFeature> weaponRenderFeature;
        Handle<Camera> environmentCamera, backgroundCamera; // the second may be none
        Handle<SceneObject> cameraMovement, weaponMovement;
        float characterControllerRadius = 0;
    };

    explicit StatesFlow(Rig rig) : _rig(std::move(rig)), _defaultNearClipPlane(_rig.environmentCamera->nearClipPlane) {}

    void EnterState(const RuntimeCameraState& state, float time, float lerpTime) {
        _states.Enter(state, time, lerpTime);
    }
    void Update(const RuntimeCameraState& state, float time, float lerpTime) { _states.Update(state, time, lerpTime); }
    void ExitState(const RuntimeCameraState& state);
    // Applies the current state and the additive ones to the camera. With `applyNearClip`, additive offsets pull the
    // near plane in so that it stays inside the character's capsule.
    void Apply(std::span<const StateParameters> additive, bool applyNearClip);

    bool IsBlendingStates() const {
        return _states.current && _states.entering && _states.current->state != _states.entering->state;
    }
    // Absent while there is no current state.
    String currentStateName() const { return _states.current ? _states.current->state->name() : String(nullptr); }
    // Returns what the rig shows now.
    StateParameters GetCurrentParameters() const;

    // Returns the largest near plane whose corners stay inside a circle, for a camera that is offset from its centre.
    static float GetSafeNearPlane(float fieldOfView, float aspect, float characterCapsuleRadius, Vector2 cameraPos);

private:
    StateParameters Blend();

    Rig _rig;
    float _defaultNearClipPlane;
    StateTracker _states;
    std::optional<StateParameters> _interruptedStateParameters; // where a transition was cut short
    StateParameters _lastFrameParams;                           // without the additive layer
};

} // namespace Gameplay::Animation::Cameras
