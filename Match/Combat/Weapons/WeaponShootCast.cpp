#include "Combat/Weapons/WeaponShootCast.h"

#include "Combat/Characters/CharacterBody.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Physics/Casts.h"
#include "Scene/SceneObject.h"

namespace Gameplay {

static bool ShotPassesThrough(const GameContext& game, const ShotSweep& sweep, const SceneObject& object) {
    const GameEntity character = GetCharacterEntityFromRootGameObject(game, object);
    if (!character) return false;
    if (character == sweep.caster || character.Get<EntityIdComponent>().id == sweep.ignoredCharacterId ||
        character.Has<DeadComponent>())
        return true;
    const bool isAlly = !character.Has<ExplosiveBarrelComponent>() && // has no side
                        character.Has<EnemyComponent>() == sweep.caster.Has<EnemyComponent>();
    return object.layer() != Common::LayerConsts::HitableObjectLayer &&
           (isAlly ? sweep.ignoreAllies : sweep.ignoreEnemies);
}

RaycastHit WeaponShootCast(const GameContext& game, const ShotSweep& sweep) {
    static std::vector<RaycastHit> hits;
    const Vector3 half = {0, std::max(0.f, sweep.height / 2 - sweep.radius), 0}, toTarget = sweep.target - sweep.origin;
    Physics::CastAll(
        {sweep.origin - half, sweep.origin + half, sweep.radius}, toTarget, Length(toTarget), sweep.layers, hits);
    const auto stop = std::ranges::find_if(
        hits, [&](const RaycastHit& hit) { return !ShotPassesThrough(game, sweep, hit.collider->Object()); });
    const RaycastHit nearest = stop != hits.end() ? *stop : RaycastHit();
    hits.clear();
    return nearest;
}

} // namespace Gameplay
