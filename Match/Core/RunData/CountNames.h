#pragma once
#include "Records/Modifiers.h"
#include "Records/Weapons.h"

// The names in RunDataManager::modifiersData of counts that go on in the next room, where modifiers are made anew.
namespace Gameplay::CountNames {

inline String Kills(const ModifierRef& modifier) { return "Kills/" + modifier.id.id; }
inline String KillsToPowerUp(const WeaponRef& weapon) { return "KillsToPowerUp/" + weapon.id.id; }
inline String PoweredShots(const WeaponRef& weapon) { return "PoweredShots/" + weapon.id.id; }

} // namespace Gameplay::CountNames
