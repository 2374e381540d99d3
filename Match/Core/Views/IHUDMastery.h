#pragma once

namespace Gameplay::HUD {

// The bar that shows the run's mastery.
struct IHUDMastery {
    virtual ~IHUDMastery() = default;

    virtual void Show() = 0;
    // Moves the bar to this level, and to this fraction of the next one, over `duration` seconds.
    virtual void UpdateFromValue(int32_t level, float fraction, float duration) = 0;
};

} // namespace Gameplay::HUD
