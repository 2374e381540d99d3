#include "Rules/Runs/Loadout.h"

#include "Types/Describe.h"

namespace Kvd::Features::Gameplay {

DESCRIBE(OutfitSummary, FIELDS(attackTotal, healthTotal, speedForwardTotal, denominatorByDamage) PROPERTIES(gearScore))
DESCRIBE(WeaponGameplayData, FIELDS(perks, rarityRef))

} // namespace Kvd::Features::Gameplay
