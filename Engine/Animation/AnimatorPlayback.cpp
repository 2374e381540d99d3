#include "Animation/AnimatorPlayback.h"

#include "Scene/Instantiate.h"

namespace Engine {

namespace {

RootStep Mix(const RootStep& from, const RootStep& to, float t) {
    return {from.position + (to.position - from.position) * t, from.yaw + (to.yaw - from.yaw) * t};
}

} // namespace

AnimatorPlayback::AnimatorPlayback(
    Animator& animator, const AnimatorController& controller, const AnimatorPlayback* previous)
    : _animator(animator), _controller(controller), _graph(controller.GetGraph()), _values(controller.Tracks().size()) {
    for (const AnimatorParameter& parameter : _graph.parameters) _parameters.push_back(parameter.value);
    for (const AnimatorMachine& layer : _graph.layers)
        _layers.push_back({.machine = &layer, .weight = layer.weight, .current = {layer.Start()}});

    if (previous && &previous->_controller == &controller) {
        _behaviours = previous->_behaviours;
        _pose = previous->_pose;
        return;
    }
    _behaviours = std::make_shared<std::vector<Behaviours>>();
    const auto copy = [&](const Behaviours& original) {
        CopyValue(TypeOf<Behaviours>(), &original, &_behaviours->emplace_back());
    };
    for (const AnimatorState* state : _graph.states) copy(state->behaviours);
    for (const AnimatorMachine* machine : _graph.machines) copy(machine->behaviours);
}

void AnimatorPlayback::Update(float seconds) {
    if (!_pose) FindPose();
    RootMotion motion;
    const bool isNew = !_isSettled;
    if (isNew) {
        _isSettled = true;
        for (Layer& layer : _layers) UpdateLayer(layer, seconds);
        for (const Layer& layer : _layers) _isSettled = _isSettled && IsSettled(layer);
        if (_hasEnded) return;
        MixPose();
        if (_animator.moved.HasObservers()) motion = MixRootMotion();
    }
    std::shared_ptr(_pose)->object.Write(_values, isNew);
    if (!_hasEnded) Guard([&] { _animator.moved.OnNext(motion); });
    for (const AnimationEvent* event : std::exchange(_events, {}))
        if (!_hasEnded) event->Call(_animator.Object());
}

void AnimatorPlayback::End() {
    for (const Layer& layer : _layers) {
        if (layer.next.state) Leave(layer, layer.next, layer.current.state);
        Leave(layer, layer.current, nullptr);
    }
    _hasEnded = true;
}

void AnimatorPlayback::RestorePose() {
    if (const auto pose = std::exchange(_pose, nullptr)) pose->object.Write(pose->first);
}

void AnimatorPlayback::Play(AnimatorName name, int32_t index, float time) {
    if (!FindLayer(index)) return;
    Layer& layer = _layers[index];
    const auto found = std::ranges::find_if(_graph.states, [&](const AnimatorState* state) {
        return (name.hash == state->nameHash || name.hash == state->pathHash) && layer.machine->Contains(state);
    });
    if (found == _graph.states.end()) return;
    _isSettled = false;
    const Playing start{*found, time};
    if (layer.next.state == *found) {
        layer.next = start;
        return;
    }
    if (layer.next.state) Leave(layer, layer.next, layer.current.state);
    layer.next = {};
    // A behaviour of the state that is left may play another one.
    for (const AnimatorState* left = nullptr; left != layer.current.state && layer.current.state != *found;) {
        left = layer.current.state;
        Leave(layer, layer.current, *found);
    }
    if (std::exchange(layer.current, start).state == *found) return;
    layer.isEntered = true;
    Enter(layer, start);
}

double AnimatorPlayback::Get(AnimatorName parameter) const {
    const int32_t* index = _graph.parameterIndices.Find(parameter.hash);
    return index ? _parameters[*index] : 0;
}

void AnimatorPlayback::Set(AnimatorName parameter, double value) {
    const int32_t* index = _graph.parameterIndices.Find(parameter.hash);
    if (!index) return;
    switch (_graph.parameters[*index].type) {
    case AnimatorParameterType::Trigger:
    case AnimatorParameterType::Bool: value = value != 0; break;
    case AnimatorParameterType::Int: value = std::trunc(value); break;
    case AnimatorParameterType::Float: break;
    }
    if (std::exchange(_parameters[*index], value) != value) _isSettled = false;
}

void AnimatorPlayback::LayerWeight(int32_t layer, float weight) {
    if (!FindLayer(layer)) return;
    if (std::exchange(_layers[layer].weight, weight) != weight) _isSettled = false;
}

AnimatorStateInfo AnimatorPlayback::InfoOf(const Playing& playing) const {
    const AnimatorState& state = *playing.state;
    const AnimationClip* clip = ClipOf(playing);
    return {state.pathHash, state.nameHash, state.tagHash, clip, static_cast<float>(playing.time),
        clip ? clip->length / std::abs(state.speed) : 0, Loops(playing)};
}

double AnimatorPlayback::SpeedOf(const AnimatorState& state) const {
    return state.speedIndex < 0 ? state.speed : state.speed * _parameters[state.speedIndex];
}

bool AnimatorPlayback::IsSettled(const Layer& layer) const {
    const Playing& playing = layer.current;
    if (layer.next.state || playing.fadeLeft > 0 || playing.state->behaviours.Count() > 0) return false;
    const double speed = SpeedOf(*playing.state);
    if (!ClipOf(playing) || speed == 0) return true;
    return !Loops(playing) && playing.time == (speed > 0 ? 1 : 0);
}

void AnimatorPlayback::UpdateLayer(Layer& layer, float seconds) {
    if (!std::exchange(layer.isEntered, true)) Enter(layer, layer.current);
    Advance(layer, layer.current, seconds);
    if (layer.next.state) {
        Advance(layer, layer.next, seconds);
        layer.progress += std::abs(seconds) / layer.duration;
    }
    // A running transition is interrupted by the exits of the state that it leads to.
    const Playing& source = layer.next.state ? layer.next : layer.current;
    const auto& exits = source.state->exits;
    const auto met = std::ranges::find_if(exits, [&](auto* exit) { return IsMet(*exit, source); });
    if (met != exits.end()) Begin(layer, **met);
    if (layer.next.state && layer.progress >= 1) {
        Leave(layer, layer.current, layer.next.state);
        if (layer.next.state) layer.current = std::exchange(layer.next, {});
        _isSettled = false;
    }

    for (const Playing playing : {layer.current, layer.next})
        if (playing.state)
            ForEachBehaviour(BehavioursOf(*playing.state), [&](StateBehaviour& behaviour) {
                if (behaviour._isInside) behaviour.StateUpdated(_animator, InfoOf(playing), IndexOf(layer));
            });
}

void AnimatorPlayback::Advance(const Layer& layer, Playing& playing, float seconds) {
    playing.before = playing.time;
    playing.fadeLeft = std::max(playing.fadeLeft - std::abs(seconds), 0.0f);
    const AnimationClip* clip = ClipOf(playing);
    if (clip && clip->length > 0) {
        const double step = seconds * SpeedOf(*playing.state) / clip->length;
        playing.time += std::isfinite(step) ? step : 1;
        if (!clip->loops) playing.time = std::clamp(playing.time, 0.0, 1.0);
    } else {
        playing.time = 1;
    }
    if (clip && layer.weight > 0) clip->FindEvents(playing.before, playing.time, _events);
}

bool AnimatorPlayback::IsMet(const AnimatorTransition& transition, const Playing& playing) const {
    if (transition.exitTime) {
        const double exit = *transition.exitTime;
        if (playing.time < (Loops(playing) ? exit : std::min(exit, 1.0))) return false;
        // A loop may be left each time that it comes by.
        if (Loops(playing) && std::floor(playing.time - exit) == std::floor(playing.before - exit)) return false;
    }
    return std::ranges::all_of(transition.when, [&](const AnimatorCondition& condition) {
        const double value = _parameters[condition.index];
        switch (condition.comparison) {
        case Comparison::NotEqual: return value != condition.value;
        case Comparison::Equal: return value == condition.value;
        case Comparison::Greater: return value > condition.value;
        case Comparison::Less: return value < condition.value;
        }
        return false;
    });
}

void AnimatorPlayback::Begin(Layer& layer, const AnimatorTransition& transition) {
    _isSettled = false;
    for (const AnimatorCondition& condition : transition.when)
        if (_graph.parameters[condition.index].type == AnimatorParameterType::Trigger) _parameters[condition.index] = 0;
    // A transition from a state to itself only restarts its clip, over the fading pose at which it cut the clip short.
    Playing& source = layer.next.state ? layer.next : layer.current;
    if (transition.target == source.state) {
        source = {.state = source.state,
            .cutAt = source.time,
            .fadeLeft = transition.duration,
            .fadeDuration = transition.duration};
        return;
    }
    layer.interruptedPose.clear();
    if (layer.next.state) Interrupt(layer, *transition.target);
    layer.blendedPose.clear();
    if (layer.current.state == transition.target) return; // a behaviour has played it meanwhile
    layer.next = {transition.target};
    layer.duration = transition.duration;
    layer.progress = transition.duration > 0 ? 0 : 1;
    Enter(layer, layer.next);
}

// Ends the running transition, so that one state is left to blend from.
void AnimatorPlayback::Interrupt(Layer& layer, const AnimatorState& target) {
    layer.interruptedPose.swap(layer.blendedPose);
    if (layer.progress >= 1) layer.interruptedPose.clear();
    if (layer.progress >= 1 || &target == layer.current.state) std::swap(layer.current, layer.next);
    const Playing left = std::exchange(layer.next, {});
    Leave(layer, left, layer.current.state, &target);
}

void AnimatorPlayback::Enter(const Layer& layer, Playing playing) {
    for (const AnimatorMachine* machine = playing.state->machine; machine; machine = machine->parent)
        ForEachBehaviour(BehavioursOf(*machine), [&](StateBehaviour& behaviour) {
            if (!std::exchange(behaviour._isInside, true)) behaviour.MachineEntered(_animator);
        });
    ForEachBehaviour(BehavioursOf(*playing.state), [&](StateBehaviour& behaviour) {
        if (!std::exchange(behaviour._isInside, true))
            behaviour.StateEntered(_animator, InfoOf(playing), IndexOf(layer));
    });
}

void AnimatorPlayback::Leave(
    const Layer& layer, Playing playing, const AnimatorState* staying, const AnimatorState* coming) {
    ForEachBehaviour(BehavioursOf(*playing.state), [&](StateBehaviour& behaviour) {
        if (std::exchange(behaviour._isInside, false)) behaviour.StateLeft(_animator, InfoOf(playing), IndexOf(layer));
    });
    for (const AnimatorMachine* machine = playing.state->machine; machine; machine = machine->parent)
        if (!machine->Contains(staying) && !machine->Contains(coming))
            ForEachBehaviour(BehavioursOf(*machine), [&](StateBehaviour& behaviour) {
                if (std::exchange(behaviour._isInside, false)) behaviour.MachineLeft(_animator);
            });
}

template<class F> void AnimatorPlayback::ForEachBehaviour(const Behaviours& behaviours, F&& call) {
    for (const auto& behaviour : behaviours)
        if (!_hasEnded) Guard([&] { call(*behaviour); });
}

void AnimatorPlayback::FindPose() {
    const std::vector<const AnimationTrack*>& tracks = _controller.Tracks();
    Pose pose{AnimatedObject(_animator.Object(), tracks), std::vector<float>(tracks.size())};
    for (size_t i = 0; i < tracks.size(); i++)
        if (!tracks[i]->type) pose.first[i] = static_cast<float>(Get(tracks[i]->member));
    pose.object.Read(pose.first);
    _pose = std::make_shared<Pose>(std::move(pose));
}

void AnimatorPlayback::MixPose() {
    const std::vector<const AnimationTrack*>& tracks = _controller.Tracks();
    _values = _pose->first;
    for (Layer& layer : _layers)
        if (layer.weight > 0) MixLayer(layer);
    for (size_t i = 0; i < tracks.size(); i++)
        if (!tracks[i]->type)
            if (const int32_t* index = _graph.parameterIndices.Find(AnimatorName(tracks[i]->member).hash))
                if (std::exchange(_parameters[*index], _values[i]) != _values[i]) _isSettled = false;
}

// A track that a state doesn't drive keeps the value of the layers before.
void AnimatorPlayback::MixLayer(Layer& layer) {
    const std::vector<const AnimationTrack*>& tracks = _controller.Tracks();
    const auto sample = [&](const Playing& playing, size_t track, float seconds) -> std::optional<float> {
        const Curve* curve = _controller.MotionOf(*playing.state).curves[track];
        if (!curve) return {};
        const float value = curve->Evaluate(seconds);
        if (playing.fadeLeft <= 0) return value;
        const float cut = curve->Evaluate(ClipOf(playing)->SecondsAt(playing.cutAt));
        return tracks[track]->Mix(value, cut, playing.fadeLeft / playing.fadeDuration);
    };
    const auto secondsOf = [&](const Playing& playing) {
        return playing.state && ClipOf(playing) ? ClipOf(playing)->SecondsAt(playing.time) : 0;
    };
    const float current = secondsOf(layer.current), next = secondsOf(layer.next);
    const bool isBlending = layer.next.state, hasInterrupted = isBlending && !layer.interruptedPose.empty();
    if (isBlending) layer.blendedPose.resize(tracks.size());
    for (size_t i = 0; i < tracks.size(); i++) {
        std::optional<float> value = hasInterrupted ? layer.interruptedPose[i] : sample(layer.current, i, current);
        if (isBlending) {
            const std::optional<float> to = sample(layer.next, i, next);
            if (value || to)
                value = tracks[i]->Mix(value.value_or(_values[i]), to.value_or(_values[i]), layer.progress);
            layer.blendedPose[i] = value;
        }
        if (value) _values[i] = layer.weight >= 1 ? *value : tracks[i]->Mix(_values[i], *value, layer.weight);
    }
}

RootMotion AnimatorPlayback::MixRootMotion() const {
    RootStep step;
    for (const Layer& layer : _layers) {
        const auto sample = [&](const Playing& playing) {
            const AnimationClip* clip = ClipOf(playing);
            return clip && !clip->root.IsEmpty() ? clip->RootBetween(playing.before, playing.time) : step;
        };
        RootStep current = sample(layer.current);
        if (layer.next.state) current = Mix(current, sample(layer.next), layer.progress);
        step = Mix(step, current, std::clamp(layer.weight, 0.0f, 1.0f));
    }
    const Transform& transform = _animator.Object().transform;
    return {
        transform.rotation() * (step.position * transform.localScale()), Quaternion::AngleAxis(step.yaw, {0, 1, 0})};
}

} // namespace Engine
