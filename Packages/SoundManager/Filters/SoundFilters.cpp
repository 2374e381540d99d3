#include "SoundManager/Filters/SoundFilters.h"

#include "Audio/AudioListener.h"
#include "Scene/SceneObject.h"

namespace Kvd::SoundManager {

FixedFilter::~FixedFilter() {
    if (!_filter) return;
    _filter->enabled(false); // it stays on its object until the frame ends
    _filter->Destroy();
}

void FixedFilter::Attach(SceneObject& sourceObject) {
    _filter = &sourceObject.AddComponent<AudioFilter>();
    _filter->kind = _kind;
    _filter->cutoff = _cutoffFrequency;
    _filter->resonance = _resonanceQ;
}

void DynamicLowPassFilter::Attach(SceneObject& sourceObject) {
    FixedFilter::Attach(sourceObject);
    AnimateFrequency();
}

void DynamicLowPassFilter::OnSourcePlay() {
    AnimateFrequency();
    _animateFrequency.Start();
}

void DynamicLowPassFilter::AnimateFrequency() {
    if (!_filter) return;
    const AudioListener* listener = AudioListener::Current();
    const Vector3 position = _filter->Object().transform.position();
    _filter->cutoff =
        _cutoffByDistance.Evaluate(listener ? Distance(listener->Object().transform.position(), position) : 0);
}

} // namespace Kvd::SoundManager
