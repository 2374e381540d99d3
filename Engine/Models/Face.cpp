#include "Models/Face.h"

#include "Models/Figure.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Face, BASE(Component) FIELDS(blink, talk, wince, ignoresTimeScale))

// In seconds. After a wince none starts for a while, so that rapid fire doesn't keep the eyes shut.
constexpr float BlinkTime = 0.16f, MostTimeBetweenBlinks = 6, WinceTime = 0.35f, TimeBetweenWinces = 0.8f;

void Face::Awake() {
    _figure = Object().GetComponent<Figure>();
    _random.seed(InstanceId());
    _random.discard(5); // the first numbers of neighbouring seeds are alike
}

float Face::NextRandom(float min, float max) { return std::lerp(min, max, _random() / float(std::minstd_rand::max())); }

void Face::OnEnable() {
    _untilBlink = NextRandom(0.0f, MostTimeBetweenBlinks);
    _winceLeft = -TimeBetweenWinces;
    _talkLeft = 0;
}

void Face::Wince() {
    if (_winceLeft <= -TimeBetweenWinces) _winceLeft = WinceTime;
}

void Face::Talk(float seconds) { _talkLeft = std::max(_talkLeft, seconds); }

void Face::LateUpdate() {
    if (!_figure) return;
    const Time& time = Application::Get().GetTime();
    const float step = ignoresTimeScale || _talkLeft > 0 ? time.unscaledDelta : time.delta;
    _winceLeft = std::max(_winceLeft - step, -TimeBetweenWinces);
    _talkLeft = std::max(_talkLeft - step, 0.0f);
    _talked += _talkLeft > 0 ? step : 0;
    _untilBlink -= step;
    if (_untilBlink < -BlinkTime) // now and then twice in a row
        _untilBlink = NextRandom(0, 1) < 0.2f ? 0.1f : NextRandom(1.5f, MostTimeBetweenBlinks);

    // Shut for the middle third of a blink. Syllables differ in length and size.
    const float closing = _untilBlink < 0 ? 1.5f - std::abs(1 + 2 * _untilBlink / BlinkTime) * 1.5f : 0;
    const float pain = std::max(wince, std::clamp(_winceLeft / WinceTime * 2, 0.0f, 1.0f));
    const float speech = _talkLeft > 0 ? std::abs(std::sin(_talked * 13) * std::cos(_talked * 4.7f)) : 0;
    static const String blinkName = "blink", talkName = "talk", winceName = "wince";
    Show(blinkName, std::max({blink, std::min(closing, 1.0f), pain}), _shownBlink);
    Show(talkName, std::max(talk, speech), _shownTalk);
    Show(winceName, pain, _shownWince);
}

void Face::Show(const String& shape, float amount, float& shown) const {
    if (std::exchange(shown, amount) != amount) _figure->blendShapeWeights.Set(shape, amount * 100);
}

} // namespace Engine
