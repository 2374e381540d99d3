#include "RxMvvm/SecretTapsDetectorService.h"

#include "Diagnostics/Log.h"
#include "Input/Input.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::Utils {

DESCRIBE(SecretTapsDetectorService, BASE(Component) FIELDS(detectionTimeout, tapSequence, rects, onSecretTapsDetected))

void SecretTapsDetectorService::OnEnable() {
    _currentSequenceState = 0;
    _touches.Clear();
    _isValid = ValidateConfig();
}

bool SecretTapsDetectorService::ValidateConfig() const {
    if (tapSequence.IsEmpty() || rects.IsEmpty()) {
        LOG(Error,
            "SecretTapsDetectorService.ValidateConfig() >> invalid config (error #0), check component config of "
            "gameobject '{0}'",
            Object().Path());
        return false;
    }
    for (const int32_t index : tapSequence)
        if (index < 0 || index >= rects.Count()) {
            LOG(Error,
                "SecretTapsDetectorService.ValidateConfig() >> invalid config (error #1), check component config of "
                "gameobject '{0}': rects doesn't contains element with index '{1}'",
                Object().Path(), index);
            return false;
        }
    return true;
}

void SecretTapsDetectorService::Update() {
    if (!_isValid) return;
    const double now = Application::Get().GetTime().unscaled;
    // Two at once are no tap of the sequence, and don't disturb it.
    if (const std::vector<Vector2> taps = CollectTaps(); taps.size() == 1) {
        const bool isNext = rects[tapSequence[_currentSequenceState]].Contains(taps[0]);
        _currentSequenceState = isNext ? _currentSequenceState + 1 : 0;
        _lastTap = now;
    }
    if (now - _lastTap > detectionTimeout) _currentSequenceState = 0;
    if (_currentSequenceState < tapSequence.Count()) return;
    _currentSequenceState = 0;
    onSecretTapsDetected.OnNext();
}

std::vector<Vector2> SecretTapsDetectorService::CollectTaps() {
    const Input& input = Input::Get();
    const double now = Application::Get().GetTime().unscaled;
    std::vector<Vector2> taps;
    for (const Touch& touch : input.Touches()) {
        if (touch.phase == TouchPhase::Began) _touches.Set(touch.fingerId, now);
        if (touch.phase != TouchPhase::Ended) continue;
        const double* began = _touches.Find(touch.fingerId);
        if (began && now - *began <= detectionTimeout && !touch.isCancelled)
            taps.push_back(
                {touch.position.x / input.screen.width, Clamp01(1 - touch.position.y / input.screen.height)});
        _touches.Remove(touch.fingerId);
    }
    return taps;
}

} // namespace Kvd::Utils
