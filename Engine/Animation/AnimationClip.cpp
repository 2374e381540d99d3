#include "Animation/AnimationClip.h"

#include "Animation/AnimatedObject.h"
#include "Animation/PoseClip.h"
#include "Scene/Application.h"
#include "Scene/AssetReader.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(AnimationStep, FIELDS(time, value))
DESCRIBE(AnimationTrack, FIELDS(path, component, member, curve, steps))
DESCRIBE(AnimationEvent, FIELDS(time, name, argument))
DESCRIBE(RootCurves, FIELDS(x, y, z, yaw))
DESCRIBE(AnimationClip, FIELDS(length, loops, posesPerSecond, tracks, events, root))
static const AssetKind animationClipKind{Tag<AnimationClip>()};

namespace {

// The values of the steps of all clips. The curve of a track with steps holds indices into this list, so that it is
// evaluated like any other curve.
std::vector<OwnedValue>& StepValues() {
    static auto& values = *new std::vector<OwnedValue>;
    return values;
}

void ReadSteps(AnimationTrack& track) {
    constexpr float atOnce = std::numeric_limits<float>::infinity();
    const Type& type = *track.value;
    track.curve.keys = {{0, -1, atOnce, atOnce}}; // as it was at first
    for (const auto& [time, text] : track.steps) {
        OwnedValue value = type.Create();
        if (type.kind == Kind::Text)
            *static_cast<String*>(value.get()) = text;
        else if (text != nullptr)
            type.Refer(value.get(), Application::Get().GetAssets().Get(type.element(), text));
        track.curve.keys.Add({time, static_cast<float>(StepValues().size()), atOnce, atOnce});
        StepValues().push_back(std::move(value));
    }
    track.blend = AnimationTrack::Blend::Step;
}

void ResolveTrack(AnimationTrack& track) {
    if (track.component.IsNullOrEmpty()) return;
    track.type = FindType(track.component);
    if (!track.type || !(track.type->Is(TypeOf<Component>()) || track.type->Is(TypeOf<SceneObject>()) ||
                           track.type->Is(TypeOf<Transform>())))
        throw FormatException("There is no component " + track.component + ".");

    const Type* type = track.type;
    for (const String& name : track.member.Split(".")) {
        const Member* member = type->FindMember(name);
        if (!member || !member->CanBeSet() || (track.found && member->offset < 0))
            throw FormatException(type->name + " has no member " + name + " that can be animated.");
        if (track.found)
            track.offset += member->offset;
        else
            track.found = member;
        type = &member->type();
    }
    const Type& whole = track.found->type();
    const bool canCopy = whole.value->copy && whole.size <= MemberValue::LargestCopy;
    const bool hasSteps = !track.steps.IsEmpty();
    const bool isStepped = type->kind == Kind::Text || (type->kind == Kind::Handle && AssetKind::Find(type->element()));
    if (!(hasSteps ? isStepped : IsNumber(*type)) || !(track.found->offset >= 0 || canCopy))
        throw FormatException(track.component + "." + track.member + " is nothing that this track can drive.");
    track.value = type;
    if (hasSteps) return ReadSteps(track);
    static const Member* const angles = TypeOf<Transform>().FindMember("localEulerAngles");
    if (track.found == angles) track.blend = AnimationTrack::Blend::Angle;
}

float LengthOf(const AnimationClip& clip) {
    float length = 0;
    const auto add = [&](const Curve& curve) {
        if (curve.keys.Count() > 0) length = std::max(length, curve.keys.Last().time);
    };
    for (const AnimationTrack& track : clip.tracks) add(track.curve);
    for (const Curve* curve : {&clip.root.x, &clip.root.y, &clip.root.z, &clip.root.yaw}) add(*curve);
    for (const AnimationEvent& event : clip.events) length = std::max(length, event.time);
    return length;
}

void CallAction(const AnimationEvent& event, Component& component) {
    const Action* action = TypeOf(component).FindAction(event.name);
    if (!action) return;
    void* receiver = ExactOf(component).object;
    if (!action->argument) return action->Call(receiver);

    const Type& type = action->argument();
    const OwnedValue value = type.Create();
    const String* text = event.argument.As<String>();
    const std::optional<int64_t> choice = text && type.kind == Kind::Enum ? type.ValueOf(*text) : std::nullopt;
    if (text && type.kind == Kind::Text)
        *static_cast<String*>(value.get()) = *text;
    else if (choice)
        type.WriteInteger(value.get(), *choice);
    else if (!text && !event.argument.IsNull() && IsNumber(type))
        WriteNumber(type, value.get(), ReadNumber(event.argument.GetType(), event.argument.Data()));
    else if (!event.argument.IsNull())
        throw FormatException("The event " + event.name + " has an argument that is no " + type.name + ".");
    action->Call(receiver, value.get());
}

} // namespace

