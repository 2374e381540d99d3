#include "Combat/Weapons/FireConditions.h"

#include "Combat/Weapons/WeaponSlots.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Player.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Views/IFirstPersonView.h"
#include "Physics/Casts.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

bool IsFireDisabled(GameContext& game) { return !game.GetGroup<AllOf<FireDisabledComponent>>().IsEmpty(); }

bool IsCharacterFireDisabled(GameEntity character) {
    return character.Has<InvisibilitySkillComponent>() && character.Get<InvisibilitySkillComponent>().isFireDisabled;
}

bool IsFireAllowed(const GameContext& game, GameEntity character) {
    return !IsInReloading(GetCurrentWeapon(game, character)) && !character.Has<ProjectileClient1PThrowingComponent>() &&
           !character.Has<DashComponent>() && !character.Has<PlayerDeathReviveProcessComponent>();
}

bool HasTargetAvailableForShooting(GameEntity character, const WeaponConfiguration& config) {
    if (character.Has<BotComponent>() && character.Has<BotTargetComponent>()) return true;
    if (!character.Has<PlayerCameraRaycastHitComponent>()) return false;
    const auto& aim = character.Get<PlayerCameraRaycastHitComponent>();
    return aim.isPartHit && aim.hitDistance <= config.GetValue(WeaponStats::maxFireRange) &&
           (!config.weaponRef->isProjectile || CheckProjectileAimCollision(character, config));
}

bool CheckProjectileAimCollision(GameEntity character, const WeaponConfiguration& config) {
    if (!character.Has<FirstPersonViewComponent>() || !character.Has<AimPointComponent>()) return true;
    constexpr int32_t obstacles = Common::LayerConsts::ShootMask;
    const Vector3 muzzle = character.Get<FirstPersonViewComponent>().firstPersonView->firePosition();
    const Vector3 toAimPoint = character.Get<AimPointComponent>().worldPosition - muzzle;
    return Physics::OverlapSphere(muzzle, config.projectileRadius(), obstacles).empty() &&
           !Physics::SphereCast({muzzle, toAimPoint}, config.projectileRadius(), Length(toAimPoint), obstacles)
                .collider;
}

} // namespace Gameplay
