#include "Animation/AnimatedObject.h"

#include "Scene/FindObject.h"
#include "Scene/Instantiate.h"
#include "Types/Numbers.h"

namespace Engine {

bool IsNumber(const Type& type) {
    return type.kind == Kind::Floating || type.kind == Kind::Bool || type.kind == Kind::Integer ||
           type.kind == Kind::Enum;
}

double ReadNumber(const Type& type, const void* from) {
    if (type.kind != Kind::Floating) return type.ReadInteger(from);
    return type.size == sizeof(float) ? *static_cast<const float*>(from) : *static_cast<const double*>(from);
}

void WriteNumber(const Type& type, void* to, double number) {
    if (type.kind == Kind::Bool)
        *static_cast<bool*>(to) = number >= 0.5;
    else if (type.kind != Kind::Floating)
        type.WriteInteger(to, ToIntegerLimited<int64_t>(std::round(number)));
    else if (type.size == sizeof(float))
        *static_cast<float*>(to) = static_cast<float>(number);
    else
        *static_cast<double*>(to) = number;
}

AnimatedObject::AnimatedObject(const SceneObject& root, std::span<const AnimationTrack* const> tracks) {
    for (size_t i = 0; i < tracks.size(); i++)
        if (tracks[i]->type) Add(root, *tracks[i], i);
}

void AnimatedObject::Add(const SceneObject& root, const AnimationTrack& track, size_t index) {
    SceneObject* object = FindObject(root, track.path);
    if (!object) return;
    EngineObject* owner = object;
    void* found = nullptr;
    if (*track.type == TypeOf<SceneObject>())
        found = object;
    else if (*track.type == TypeOf<Transform>())
        found = &object->transform;
    for (const auto& component : object->Components()) {
        if (found) break;
        if (!TypeOf(*component).Is(*track.type)) continue;
        const ExactObject exact = ExactOf(*component);
        found = exact.type->Cast(exact.object, *track.type);
        owner = component.get();
        if (auto* listener = component->As<IAnimated>())
            if (std::ranges::find(_listeners, Handle(listener)) == _listeners.end()) _listeners.push_back(listener);
    }
    if (!found) return;

    auto same = std::ranges::find_if(
        _targets, [&](const Target& target) { return target.object == found && target.member == track.found; });
    if (same == _targets.end()) {
        same = _targets.insert(same, {owner, found, track.found});
        if (track.blend == AnimationTrack::Blend::Angle) {
            same->turned = &object->transform;
            const Vector3 angles = object->transform.localEulerAngles();
            same->angles = {angles.x, angles.y, angles.z};
            same->rotation = object->transform.localRotation();
        }
    }
    std::shared_ptr<void> first;
    if (track.blend == AnimationTrack::Blend::Step) {
        first = track.value->Create();
        const MemberValue value(*track.found, found);
        CopyValue(*track.value, static_cast<const std::byte*>(value.Get()) + track.offset, first.get());
    }
    if (same->turned) same->angleIndices[track.offset / sizeof(float)] = index;
    same->values.push_back({index, track.offset, track.value, first});
}

void AnimatedObject::Read(std::span<float> values) const {
    for (const Target& target : _targets) {
        if (!target.owner) continue;
        const MemberValue member(*target.member, target.object);
        for (const Value& value : target.values)
            values[value.index] =
                value.first ? -1 : ReadNumber(*value.type, static_cast<const std::byte*>(member.Get()) + value.offset);
    }
}

void AnimatedObject::Write(const Value& value, void* to, float number) {
    if (!value.first) return WriteNumber(*value.type, to, number);
    const void* chosen = AnimationTrack::StepValue(number);
    value.type->value->destroy(to);
    value.type->value->copy(to, chosen ? chosen : value.first.get());
}

void AnimatedObject::Target::Turn(std::span<const float> values) {
    const std::array before = angles;
    for (size_t axis = 0; axis < angles.size(); axis++)
        if (angleIndices[axis] >= 0) angles[axis] = values[angleIndices[axis]];
    if (angles != before) rotation = Quaternion::Euler({angles[0], angles[1], angles[2]});
}

void AnimatedObject::Write(std::span<const float> values, bool areNew) {
    for (Target& target : _targets) {
        if (!target.owner) continue;
        if (target.turned) {
            if (areNew) target.Turn(values);
            target.turned->localRotation(target.rotation);
            continue;
        }
        const Member& member = *target.member;
        const auto write = [&](void* member) {
            for (const Value& value : target.values)
                Write(value, static_cast<std::byte*>(member) + value.offset, values[value.index]);
        };
        if (void* data = member.Find(target.object)) {
            write(data);
            continue;
        }
        const ValueOperations& operations = *member.type().value;
        alignas(16) std::byte value[MemberValue::LargestCopy];
        operations.copy(value, MemberValue(member, target.object).Get());
        write(value);
        Guard([&] { member.Set(target.object, value); });
        operations.destroy(value);
    }
    for (const Handle<IAnimated>& listener : _listeners)
        if (IAnimated* component = listener.Get()) Guard([&] { component->Animated(); });
}

} // namespace Engine