void AnimationTrack::FindMember() { ResolveTrack(*this); }

bool AnimationTrack::DrivesSameAs(const AnimationTrack& other) const {
    return found == other.found && offset == other.offset && type == other.type && path == other.path &&
           (type || member == other.member);
}

float AnimationTrack::Mix(float from, float to, float t) const {
    switch (blend) {
    case Blend::Straight: return from + (to - from) * t;
    case Blend::Angle: return from + std::remainder(to - from, 360.0f) * t;
    case Blend::Step: return t < 0.5f ? from : to;
    }
    return to;
}

const void* AnimationTrack::StepValue(float number) {
    return number < 0 ? nullptr : StepValues()[static_cast<size_t>(number)].get();
}

void AnimationEvent::Call(const SceneObject& object) const {
    const auto& components = object.Components();
    const Handle<const SceneObject> living = &object;
    for (size_t i = 0; living && i < components.size(); i++) Guard([&] { CallAction(*this, *components[i]); });
}

RootStep RootCurves::Evaluate(float seconds) const {
    return {{x.Evaluate(seconds), y.Evaluate(seconds), z.Evaluate(seconds)}, yaw.Evaluate(seconds)};
}

AnimationClip::AnimationClip(const String& path) : name(path.Substring(path.LastIndexOf("/") + 1)) {
    if (path.StartsWith("Clips/")) {
        ReadPoseClip(name, *this);
        return;
    }
    const AuthoredFile file = ReadContent(path);
    AssetReader(file).ReadInto(file.Root(), TypeOf<AnimationClip>(), this);
    for (int32_t i = 0; i < tracks.Count(); i++) {
        try {
            tracks[i].FindMember();
            if (!std::ranges::is_sorted(tracks[i].curve.keys, {}, &CurveKey::time))
                throw FormatException("The keys of a curve must be in order of time.");
        } catch (const FormatException& error) {
            file.Fail(file.Root().Find("tracks")->items[i], error.Message());
        }
    }
    const AuthoredValue* written = file.Root().Find("length");
    if (!written) length = LengthOf(*this);
    if (length < 0) file.Fail(*written, "A length can't be negative.");
}

float AnimationClip::SecondsAt(double time) const {
    return static_cast<float>(loops ? time - std::floor(time) : time) * length;
}

RootStep AnimationClip::RootBetween(double from, double to) const {
    const RootStep start = root.Evaluate(SecondsAt(from)), end = root.Evaluate(SecondsAt(to));
    RootStep step = {end.position - start.position, end.yaw - start.yaw};
    if (const float passes = loops ? static_cast<float>(std::floor(to) - std::floor(from)) : 0; passes != 0) {
        const RootStep first = root.Evaluate(0), last = root.Evaluate(length);
        step.position += (last.position - first.position) * passes;
        step.yaw += (last.yaw - first.yaw) * passes;
    }
    return step;
}

void AnimationClip::FindEvents(double from, double to, std::vector<const AnimationEvent*>& found) const {
    for (const AnimationEvent& event : events) {
        const double t = length > 0 ? event.time / length : 0;
        // One at the very end comes with the end; when the clip loops, before the next pass.
        const bool isPassed = loops ? std::ceil(to - t) > std::max(std::ceil(from - t), 0.0)
                                    : from < to && from <= t && (t < to || to >= 1);
        if (isPassed) found.push_back(&event);
    }
}

Vector3 AnimationClip::AverageVelocity() const {
    return length > 0 ? (root.Evaluate(length).position - root.Evaluate(0).position) / length : Vector3();
}

} // namespace Engine
