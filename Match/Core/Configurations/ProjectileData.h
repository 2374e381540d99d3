#pragma once
#include "Core/GameContext.h"
#include "Core/SingletonContext.h"

namespace Gameplay {

// What a projectile, a mine or an explosion does to whoever it reaches.
struct ProjectileData {
    Ref<BaseDamageRef> damageRef;
    bool isEnemy = false, isBoss = false; // who launched it
    int32_t waveId = 0;
    std::optional<float> damageCoef; // factor
    float critChanceCoef = 0;        // 0 to 1
    float critDamageCoef = 0;        // share that is added
    bool isSecondary = false;        // follows from another one
    EntityId ignoreCharacterId;
    std::shared_ptr<ICurve> projectileDamageCurve; // factor by the distance from the middle, 0 to 1
};

// Of anything that explodes in this match.
std::shared_ptr<ProjectileData> MakeProjectileData(SingletonContext& singleton, Ref<BaseDamageRef> damage);
// The same, with the side, the rank and the wave of the character that causes it.
std::shared_ptr<ProjectileData> MakeProjectileData(
    SingletonContext& singleton, Ref<BaseDamageRef> damage, GameEntity source);

} // namespace Gameplay
