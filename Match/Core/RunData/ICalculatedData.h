#pragma once
#include "Core/GameContext.h"

namespace Gameplay {

// The strength of enemies in the current room, computed from its formulas.
struct ICalculatedData {
    virtual ~ICalculatedData() = default;

    // Factors on a bot's health and damage. The character must have its BotSpawnData and BossCharacter already.
    virtual float GetEnemyHpCoef(GameEntity character) = 0;
    virtual float GetEnemyDamageCoef(bool isBoss, int32_t waveId) = 0;

    // The parts of those factors that come from the difficulty of the run.
    virtual float GetAdaptiveHealthCoef() const { return 1; }
    virtual float GetAdaptiveDamageCoef() const { return 1; }
    virtual float GetPlayerPower() { return 0; }
};

} // namespace Gameplay
