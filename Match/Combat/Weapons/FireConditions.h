#pragma once
#include "Core/Contexts.h"

// Whether a character may fire, and whether he has something to fire at.
namespace Gameplay {

// Does any entity forbid firing with FireDisabled?
bool IsFireDisabled(GameContext& game);
// Does the character's invisibility forbid firing?
bool IsCharacterFireDisabled(GameEntity character);
// Can the character fire? Not while he reloads, throws a grenade or dashes.
bool IsFireAllowed(const GameContext& game, GameEntity character);

// Whether the crosshair rests on a body part within range, and a projectile could get there.
bool HasTargetAvailableForShooting(GameEntity character, const WeaponConfiguration& config);
// Returns true when a projectile has a free path from the muzzle to the aim point.
bool CheckProjectileAimCollision(GameEntity character, const WeaponConfiguration& config);

} // namespace Gameplay
