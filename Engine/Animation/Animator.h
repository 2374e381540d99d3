#pragma once
#include "Animation/AnimatorController.h"
#include "Scene/Component.h"
#include "Streams/CompositeDisposable.h"
#include "Streams/Subject.h"
#include "Types/Quaternion.h"

namespace Engine {

class AnimatorPlayback;

// How far a character has moved in the world, and turned.
struct RootMotion {
    Vector3 position;
    Quaternion rotation;
};

// Moves its object and those below it as a controller says, after the updates of each frame. What is asked for in an
// update begins in the same frame. What clips drive is written in every frame; what later code changes lasts until it
// is drawn. Names that the controller lacks are ignored.
class Animator final : public Component {
public:
    const Handle<AnimatorController>& controller() const { return _controller; }
    void controller(const Handle<AnimatorController>& value);
    float speed = 1;
    bool ignoresTimeScale = false;
    // Keep the state while the object is inactive? Otherwise the animator restarts whenever its object is reactivated.
    bool keepsState = false;

    // Returns whether it has a controller and is ready for the calls below.
    bool IsInitialized() const { return _playback != nullptr; }
    // Restores the initial pose and restarts the controller.
    void Rebind();
    // Advances by this many seconds at once; 0 only applies the current pose.
    void Update(float seconds);

    double Get(AnimatorName parameter) const;
    // Sets a parameter. A trigger is set by true and reset by false.
    void Set(AnimatorName parameter, double value);
    // Returns the controller's parameters with their default values.
    const List<AnimatorParameter>& Parameters() const;

    // Returns -1 when there is no such layer.
    int32_t LayerIndex(std::string_view name) const;
    // Weight of the layer, from 0 to 1. The first layer should keep its 1.
    float LayerWeight(int32_t layer) const;
    void LayerWeight(int32_t layer, float weight);

    // Enters a state at once, without a transition. A state that is already playing only seeks to the normalized time.
    void Play(AnimatorName state, int32_t layer = 0, float time = 0);

    // All zero when there is no such layer.
    AnimatorStateInfo CurrentState(int32_t layer = 0) const;
    // During a transition, these return its destination and its progress from 0 to 1.
    std::optional<AnimatorStateInfo> NextState(int32_t layer = 0) const;
    std::optional<float> TransitionProgress(int32_t layer = 0) const;

    // Returns the behaviours of this class in controller order. They live as long as the animator keeps its controller.
    template<class T> std::vector<T*> FindBehaviours() const {
        std::vector<T*> found;
        ForEachBehaviour([&](StateBehaviour& behaviour) {
            if (auto* wanted = dynamic_cast<T*>(&behaviour)) found.push_back(wanted);
        });
        return found;
    }

    // Emits the root motion of each update. The animator itself moves only the descendants of its object.
    const Subject<RootMotion> moved;

private:
    void Awake() override { StartAnew(); }
    void OnEnable() override;
    void OnDisable() override;
    void StartAnew();
    void ForEachBehaviour(const std::function<void(StateBehaviour&)>& call) const;

    Handle<AnimatorController> _controller;
    std::shared_ptr<AnimatorPlayback> _playback;
    Disposable _frames;
};
DESCRIBED(Animator)

} // namespace Engine
