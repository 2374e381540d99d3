#pragma once
#include "Audio/AudioFilter.h"
#include "SoundManager/Timing/UpdatePump.h"
#include "Types/Curve.h"

namespace Kvd::SoundManager {

// A filter on the object of an audio source. Destroying it removes the filter.
struct ISoundFilter {
    virtual ~ISoundFilter() = default;

    virtual void Attach(SceneObject& sourceObject) = 0;
    virtual void OnSourcePlay() {}
    virtual void OnSourcePause() {}
    virtual void OnSourceStop() {}
};

// A low-pass or high-pass filter with a cutoff in hertz.
class FixedFilter : public ISoundFilter {
public:
    FixedFilter(AudioFilterKind kind, float cutoffFrequency, float resonanceQ)
        : _kind(kind), _cutoffFrequency(cutoffFrequency), _resonanceQ(resonanceQ) {}
    ~FixedFilter() override;

    void Attach(SceneObject& sourceObject) override;

protected:
    Handle<AudioFilter> _filter;

private:
    const AudioFilterKind _kind;
    const float _cutoffFrequency, _resonanceQ;
};

// A low-pass filter whose cutoff follows the distance to the listener while its source plays.
class DynamicLowPassFilter final : public FixedFilter {
public:
    // The curve leads from metres to hertz.
    DynamicLowPassFilter(const Curve& cutoffFrequency, float resonanceQ)
        : FixedFilter(AudioFilterKind::LowPass, 0, resonanceQ), _cutoffByDistance{cutoffFrequency.keys.Clone()} {}

    void Attach(SceneObject& sourceObject) override;
    void OnSourcePlay() override;
    void OnSourcePause() override { _animateFrequency.Stop(); }
    void OnSourceStop() override { _animateFrequency.Stop(); }

private:
    void AnimateFrequency();

    const Curve _cutoffByDistance;
    Internals::FrameCallback _animateFrequency{[this] { AnimateFrequency(); }};
};

} // namespace Kvd::SoundManager
