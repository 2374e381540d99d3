#include "FrametimeAnalyzer/FrametimeFiller.h"

#include "Scene/Application.h"

namespace Kvd::FrametimeAnalyzer::Internal {

FrametimeFiller& FrametimeFiller::Create(int32_t bufferLength) {
    auto& filler = Application::Get().LastingScene().Add("FrametimeFiller").AddComponent<FrametimeFiller>();
    filler._capacity = bufferLength / 4;
    return filler;
}

void FrametimeFiller::BeginSample() {
    _samples.clear();
    _position = 0;
    _isFilling = true;
    _isOverflow = false;
}

void FrametimeFiller::Update() {
    if (!_isFilling || _capacity <= 0) return;
    if (_position == _capacity) {
        _position = 0;
        if (!std::exchange(_isOverflow, true)) onOverflow.OnNext();
    }
    const float duration = Application::Get().GetTime().unscaledDelta;
    if (_isOverflow)
        _samples[_position] = duration;
    else
        _samples.push_back(duration);
    _position++;
}

} // namespace Kvd::FrametimeAnalyzer::Internal
