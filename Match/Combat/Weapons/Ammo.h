#pragma once
#include "Core/Components/Weapons.h"
#include "Core/Contexts.h"
#include "Records/Forward/Items.h"

// Rounds in the clips of a character's weapons, and in its stocks.
namespace Gameplay {

// The character's stock for the weapon, or of the type of this ammunition; nullptr for none.
AmmoState* GetAmmoState(GameEntity character, GameEntity weapon);
AmmoState* GetAmmoState(GameEntity character, Ref<AmmoRef> ammo);

// Whether the clip is empty and the stock has run out; false for no weapon, and for unlimited ammunition.
bool IsEmptyTotalAmmo(GameEntity character, GameEntity weapon);

// Fills a character's stock with ammunition that it has got, as far as there is room.
struct TakenAmmo {
    int32_t taken = 0, rest = 0;
};
TakenAmmo TakeAmmo(GameEntity character, const AmmoDropItemRef& drop);

// Moves up to so many rounds from the stock into the clip, as far as there is room. Returns whether it moved any.
bool LoadRounds(GameEntity character, GameEntity weapon, int32_t rounds);
// Fills the clips of all its weapons at once. Returns whether any had room.
bool AutoReloadWeapons(GameContext& game, GameEntity character);

// Changes the clip's size by this share of its size without buffs. A weapon that was just received stays full.
void ModifyWeaponClipSize(GameEntity weapon, float clipSizeCoef);
// What doesn't fit into a clip any more goes back to the stock.
void FitCharacterWeaponsAmmoToClipSize(GameContext& game, GameEntity character);

} // namespace Gameplay
