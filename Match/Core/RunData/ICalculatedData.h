#pragma once
#include "Core/GameContext.h"

namespace Gameplay {

// How strong enemies are in this room, as its formulas say.
struct ICalculatedData {
    virtual ~ICalculatedData() = default;

    // Factors on the health and on the damage.
    virtual float GetEnemyHpCoef(GameEntity character) = 0;
    virtual float GetEnemyDamageCoef(bool isBoss, int32_t waveId) = 0;
};

} // namespace Gameplay
