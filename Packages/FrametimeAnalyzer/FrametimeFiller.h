#pragma once
#include "Scene/SceneObject.h"
#include "Streams/Subject.h"

namespace Kvd::FrametimeAnalyzer::Internal {

// Records how long each frame takes, in seconds of unscaled time. When its buffer is full, the newest take the places
// of the oldest.
class FrametimeFiller final : public Component, public IUpdate {
public:
    // Makes the filler on an object of its own that outlives its scene. Each frame takes four bytes of the buffer.
    static FrametimeFiller& Create(int32_t bufferLength);

    void BeginSample();
    void EndSample() { _isFilling = false; }

    bool isFilling() const { return _isFilling; }
    int32_t frameCount() const { return _samples.size(); }
    const std::vector<float>& GetSample() const { return _samples; }

    // The buffer is full: emits before the first frame of a sample is lost.
    Subject<> onOverflow;

private:
    void Update() override;

    int32_t _capacity = 0, _position = 0;
    std::vector<float> _samples;
    bool _isFilling = false, _isOverflow = false;
};

} // namespace Kvd::FrametimeAnalyzer::Internal
