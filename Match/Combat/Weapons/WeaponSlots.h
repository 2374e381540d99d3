#pragma once
#include "Core/Contexts.h"

// Which weapon a character has in hand.
namespace Gameplay {

// Not while a skill acts that has to act alone.
bool CanSwitchWeapon(GameContext& game);
// The character draws the weapon, once he has put the one before away: until then it doesn't shoot.
void StartSwitchWeapon(Contexts& contexts, GameEntity previous, GameEntity weapon, GameEntity character);
// The weapon leaves his hand, and its modifiers end, now or in the next pass. Passive ones may stay.
void DetachWeapon(Contexts& contexts, GameEntity weapon, bool keepPassiveModifiers, bool inNextPass);

} // namespace Gameplay
