#pragma once
#include "Hud/Elements/Widgets.h"
#include "Ui/Events.h"

namespace Gameplay::HUD {

// Tells a tap from a long press. The long one is reported while the finger is still down. Not used by the game.
struct ActionButtonWithTapDuration final : Component, IUpdate, IPointerDownHandler, IPointerUpHandler {
    struct Presses {
        bool isClicked = false, isLongTap = false;
    };

    // Returns each press once.
    Presses GetWasPressed() { return std::exchange(_presses, {}); }

    void OnPointerDown(const PointerEvent&) override { _pressedTimeStart = GameTime(); }
    void OnPointerUp(const PointerEvent&) override {
        if (const auto start = std::exchange(_pressedTimeStart, std::nullopt))
            _presses.isClicked = GameTime() - *start < longTapDuration;
    }
    void Update() override {
        if (!_pressedTimeStart || GameTime() - *_pressedTimeStart <= longTapDuration) return;
        _pressedTimeStart.reset();
        _presses.isLongTap = true;
    }
    void OnDisable() override {
        _pressedTimeStart.reset();
        _presses = {};
    }

    float longTapDuration = 0.5f; // seconds

private:
    std::optional<double> _pressedTimeStart;
    Presses _presses;
};
DESCRIBED(ActionButtonWithTapDuration)

} // namespace Gameplay::HUD
