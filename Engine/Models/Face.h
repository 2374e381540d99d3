#pragma once
#include "Scene/Component.h"

#include <random>

namespace Engine {

class Figure;

// Moves the face of the figure beside it, by the blend shapes "blink", "talk" and "wince" of the model. It blinks by
// itself.
class Face final : public Component, public ILateUpdate {
public:
    float blink = 0, talk = 0, wince = 0; // from 0 to 1: the least that is shown of each, for clips
    bool ignoresTimeScale = false;

    // Winces for a moment, unless it has just done so.
    void Wince();
    // Moves the mouth for so many seconds from now on. This also works while the time of the game stands still.
    void Talk(float seconds);

private:
    void Awake() override;
    float NextRandom(float min, float max);
    void OnEnable() override;
    void LateUpdate() override;
    void Show(const String& shape, float amount, float& shown) const;

    Handle<Figure> _figure;
    std::minstd_rand _random; // its own, so that a blink changes nothing in a match that is played again
    float _untilBlink = 0, _winceLeft = 0, _talkLeft = 0, _talked = 0; // seconds
    float _shownBlink = 0, _shownTalk = 0, _shownWince = 0;
};
DESCRIBED(Face)

} // namespace Engine
