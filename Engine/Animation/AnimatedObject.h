#pragma once
#include "Animation/AnimationClip.h"
#include "Scene/SceneObject.h"

namespace Engine {

// A component that is notified after an animation has written its members.
struct IAnimated {
    virtual void Animated() = 0;

protected:
    ~IAnimated() = default;
};

// Binds tracks to the members of an object and its descendants once, then reads and writes them together as numbers in
// track order. Missing or destroyed targets are skipped.
class AnimatedObject {
public:
    AnimatedObject(const SceneObject& root, std::span<const AnimationTrack* const> tracks);

    void Read(std::span<float> values) const;
    // The values may be those of the last call: what others have changed since then is written again.
    void Write(std::span<const float> values, bool areNew = true);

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
        // Transform and angles that an angle track wrote last; a quaternion can't give the angles back.
        Transform* turned = nullptr;
        std::array<int32_t, 3> angleIndices = {-1, -1, -1}; // among all values; -1 for an axis without a track
        std::array<float, 3> angles = {};
        Quaternion rotation = {};

        void Turn(std::span<const float> values);
    };

    static void Write(const Value& value, void* to, float number);
    void Add(const SceneObject& root, const AnimationTrack& track, size_t index);

    std::vector<Target> _targets;
    std::vector<Handle<IAnimated>> _listeners;
};

// Returns true for floating-point numbers, integers, bools and enumerations.
bool IsNumber(const Type& type);
double ReadNumber(const Type& type, const void* from);
void WriteNumber(const Type& type, void* to, double number);

} // namespace Engine
