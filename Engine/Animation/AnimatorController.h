#pragma once
#include "Animation/AnimationClip.h"
#include "Animation/StateBehaviour.h"

namespace Engine {

enum class AnimatorParameterType { Trigger, Bool, Int, Float };
DESCRIBED(AnimatorParameterType)

// A value that transition conditions test. A trigger is a bool that the transition resets.
struct AnimatorParameter {
    String name;
    AnimatorParameterType type = AnimatorParameterType::Float;
    double value = 0; // at first
};
DESCRIBED(AnimatorParameter)

enum class Comparison : uint8_t { NotEqual, Equal, Greater, Less };
DESCRIBED(Comparison)

// ["isVisible"] is met when the parameter is true, ["ammo", "Less", 3] when it is below 3.
struct AnimatorCondition {
    String parameter;
    Comparison comparison = Comparison::NotEqual;
    double value = 0;

    int32_t index = -1; // of the parameter
};
DESCRIBED(AnimatorCondition)

struct AnimatorState;

struct AnimatorTransition {
    String to; // a state or machine beside this one or further out, or "Machine.State"
    List<AnimatorCondition> when;
    // The place in the state's clip, from 0 to 1, where it may be left. Without one it is left at any time, or without
    // conditions at the end.
    std::optional<float> exitTime;
    // Length of the transition in seconds. Meanwhile the transitions of the target state, and those from any state, can
    // interrupt it.
    float duration = 0;

    const AnimatorState* target = nullptr;
};
DESCRIBED(AnimatorTransition)

struct AnimatorMachine;

struct AnimatorState {
    String name, tag;
    Handle<AnimationClip> clip; // without one it is over at once
    float speed = 1;
    String speedParameter; // a further factor
    List<std::unique_ptr<StateBehaviour>> behaviours;
    List<AnimatorTransition> transitions;

    const AnimatorMachine* machine = nullptr;
    int32_t index = -1; // among all states of the controller
    int32_t speedIndex = -1;
    int32_t pathHash = 0, nameHash = 0, tagHash = 0;
    std::vector<const AnimatorTransition*> exits; // those of its machines, outer ones first, then its own
};
DESCRIBED(AnimatorState)

// A state machine. Each layer is one, and its pose is blended over those of the layers before it.
struct AnimatorMachine {
    String name;
    float weight = 1;                     // of a layer
    List<AnimatorState> states;           // the first is where it starts, unless it has only machines
    List<AnimatorMachine> machines;       // within this one
    List<AnimatorTransition> transitions; // from any of its states; to the same one only by a trigger
    List<std::unique_ptr<StateBehaviour>> behaviours;

    const AnimatorMachine* parent = nullptr;
    int32_t index = -1; // among all machines of the controller

    const AnimatorState* Start() const;
    bool Contains(const AnimatorState* state) const;
};
DESCRIBED(AnimatorMachine)

// The parameters, layers and states of an animator. From the content folder:
//
//     {
//       "parameters": [["isVisible", "Bool"], ["fire", "Trigger"], ["fireSpeed", "Float", 1]],
//       "layers": [ {
//         "name": "Base",
//         "states": [
//           { "name": "Hidden", "transitions": [ { "to": "Shown", "when": [["isVisible"]], "duration": 0.2 } ] },
//           { "name": "Shown", "clip": "Animations/Dialog/Shown",
//             "transitions": [ { "to": "Hidden", "when": [["isVisible", "Equal"]] } ] } ] } ]
//     }
//
// or another one with some clips replaced:
//
//     { "original": "Animations/Hands", "overrides": [["Animations/Hands/Shot", "Animations/Axe/Shot"]] }
class AnimatorController final : public EngineObject {
public:
    explicit AnimatorController(const String& path);
    // The fallback for a controller that can't be read: it has no layers.
    AnimatorController() : _graph(std::make_shared<Graph>()) {}

    struct Graph {
        List<AnimatorParameter> parameters;
        List<AnimatorMachine> layers;

        std::vector<const AnimatorState*> states;
        std::vector<const AnimatorMachine*> machines;
        Map<int32_t, int32_t> parameterIndices; // by hash
    };
    struct ClipOverride {
        Handle<AnimationClip> original, replacement;
    };
    // The clip and curves that a state of this controller plays.
    struct Motion {
        const AnimationClip* clip = nullptr;
        std::vector<const Curve*> curves; // for each of the tracks below; nullptr where the clip leaves it alone
    };

    Handle<AnimatorController> original; // the controller whose clips are replaced; none for most
    List<ClipOverride> overrides;

    const Graph& GetGraph() const { return *_graph; }
    const Motion& MotionOf(const AnimatorState& state) const { return _motions[state.index]; }
    // Returns one track for each value that any of its clips drives.
    const std::vector<const AnimationTrack*>& Tracks() const { return _tracks; }
    // Returns each clip that it plays once.
    std::vector<const AnimationClip*> Clips() const;

private:
    void FindMotions();

    std::shared_ptr<const Graph> _graph;
    std::vector<Motion> _motions;
    std::vector<const AnimationTrack*> _tracks;
};
DESCRIBED(AnimatorController)
DESCRIBED(AnimatorController::Graph)
DESCRIBED(AnimatorController::ClipOverride)

} // namespace Engine
