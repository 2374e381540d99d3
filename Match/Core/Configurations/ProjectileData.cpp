#include "Core/Configurations/ProjectileData.h"

#include "Core/ServiceLocator.h"
#include "Records/Damage.h"

namespace Gameplay {

std::shared_ptr<ProjectileData> MakeProjectileData(SingletonContext& singleton, Ref<BaseDamageRef> damage) {
    auto data = std::make_shared<ProjectileData>();
    data->damageRef = damage;
    data->projectileDamageCurve = singleton.services().config.curveConfig.projectileDamageCurve;
    return data;
}

} // namespace Gameplay
