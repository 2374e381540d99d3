#pragma once
#include "Core/Contexts.h"

// Which weapon a character has in hand.
namespace Gameplay {

// Returns none for an empty slot.
GameEntity GetWeaponInSlot(const GameContext& game, GameEntity character, WeaponSlot slot);

// Is the weapon being reloaded? It is during a cycle and in the moment after the last one; no weapon is not.
bool IsInReloading(GameEntity weapon);
// Asks the weapon in hand to break off its reload, if it is reloading.
void TryCancelReload(const GameContext& game, GameEntity character);

// Gives the character the modifiers, the spread and the weight of the weapon in his hand.
void AttachWeapon(Contexts& contexts, GameEntity weapon, GameEntity character);

// Can the hero change his weapon? He can't during a skill that has to act alone.
bool CanSwitchWeapon(GameContext& game);
// The character draws the weapon, once he has put the one before away: until then it doesn't shoot.
void StartSwitchWeapon(Contexts& contexts, GameEntity previous, GameEntity weapon, GameEntity character);
// The weapon leaves his hand, and its modifiers end, now or in the next pass. Passive ones may stay.
void DetachWeapon(Contexts& contexts, GameEntity weapon, bool keepPassiveModifiers, bool inNextPass);

} // namespace Gameplay
