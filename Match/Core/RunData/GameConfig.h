#pragma once
#include "Core/Forward.h"

namespace Gameplay {

// Sounds that belong to no record of their own.
struct SoundConfig {
    String dashSFX;
    // Hits on surfaces, bodies and shields, and on the player himself.
    String environmentHitSFX, bodyHitSFX, headHitSFX, mechanicalHitSFX, playerHitSFX;
};

// What all matches share beside their record.
struct GameConfig {
    std::shared_ptr<ICurve> projectileDamageCurve; // factor by the distance from the middle of an explosion, 0 to 1
    SoundConfig soundConfig;
    bool hasGoodEffects = true; // the device can show more than the most important ones
};

} // namespace Gameplay
