#pragma once
#include "Animation/AnimatedObject.h"
#include "Animation/Animator.h"

namespace Engine {

// The runtime state of a controller on one animator. Any callback may restart the animator; this playback then stops at
// once.
class AnimatorPlayback {
public:
    // A restart keeps the behaviours and the initial pose of the playback before.
    AnimatorPlayback(Animator& animator, const AnimatorController& controller, const AnimatorPlayback* previous);

    void Update(float seconds);
    // Leaves all states.
    void End();
    // Restores the initial pose; the next update binds the tracks again.
    void RestorePose();

    void Play(AnimatorName name, int32_t layer, float time);
    double Get(AnimatorName parameter) const;
    void Set(AnimatorName parameter, double value);

    struct Playing {
        const AnimatorState* state = nullptr;
        double time = 0, before = time; // in passes through its clip: now, and before the last update
        // Where a transition from the state to itself cut the clip short, and how long that pose fades, in seconds.
        double cutAt = 0;
        float fadeLeft = 0, fadeDuration = 0;
    };
    struct Layer {
        const AnimatorMachine* machine;
        float weight;
        Playing current, next;
        float progress = 0, duration = 0; // of the transition to the next state
        bool isEntered = false;
        // Track values, with none where the layer drives nothing: the last pose of the running transition, and the pose
        // at which it interrupted another one. The latter is blended from in place of the current state.
        std::vector<std::optional<float>> blendedPose, interruptedPose;
    };
    // Returns nullptr when there is no such layer.
    const Layer* FindLayer(int32_t index) const {
        return static_cast<size_t>(index) < _layers.size() ? &_layers[index] : nullptr;
    }
    void LayerWeight(int32_t layer, float weight);
    AnimatorStateInfo InfoOf(const Playing& playing) const;

    // The behaviours of one state or machine. GetBehaviours returns those of each state, then those of each machine.
    using Behaviours = List<std::unique_ptr<StateBehaviour>>;
    const std::vector<Behaviours>& GetBehaviours() const { return *_behaviours; }

private:
    struct Pose {
        AnimatedObject object;
        std::vector<float> first; // values of the controller's tracks
    };

    const AnimationClip* ClipOf(const Playing& playing) const { return _controller.MotionOf(*playing.state).clip; }
    bool Loops(const Playing& playing) const { return ClipOf(playing) && ClipOf(playing)->loops; }
    double SpeedOf(const AnimatorState& state) const;
    bool IsSettled(const Layer& layer) const;

    void UpdateLayer(Layer& layer, float seconds);
    void Advance(const Layer& layer, Playing& playing, float seconds);
    bool IsMet(const AnimatorTransition& transition, const Playing& playing) const;
    void Begin(Layer& layer, const AnimatorTransition& transition);
    void Interrupt(Layer& layer, const AnimatorState& target);

    void Enter(const Layer& layer, Playing playing);
    // Leaves the state, and the machines around it except those that contain `staying` or `coming`.
    void Leave(
        const Layer& layer, Playing playing, const AnimatorState* staying, const AnimatorState* coming = nullptr);
    int32_t IndexOf(const Layer& layer) const { return static_cast<int32_t>(&layer - _layers.data()); }
    const Behaviours& BehavioursOf(const AnimatorState& state) const { return (*_behaviours)[state.index]; }
    const Behaviours& BehavioursOf(const AnimatorMachine& machine) const {
        return (*_behaviours)[_graph.states.size() + machine.index];
    }
    template<class F> void ForEachBehaviour(const Behaviours& behaviours, F&& call);

    void FindPose();
    void MixPose();
    void MixLayer(Layer& layer);
    RootMotion MixRootMotion() const;

    Animator& _animator;
    const AnimatorController& _controller;
    const AnimatorController::Graph& _graph;
    std::shared_ptr<std::vector<Behaviours>> _behaviours;
    std::shared_ptr<Pose> _pose;
    std::vector<double> _parameters;
    std::vector<Layer> _layers;
    std::vector<float> _values; // of the controller's tracks
    std::vector<const AnimationEvent*> _events;
    bool _isSettled = false; // nothing changes until something is asked for
    bool _hasEnded = false;
};

} // namespace Engine
