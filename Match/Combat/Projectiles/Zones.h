#pragma once
#include "Core/Components/Characters.h"
#include "Core/Contexts.h"

namespace Gameplay {

// A zone that hurts the characters in it. The buffs of its owner make it larger.
GameEntity CreateDamageZone(Contexts& contexts, EntityId ownerId, bool isEnemy, SpawnedByDataComponent spawnedBy,
    Ref<DamageZoneRef> record, Vector3 position);
GameEntity CreateDamageZone(Contexts& contexts, GameEntity owner, Ref<DamageZoneRef> record, Vector3 position);

// The one that a missile leaves on the ground where it has exploded, if it has one and the room's fight is not over.
void CreateMissileDamageZone(Contexts& contexts, GameEntity missile, int32_t groundLayers);

// The ground below an explosion, in layers of the mask; the place itself when it is too high.
Vector3 FindGround(Vector3 position, int32_t layers);

// A point that pulls bots of these categories for a while.
GameEntity CreateSingularityPointEntity(GameContext& game, Vector3 position, float duration, float radius,
    float attractVelocity, const List<Ref<BotCategoryRef>>& categories);

// Turns a grenade or mine into such a point for each singularity buff that fits its record, and calls `show` with each
// buff's modifier. It explodes when the last point is gone.
void BecomeSingularity(Contexts& contexts, GameEntity explosive, EntityId ownerId, Ref<EntityRef> record,
    Vector3 position, const std::function<void(const ModifierRef&)>& show);
bool IsHeldBySingularity(const GameContext& game, GameEntity explosive);

} // namespace Gameplay
