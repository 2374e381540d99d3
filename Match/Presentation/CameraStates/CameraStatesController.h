#pragma once
#include "Animation/StateBehaviour.h"
#include "Presentation/CameraStates/CameraState.h"

namespace Gameplay::Animation::Cameras {

// Evaluates a camera state. The record must outlive it.
class RuntimeCameraState {
public:
    // An override above 0 replaces the environment's field of view; with both, a curve is mapped between them.
    explicit RuntimeCameraState(const CameraState& state, float envFOVOverride = 0, float envScopeFOVOverride = 0)
        : _state(&state), _envFovOverride(envFOVOverride), _envScopeFovOverride(envScopeFOVOverride) {}

    const String& name() const { return _state->Name; }
    const FloatSettings& OnEnterStateFOVCurve() const { return _state->OnEnterStateFOVCurve; }

    // Returns the values at a progress from 0 to 1; settings of the type None keep those of `defaults`.
    StateParameters GetValues(float progress, StateParameters defaults) const;
    float GetEnvironmentCameraFOV(float progress, float fallback) const;

private:
    const CameraState* _state;
    float _envFovOverride, _envScopeFovOverride;
};

// A camera state that is being played. Not used by the game.
struct StateInfo {
    const RuntimeCameraState* state = nullptr;
    float time = 0;

    // Drops the whole passes of a looping state.
    void Clean() { time -= time > 1 ? std::floor(time) : 0; }
};

// The state that plays and the one that is being blended in, as the callbacks of an animator report them.
struct StateTracker {
    std::optional<StateInfo> current, entering;
    float transitionTime = 0; // from 0 to 1

    void Enter(const RuntimeCameraState& state, float time, float lerpTime);
    // Ignores a state that is neither the current nor the entering one.
    void Update(const RuntimeCameraState& state, float time, float lerpTime);
    void Exit() { current = std::exchange(entering, std::nullopt); }
};

// Finds the camera state of an animator state. The options must outlive it. Not used by the game.
class CameraStatesController {
public:
    // Throws when two states of one list have one name. Additional states fill in the names that are left.
    explicit CameraStatesController(const AnimationStatesOptions& options,
        std::span<const CameraState> additionalStates = {}, float environmentCameraFOV = 0,
        float environmentScopeCameraFOV = 0);

    // Looks for the full path, then the short name, then the tag; without any, it returns the default state.
    const RuntimeCameraState& GetStateForAnimatorState(const AnimatorStateInfo& info) const;

private:
    RuntimeCameraState _defaultState;
    Map<int32_t, RuntimeCameraState> _states; // by the hash of their name
};

} // namespace Gameplay::Animation::Cameras
