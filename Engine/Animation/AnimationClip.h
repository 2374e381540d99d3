#pragma once
#include "Types/Any.h"
#include "Types/Curve.h"
#include "Types/Handle.h"
#include "Types/Vector.h"

namespace Engine {

class SceneObject;

// A key of a stepped track: from this time on, the value is this text or asset path.
struct AnimationStep {
    float time = 0; // in seconds
    String value;
};
DESCRIBED(AnimationStep)

// Drives one value of a component or object: a number, a switch or a choice by a curve, a text or an asset by steps.
struct AnimationTrack {
    String path;      // of the object below the animated one, as FindObject reads it
    String component; // its class, SceneObject or Transform; without one, the member is a parameter of the animator
    String member;    // "alpha", "anchoredPosition.x"
    Curve curve;      // of seconds
    List<AnimationStep> steps;

    // Resolved from the names when the clip is read.
    const Type* type = nullptr; // of the component; nullptr for a parameter
    const Member* found = nullptr;
    int32_t offset = 0; // of the value in the member's
    const Type* value = nullptr;
    enum class Blend : uint8_t { Straight, Angle, Step } blend = Blend::Straight;

    // Resolves the names. Throws a FormatException that says what is wrong with them.
    void FindMember();
    bool DrivesSameAs(const AnimationTrack& other) const;
    // Interpolates between two values of the curve. Angles, in degrees, take the shorter way; steps don't interpolate.
    float Mix(float from, float to, float t) const;
    // Returns the step value that a number of the curve stands for; nullptr below 0.
    static const void* StepValue(float number);
};
DESCRIBED(AnimationTrack)

// Calls the actions of this name of the animated object's components.
struct AnimationEvent {
    float time = 0; // in seconds
    String name;
    Any argument; // a number, a bool or a text; may be left out

    // An exception in an action is reported, not thrown.
    void Call(const SceneObject& object) const;
};
DESCRIBED(AnimationEvent)

// Root motion: a displacement in the character's own space, and a yaw in degrees.
struct RootStep {
    Vector3 position;
    float yaw = 0;
};

struct RootCurves {
    Curve x, y, z, yaw;

    bool IsEmpty() const { return x.keys.Count() + y.keys.Count() + z.keys.Count() + yaw.keys.Count() == 0; }
    RootStep Evaluate(float seconds) const;
};
DESCRIBED(RootCurves)

// An animation clip. From the content folder:
//
//     {
//       "loops": false,
//       "tracks": [
//         { "path": "Window", "component": "CanvasGroup", "member": "alpha", "curve": { "keys": [[0, 0], [0.2, 1]] } },
//         { "path": "Lid", "component": "Transform", "member": "localEulerAngles.x", "curve": { … } },
//         { "component": "Image", "member": "sprite", "steps": [[0, "Sprites/Lock"], [0.5, "Sprites/Key"]] } ],
//       "events": [[0.2, "OnShown"], [0.2, "PlaySfx", "Open"]]
//     }
//
// A path that starts with "Clips/" names a clip of the model files instead; see PoseClip.h.
class AnimationClip final : public EngineObject {
public:
    explicit AnimationClip(const String& path);
    // The fallback for a clip that can't be read: nothing moves.
    AnimationClip() = default;

    String name;      // the last part of its path
    float length = 0; // in seconds; if it isn't written, up to the last key or event
    bool loops = false;
    // How many poses an Animation shows in a second; 0 is one in each frame. A large picture that moves slowly needs
    // fewer, and the screen rests in between.
    float posesPerSecond = 0;
    List<AnimationTrack> tracks;
    List<AnimationEvent> events;
    RootCurves root; // what moves a character along, instead of its parts

    // Times are in passes through the clip, from 0 to 1 for the first one.
    float SecondsAt(double time) const;
    RootStep RootBetween(double from, double to) const;
    // Appends each event between the two times once.
    void FindEvents(double from, double to, std::vector<const AnimationEvent*>& found) const;

    // Returns the average velocity of the root motion, in metres per second.
    Vector3 AverageVelocity() const;
};
DESCRIBED(AnimationClip)

} // namespace Engine
