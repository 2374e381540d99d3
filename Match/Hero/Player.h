#pragma once
#include "Core/Contexts.h"
#include "Records/Forward/Combat.h"

// The player's character comes from the run data at the start of a room, and goes back into it at the end.
namespace Gameplay {

// Creates the character with its view, weapons, modifiers and skills. `yaw` is in degrees.
GameEntity SpawnPlayer(Contexts& contexts, Vector3 position, float yaw);

// Returns the hero's health as run data keeps it: without the points of buffs on its maximum, which come anew in each
// room. A badly hurt hero may have less than 0.
float GetHealthWithoutBuffs(GameEntity player);
// Copies health, weapons, ammunition and the abilities still to be chosen into the run data. Does nothing without a
// player.
void StorePlayerInRunData(Contexts& contexts);

// Returns the rounds that the character has in stock and in the clips, by the type of limited ammunition.
Map<Ref<AmmoRef>, int32_t> GetAmmoByType(const GameContext& game, GameEntity character);

} // namespace Gameplay
