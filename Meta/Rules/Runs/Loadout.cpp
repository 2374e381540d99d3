#include "Rules/Runs/Loadout.h"

#include "Types/Describe.h"

namespace Kvd::Features::Gameplay {

DESCRIBE(WeaponGameplayData, FIELDS(perks, rarityRef))

} // namespace Kvd::Features::Gameplay
