#pragma once
#include "Match/Forward.h"

namespace Gameplay {

// What all matches share beside their record.
struct GameConfig {
    std::shared_ptr<ICurve> projectileDamageCurve; // factor by the distance from the middle of an explosion, 0 to 1
};

} // namespace Gameplay
