#pragma once
#include "Core/Contexts.h"

// Whether a character may fire, and whether he has something to fire at.
namespace Gameplay {

// True while any entity has FireDisabled.
bool IsFireDisabled(GameContext& game);
// True while the character's invisibility forbids firing.
bool IsCharacterFireDisabled(GameEntity character);
// False while the character reloads, throws a grenade or dashes.
bool IsFireAllowed(const GameContext& game, GameEntity character);

// Whether the crosshair rests on a body part within range, and a projectile could get there.
bool HasTargetAvailableForShooting(GameEntity character, const WeaponConfiguration& config);
// Returns true when a projectile has a free way from the muzzle to the aim point.
bool CheckProjectileAimCollision(GameEntity character, const WeaponConfiguration& config);

} // namespace Gameplay
