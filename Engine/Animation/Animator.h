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
    // When its object has been inactive it starts anew, unless it keeps its state.
    bool keepsState = false;

    // It has a controller and is ready for the calls below.
    bool IsInitialized() const { return _playback != nullptr; }
    // Puts everything back to where it was at first, and starts anew.
    void Rebind();
    // Goes on by this much time at once; by none it only shows where it is.
    void Update(float seconds);

    double Get(AnimatorName parameter) const;
    // A trigger is set by true and taken back by false.
    void Set(AnimatorName parameter, double value);
    // Of the controller, as they are at first.
    const List<AnimatorParameter>& Parameters() const;

    // -1 when there is none.
    int32_t LayerIndex(std::string_view name) const;
    // From 0 to 1. The first layer should keep its 1.
    float LayerWeight(int32_t layer) const;
    void LayerWeight(int32_t layer, float weight);

    // Goes there at once, without a transition. A state that is playing already is only moved to that time, which is in
    // passes through its clip.
    void Play(AnimatorName state, int32_t layer = 0, float time = 0);

    // All zero when there is no such layer.
    AnimatorStateInfo CurrentState(int32_t layer = 0) const;
    // While there is a transition: where it leads, and how far it is from 0 to 1.
    std::optional<AnimatorStateInfo> NextState(int32_t layer = 0) const;
    std::optional<float> TransitionProgress(int32_t layer = 0) const;

    // Of this class, in the order of the controller. They live as long as the animator keeps its controller.
    template<class T> std::vector<T*> FindBehaviours() const {
        std::vector<T*> found;
        ForEachBehaviour([&](StateBehaviour& behaviour) {
            if (auto* wanted = dynamic_cast<T*>(&behaviour)) found.push_back(wanted);
        });
        return found;
    }

    // With every update. The animator itself moves only what is below its object.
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
