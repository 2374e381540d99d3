#pragma once
#include "Types/Vector.h"

namespace Gameplay::AI {

// How long a bot has been about the same place.
struct Standstill {
    float seconds = 0;
    Vector3 place;

    void Restart(Vector3 position) { *this = {0, position}; }
    // Returns whether the bot has left the place.
    bool Update(Vector3 position, float deltaTime) {
        constexpr float progress = 1; // metres
        const bool hasLeft = Distance(position, place) > progress;
        if (hasLeft) Restart(position);
        seconds += deltaTime;
        return hasLeft;
    }
};

} // namespace Gameplay::AI
