#include "Current/Heroes.h"

#include "Types/Describe.h"

namespace Kvd::Heroes::Rules {

DESCRIBE(
    HeroState, FIELDS(heroRef, isUnlocked, equippedSkinId, levelIndex, evolutionIndex, partsAmount) UNIQUE(heroRef))
DESCRIBE(HeroSkinState, FIELDS(skinRef, heroId) UNIQUE(skinRef))
DESCRIBE(HeroesState, FIELDS(equippedHeroId))

} // namespace Kvd::Heroes::Rules
