#pragma once
#include "Animation/AnimatedObject.h"
#include "Animation/Animator.h"
#include "Cameras/CameraBrain.h"
#include "Timeline/Track.h"

// The engine's own kinds of tracks.
namespace Engine {

// Keeps its object active exactly while one of its clips plays.
class ActivationTrack final : public ClipTrack<TimelineClip, SceneObject> {
    void Evaluate(double time, std::span<const float> weights) override;
    void End() override;
};
DESCRIBED(ActivationTrack)

struct AnimationTimelineClip final : TimelineClip {
    Handle<AnimationClip> clip; // it repeats if it loops
    // The last pose stays after the end, also when the clip was skipped. A playing animator overwrites it.
    bool holds = false;
};
DESCRIBED(AnimationTimelineClip)

// Poses the object of an animator, over the animator's own pose as far as the weights say. It calls no clip events.
class AnimationClipTrack final : public ClipTrack<AnimationTimelineClip, Animator> {
    struct Playing {
        float weight = 0;
        std::unique_ptr<AnimatedObject> posed;
        bool isOver = false;
    };

    void Begin() override;
    void Evaluate(double time, std::span<const float> weights) override;
    void Pose() override;
    void End() override;
    void Apply(int32_t index, double time, float weight);

    std::vector<Playing> _playing;
    double _time = 0;
};
DESCRIBED(AnimationClipTrack)

struct CameraShot final : TimelineClip {
    String camera; // the path of a VirtualCamera below the director's object
};
DESCRIBED(CameraShot)

// Makes a brain show its shots. Overlapping shots blend into each other; a single one blends with the usual camera.
class CameraTrack final : public ClipTrack<CameraShot, CameraBrain> {
    void Prepare() override;
    void Evaluate(double time, std::span<const float> weights) override;
    void End() override;

    std::vector<Handle<VirtualCamera>> _cameras;
    bool _isShowing = false;
};
DESCRIBED(CameraTrack)

struct Signal final : TimelineClip {
    Signal() { duration = 0; }

    String method; // an action of the receiver's components
};
DESCRIBED(Signal)

// Calls each signal once when the time has reached it, also by a jump. An unbound track calls the director's object.
class SignalTrack final : public ClipTrack<Signal, SceneObject> {
    void Begin() override { _reached = -1; }
    void Evaluate(double time, std::span<const float> weights) override;

    double _reached = -1;
};
DESCRIBED(SignalTrack)

} // namespace Engine
