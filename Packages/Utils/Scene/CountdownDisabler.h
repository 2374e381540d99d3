#pragma once
#include "Scene/Component.h"

namespace UI::Utils {

// Switches its object off after a while. Not used by the game.
class CountdownDisabler : public Component, public IUpdate {
public:
    float duration = 0; // in seconds

    void Update() override;

protected:
    void OnEnable() override { _time = duration; }

private:
    float _time = 0; // that is left
};
DESCRIBED(CountdownDisabler)

} // namespace UI::Utils
