#pragma once
#include "Scene/SceneObject.h"
#include "Types/List.h"

namespace Engine {

class Director;

// A stretch of a track. All times are in seconds.
struct TimelineClip {
    virtual ~TimelineClip() = default;

    double start = 0, duration = 1;
    double blendIn = 0, blendOut = 0; // how long its weight rises at its start and falls at its end
    double clipIn = 0, speed = 1;     // where its content begins, and how fast that plays

    double end() const { return start + duration; }
    // Returns a weight from 0 to 1. It is 0 before the start and from the end on.
    float WeightAt(double time) const;
    // Returns the time within its content.
    double LocalTime(double time) const { return clipIn + (std::clamp(time, start, end()) - start) * speed; }
};
DESCRIBED(TimelineClip)

// One row of a timeline, which drives the object that it is bound to. Weights follow from the time alone, so a jump in
// time needs no special case.
class Track {
public:
    virtual ~Track() = default;

    String name;
    String target; // the path of the object to bind, below the director's object; absent leaves the track unbound
    Handle<EngineObject> bound;

    // Returns the class of the object that it must be bound to.
    virtual const Type& OutputType() const = 0;
    virtual int32_t ClipCount() const = 0;
    virtual const TimelineClip& ClipAt(int32_t index) const = 0;

protected:
    friend class Director;

    Director& director() const { return *_director; }
    // Returns the object at this path below the director's object; throws when there is none.
    SceneObject& Resolve(const String& path) const;

    // Returns what `target` means on this object, or nullptr.
    virtual EngineObject* FindOutput(SceneObject& object) const = 0;
    // Called once when the timeline is loaded. Throws an InvalidDataException for faulty content.
    virtual void Prepare() {}
    // Called for each play, with one weight for each clip in Evaluate. End is called once, however the play ends.
    virtual void Begin() {}
    virtual void Evaluate(double time, std::span<const float> weights) = 0;
    virtual void End() {}
    // Called after the animators of each frame, also while the director is held.
    virtual void Pose() {}

private:
    Director* _director = nullptr;
};
DESCRIBED(Track)

// A track with clips of one class, which is bound to an Output.
template<class Clip, class Output> class ClipTrack : public Track {
public:
    List<Clip> clips;

    const Type& OutputType() const final { return TypeOf<Output>(); }
    int32_t ClipCount() const final { return clips.Count(); }
    const TimelineClip& ClipAt(int32_t index) const final { return clips[index]; }

protected:
    // Returns nullptr while the track is unbound.
    Output* output() const { return dynamic_cast<Output*>(bound.Get()); }
    // Returns the clip with the greatest weight, of equals the first; nullptr when all weights are 0.
    const Clip* Heaviest(std::span<const float> weights) const {
        const auto found = std::ranges::max_element(weights);
        return found != weights.end() && *found > 0 ? &clips[int32_t(found - weights.begin())] : nullptr;
    }

private:
    EngineObject* FindOutput(SceneObject& object) const final {
        if constexpr (std::is_same_v<Output, SceneObject>)
            return &object;
        else if constexpr (std::derived_from<Output, Component>)
            return object.GetComponent<Output>();
        else
            return nullptr;
    }
};

} // namespace Engine
