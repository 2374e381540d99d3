#include "Animation/AnimatorController.h"

#include "Scene/Application.h"
#include "Scene/AssetReader.h"
#include "Types/Describe.h"

namespace Engine {

using Graph = AnimatorController::Graph;

DESCRIBE(StateBehaviour)
DESCRIBE(AnimatorParameterType, VALUES(Trigger, Bool, Int, Float))
DESCRIBE(AnimatorParameter, FIELDS(name, type, value))
DESCRIBE(Comparison, VALUES(NotEqual, Equal, Greater, Less))
DESCRIBE(AnimatorCondition, FIELDS(parameter, comparison, value))
DESCRIBE(AnimatorTransition, FIELDS(to, when, exitTime, duration))
DESCRIBE(AnimatorState, FIELDS(name, tag, clip, speed, speedParameter, behaviours, transitions))
DESCRIBE(AnimatorMachine, FIELDS(name, weight, states, machines, transitions, behaviours))
DESCRIBE(AnimatorController, FIELDS(original, overrides))
DESCRIBE(AnimatorController::Graph, FIELDS(parameters, layers))
DESCRIBE(AnimatorController::ClipOverride, FIELDS(original, replacement))
static const AssetKind animatorControllerKind{Tag<AnimatorController>()};

namespace {

// Below a machine, by names joined with dots; a machine stands for its first state.
const AnimatorState* FindState(const AnimatorMachine& machine, std::string_view path) {
    const size_t dot = path.find('.');
    const std::string_view name = path.substr(0, dot);
    if (dot == path.npos)
        for (const AnimatorState& state : machine.states)
            if (state.name == name) return &state;
    for (const AnimatorMachine& inner : machine.machines)
        if (inner.name == name) return dot == path.npos ? inner.Start() : FindState(inner, path.substr(dot + 1));
    return nullptr;
}

// Finds what the names in a graph mean.
class GraphReader {
public:
    explicit GraphReader(Graph& graph) : _graph(graph) {}

    void Read() {
        for (const AnimatorParameter& parameter : _graph.parameters)
            _graph.parameterIndices.Add(AnimatorName(parameter.name).hash, _graph.parameterIndices.Count());
        for (AnimatorMachine& layer : _graph.layers) {
            AddMachine(layer, nullptr, layer.name);
            Connect(layer, {});
        }
    }

private:
    void AddMachine(AnimatorMachine& machine, const AnimatorMachine* parent, const String& path) {
        machine.parent = parent;
        machine.index = static_cast<int32_t>(_graph.machines.size());
        _graph.machines.push_back(&machine);
        for (AnimatorState& state : machine.states) {
            state.machine = &machine;
            state.index = static_cast<int32_t>(_graph.states.size());
            state.pathHash = AnimatorName(path + "." + state.name).hash;
            state.nameHash = AnimatorName(state.name).hash;
            state.tagHash = AnimatorName(state.tag).hash;
            if (!state.speedParameter.IsNullOrEmpty()) state.speedIndex = FindParameter(state.speedParameter);
            _graph.states.push_back(&state);
        }
        for (AnimatorMachine& inner : machine.machines) AddMachine(inner, &machine, path + "." + inner.name);
        if (!machine.Start()) throw FormatException("The machine " + path + " has no states.");
    }

    // The exits are those of the machines around.
    void Connect(AnimatorMachine& machine, std::vector<const AnimatorTransition*> exits) {
        Connect(machine.transitions, machine);
        for (const AnimatorTransition& transition : machine.transitions) exits.push_back(&transition);
        for (AnimatorState& state : machine.states) {
            Connect(state.transitions, machine);
            std::ranges::copy_if(exits, std::back_inserter(state.exits), [&](const AnimatorTransition* transition) {
                return transition->target != &state || HasTrigger(*transition);
            });
            for (const AnimatorTransition& transition : state.transitions) state.exits.push_back(&transition);
        }
        for (AnimatorMachine& inner : machine.machines) Connect(inner, exits);
    }

    bool HasTrigger(const AnimatorTransition& transition) const {
        return std::ranges::any_of(transition.when, [&](const AnimatorCondition& condition) {
            return _graph.parameters[condition.index].type == AnimatorParameterType::Trigger;
        });
    }

    void Connect(List<AnimatorTransition>& transitions, const AnimatorMachine& from) {
        for (AnimatorTransition& transition : transitions) {
            for (const AnimatorMachine* machine = &from; machine && !transition.target; machine = machine->parent)
                transition.target = FindState(*machine, transition.to);
            if (!transition.target) throw FormatException("There is no state " + transition.to + ".");
            for (AnimatorCondition& condition : transition.when) condition.index = FindParameter(condition.parameter);
            if (transition.when.Count() == 0 && !transition.exitTime) transition.exitTime = 1;
        }
    }

    int32_t FindParameter(const String& name) const {
        if (const int32_t* index = _graph.parameterIndices.Find(AnimatorName(name).hash)) return *index;
        throw FormatException("There is no parameter " + name + ".");
    }

    Graph& _graph;
};

} // namespace

const AnimatorState* AnimatorMachine::Start() const {
    if (states.Count() > 0) return &states[0];
    return machines.Count() > 0 ? machines[0].Start() : nullptr;
}

bool AnimatorMachine::Contains(const AnimatorState* state) const {
    for (const AnimatorMachine* machine = state ? state->machine : nullptr; machine; machine = machine->parent)
        if (machine == this) return true;
    return false;
}

AnimatorController::AnimatorController(const String& path) {
    const AuthoredFile file = ReadContent(path);
    AssetReader reader(file);
    if (file.Root().Find("original")) {
        reader.ReadInto(file.Root(), TypeOf<AnimatorController>(), this);
        _graph = original->_graph;
    } else {
        const auto graph = std::make_shared<Graph>();
        reader.ReadInto(file.Root(), TypeOf<Graph>(), graph.get());
        try {
            GraphReader(*graph).Read();
        } catch (const Exception& error) {
            file.Fail(file.Root(), error.Message());
        }
        _graph = graph;
    }
    FindMotions();
}

void AnimatorController::FindMotions() {
    for (const AnimatorState* state : _graph->states) {
        Motion& motion = _motions.emplace_back();
        motion.clip = original ? original->MotionOf(*state).clip : state->clip.Get();
        for (const ClipOverride& change : overrides)
            if (change.replacement && change.original.Get() == motion.clip) {
                motion.clip = change.replacement.Get();
                break;
            }
        if (!motion.clip) continue;
        for (const AnimationTrack& track : motion.clip->tracks) {
            const auto same =
                std::ranges::find_if(_tracks, [&](const AnimationTrack* other) { return track.DrivesSameAs(*other); });
            const size_t index = same - _tracks.begin();
            if (same == _tracks.end()) _tracks.push_back(&track);
            motion.curves.resize(std::max(motion.curves.size(), index + 1));
            motion.curves[index] = &track.curve;
        }
    }
    for (Motion& motion : _motions) motion.curves.resize(_tracks.size());
}

std::vector<const AnimationClip*> AnimatorController::Clips() const {
    std::vector<const AnimationClip*> clips;
    for (const Motion& motion : _motions)
        if (motion.clip && std::ranges::find(clips, motion.clip) == clips.end()) clips.push_back(motion.clip);
    return clips;
}

} // namespace Engine
