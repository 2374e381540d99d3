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

// What tracks drive in an object and those below it: found once, then read and written together, as numbers in the
// order of the tracks. What isn't there, or not any more, is left out.
class AnimatedObject {
public:
    AnimatedObject(const SceneObject& root, std::span<const AnimationTrack* const> tracks);

    void Read(std::span<float> values) const;
    void Write(std::span<const float> values);

private:
    struct Value {
        size_t index; // among all
        int32_t offset;
        const Type* type;
        std::shared_ptr<const void> first; // of one that is driven by steps
    };
    struct Target {
        Handle<EngineObject> owner;
        void* object; // as the class that has the member
        const Member* member;
        std::vector<Value> values;
        // Of angles, which a rotation does not tell apart: its object, and what was written last.
        Transform* turned = nullptr;
        Vector3 angles = {};
        Quaternion rotation = {};
    };

    static void Write(const Value& value, void* to, float number);
    void Add(const SceneObject& root, const AnimationTrack& track, size_t index);

    std::vector<Target> _targets;
    std::vector<Handle<IAnimated>> _listeners;
};

// Floating-point numbers, integers, bools and enumerations.
bool IsNumber(const Type& type);
double ReadNumber(const Type& type, const void* from);
void WriteNumber(const Type& type, void* to, double number);

} // namespace Engine
