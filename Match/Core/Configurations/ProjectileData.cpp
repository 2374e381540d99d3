#include "Core/Configurations/ProjectileData.h"

#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/ServiceLocator.h"
#include "Records/Damage.h"

namespace Gameplay {

std::shared_ptr<ProjectileData> MakeProjectileData(SingletonContext& singleton, Ref<BaseDamageRef> damage) {
    auto data = std::make_shared<ProjectileData>();
    data->damageRef = damage;
    data->projectileDamageCurve = singleton.services().config.curveConfig.projectileDamageCurve;
    return data;
}

std::shared_ptr<ProjectileData> MakeProjectileData(
    SingletonContext& singleton, Ref<BaseDamageRef> damage, GameEntity source) {
    auto data = MakeProjectileData(singleton, damage);
    data->isEnemy = source.Has<EnemyComponent>();
    data->isBoss = source.Has<BossCharacterComponent>();
    data->waveId = GetCharacterWaveId(source);
    return data;
}

} // namespace Gameplay
