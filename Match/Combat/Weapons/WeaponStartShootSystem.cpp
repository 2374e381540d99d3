#include "Combat/Characters/CharacterEntityController.h"
#include "Combat/Weapons/Shots.h"
#include "Core/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/CheatConfig.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/IFirstPersonView.h"
#include "Mathematics/MathUtil.h"

namespace Gameplay::ECS::Systems {

namespace {

// The shots of this pass leave the weapon, a shotgun's in many pellets.
class WeaponStartShootSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _shots) {
            const auto& [shooterId, weaponId, count] = event.Get<WeaponShotsCountComponent>();
            const GameEntity shooter = _contexts.game.Find<EntityIdComponent>(shooterId);
            const GameEntity weapon = GetCurrentWeapon(_contexts.game, shooter);
            if (!weapon.Has<WeaponConfigComponent>()) continue;
            const auto& config = weapon.Get<WeaponConfigComponent>().weaponConfig;
            const WeaponShotData shot = Prepare(shooter, config);
            const int32_t pellets = config->pelletsPerShot();
            // Only the first pellet costs a round.
            for (int32_t i = 0; i < count; i++)
                for (int32_t pellet = 0; pellet < pellets; pellet++)
                    PerformSpreadedShoot(*_contexts.singleton.services().random, _contexts.events, shot, 0,
                        GetWeaponSpread(weapon), pellet == 0 ? 1 : 0);
        }
    }

private:
    WeaponShotData Prepare(GameEntity shooter, const std::shared_ptr<WeaponConfiguration>& config) const {
        WeaponShotData shot;
        shot.weaponConfig = config;
        shot.invokerId = shooter.Get<EntityIdComponent>().id;
        shot.isProjectile = config->weaponRef->isProjectile;
        shot.shieldCoef = config->GetValue(WeaponStats::shieldCoef);
        shot.critChanceCoef = config->GetValue(WeaponStats::critChance) * Utils::MathUtil::PercentToCoef;
        if (GetCheats(_contexts.singleton).critChance100) shot.critChanceCoef = 1;
        shot.critDamageCoef = config->GetValue(WeaponStats::critDamageCoef);
        const Ray aim = GetAim(shooter, shot.isProjectile);
        shot.aimPosition = aim.origin;
        shot.aimDirection = aim.direction;
        return shot;
    }

    // Bullets fly from the eyes. Projectiles are seen to leave the muzzle, unless what the player aims at is too near.
    static Ray GetAim(GameEntity shooter, bool isProjectile) {
        if (isProjectile && shooter.Has<FirstPersonViewComponent>() && shooter.Has<AimPointComponent>()) {
            const Vector3 muzzle = shooter.Get<FirstPersonViewComponent>().firstPersonView->firePosition();
            const Vector3 toAimPoint = shooter.Get<AimPointComponent>().worldPosition - muzzle;
            if (Length(toAimPoint) > 1) return {muzzle, Normalize(toAimPoint)};
        }
        return GetLookRay(shooter);
    }

    static float GetWeaponSpread(GameEntity weapon) {
        if (!weapon.Has<WeaponSpreadComponent>())
            return weapon.Get<WeaponConfigComponent>().weaponConfig->GetValue(WeaponStats::spreadStand);
        const auto& spread = weapon.Get<WeaponSpreadComponent>();
        return spread.currentSpread * spread.buffMultiplier * spread.timeProgressMultiplier;
    }

    const EventsGroup _shots = _contexts.events.GetGroup<AllOf<WeaponShotsCountComponent>>();
};
const MatchSystem<WeaponStartShootSystem> weaponStartShootSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
