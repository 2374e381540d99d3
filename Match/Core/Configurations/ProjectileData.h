#pragma once
#include "Core/GameContext.h"
#include "Core/SingletonContext.h"
#include "Records/Forward/Combat.h"

namespace Gameplay {

// The damage settings of a projectile, a mine or an explosion.
struct ProjectileData {
    Ref<BaseDamageRef> damageRef;
    bool isEnemy = false, isBoss = false; // of the character that launched it
    int32_t waveId = 0;
    std::optional<float> damageCoef; // multiplies the damage
    float critChanceCoef = 0;        // 0 to 1
    float critDamageCoef = 0;        // added fraction
    bool isSecondary = false;        // caused by another projectile
    EntityId ignoreCharacterId;
    std::shared_ptr<ICurve> projectileDamageCurve; // factor by the distance from the middle, 0 to 1
};

// Returns the defaults for any explosion in this match.
std::shared_ptr<ProjectileData> MakeProjectileData(SingletonContext& singleton, Ref<BaseDamageRef> damage);
// Returns the same, with the side, rank and wave of the character that causes it.
std::shared_ptr<ProjectileData> MakeProjectileData(
    SingletonContext& singleton, Ref<BaseDamageRef> damage, GameEntity source);

} // namespace Gameplay
