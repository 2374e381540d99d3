#pragma once
#include "Animation/AnimationClip.h"
#include "Scene/SceneObject.h"

namespace Engine {

// A component that is told when an animation has written its members.
struct IAnimated {
    virtual void Animated() = 0;

protected:
    ~IAnimated() = default;
};

// The numbers of an object and of those below it that tracks drive: found once, then read and written together, in the
// order of the tracks. What isn't there, or not any more, is left out.
class AnimatedObject {
public:
    AnimatedObject(const SceneObject& root, std::span<const AnimationTrack* const> tracks);

    void Read(std::span<float> values) const;
    void Write(std::span<const float> values);

private:
    struct Number {
        size_t index; // among all
        int32_t offset;
        const Type* type;
    };
    struct Target {
        Handle<EngineObject> owner;
        void* object; // as the class that has the member
        const Member* member;
        std::vector<Number> numbers;
        // Of angles, which a rotation does not tell apart: its object, and what was written last.
        Transform* turned = nullptr;
        Vector3 angles = {};
        Quaternion rotation = {};
    };

    void Add(const SceneObject& root, const AnimationTrack& track, size_t index);

    std::vector<Target> _targets;
    std::vector<Handle<IAnimated>> _listeners;
};

// Floating-point numbers, integers, bools and enumerations.
bool IsNumber(const Type& type);
double ReadNumber(const Type& type, const void* from);
void WriteNumber(const Type& type, void* to, double number);

} // namespace Engine
