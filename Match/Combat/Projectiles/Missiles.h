#pragma once
#include "Core/Components/ActionEvents.h"
#include "Core/Contexts.h"
#include "Core/RunData/GameConfig.h"

namespace Gameplay::AI {
struct BotAttacks;
}

namespace Gameplay {

// Missiles as records describe them. The caller adds the sender, how they fly, and the damage if it isn't there yet.
SpawnMissileEventComponent MissileOf(const GameConfig& config, const AI::BotAttacks& attacks);
SpawnMissileEventComponent MissileOf(const GameConfig& config, const AirStrikeRef& strike);
SpawnMissileEventComponent MissileOf(const WeaponProjectilePropertiesRef& properties);

// Returns the radius of a mark on the ground for an explosion: a hero whose feet are outside must be out of its reach.
float GetMarkRadius(float damageRadius);
// The same for a missile, which may also leave a zone.
float GetMarkRadius(const SpawnMissileEventComponent& missile);

// Launches the missile now. Returns none when its sender is gone.
GameEntity SpawnMissileEntity(Contexts& contexts, const SpawnMissileEventComponent& missile);
// Launches the missile after so many seconds, in the next pass at the earliest.
EventsEntity CreateSpawnMissileEvent(Contexts& contexts, SpawnMissileEventComponent missile, float delay);

// What is seen and heard where a missile ends. On the environment it has its own, if its record names them.
struct MissileHitAssets {
    String effect, sound;
};
MissileHitAssets HitAssetsOf(const MissileComponent& missile, bool isEnvironment);

} // namespace Gameplay
