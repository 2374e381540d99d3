#include "Hero/Aim/AimRaycast.h"

#include "Combat/Characters/CharacterBody.h"
#include "Combat/Weapons/FireConditions.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/GameplayGeometry.h"
#include "Physics/Casts.h"
#include "Scene/SceneObject.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

using Common::LayerConsts;

// The ray passes through the dead, the dodging and those who have only just appeared.
static bool CanBeAimedAt(GameEntity character) {
    return character && !character.Has<DeadComponent>() && !character.Has<DodgingComponent>() &&
           (!character.Has<HealthComponent>() || character.Get<HealthComponent>().health > 0) &&
           (!character.Has<CharacterControllerComponent>() ||
               character.Get<CharacterControllerComponent>().isReadyToMove);
}

static bool IsHurtByShots(const SceneObject& part) {
    return GetCharacterBodyPartData(part).characterBodyPartType != CharacterBodyPartType::ShieldFull;
}

static PlayerCameraRaycastHitComponent FindTarget(
    GameContext& game, GameEntity player, const WeaponConfiguration& weapon, std::span<const RaycastHit> hits) {
    const float range = weapon.GetValue(WeaponStats::maxFireRange);
    PlayerCameraRaycastHitComponent found;
    for (const RaycastHit& hit : hits) {
        SceneObject& object = hit.collider->Object();
        if (IsInLayerMask(object.layer(), LayerConsts::ShootMask)) break;
        const GameEntity character = GetCharacterEntityFromRootGameObject(game, object);
        if (character == player || !CanBeAimedAt(character)) continue;
        const EntityId id = character.Get<EntityIdComponent>().id;
        if (found.targetId.IsValid() && found.targetId != id) break;

        const bool isHelper = object.layer() == LayerConsts::AimHelperLayer;
        if (hit.distance > range) {
            if (isHelper) break;
        } else if (!isHelper) {
            if (!found.targetId.IsValid()) found.hitDistance = hit.distance;
            found.targetId = id;
            found.isPartHit |= IsHurtByShots(object);
        } else if (!found.partTransform) {
            found = {id, found.isPartHit || weapon.weaponRef->shootOnAimHelperLayer, &object, hit.distance};
        }
    }
    return found;
}

void AimRaycast(GameContext& game, GameEntity player, const Ray& ray, std::vector<RaycastHit>& hits) {
    constexpr size_t maxHits = 32;
    RemoveIfPresent<PlayerCameraRaycastHitComponent>(player);
    const GameEntity weapon = GetCurrentWeapon(game, player);
    if (!weapon.Has<WeaponConfigComponent>() || IsCharacterFireDisabled(player) ||
        !game.GetGroup<AllOf<AimingDisabledComponent>>().IsEmpty())
        return;
    Physics::RaycastAll(
        ray, std::numeric_limits<float>::infinity(), LayerConsts::WeaponShootMask | LayerConsts::AimHelperMask, hits);
    hits.resize(std::min(hits.size(), maxHits));
    const auto found = FindTarget(game, player, *weapon.Get<WeaponConfigComponent>().weaponConfig, hits);
    if (found.targetId.IsValid()) player.Add<PlayerCameraRaycastHitComponent>(found);
}

} // namespace Gameplay
