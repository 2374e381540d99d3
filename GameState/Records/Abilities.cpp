#include "Records/Abilities.h"

#include "Types/Describe.h"

namespace Portable::Reference::Gameplay {

DESCRIBE(AbilityRef, BASE(EntityRef) FIELDS(abilityBlackList, abilityWhiteList, category, image, isFeatured, levels,
                         name, oneOff, prompt, requiredRegion, requiredSkills))
DESCRIBE(AbilityLevelRef,
    BASE(EntityRef) FIELDS(ability, buildWeights, description, improvement, modifiers, order, rarity, tags, weight))
DESCRIBE(AbilityRarityRef, BASE(EntityRef) FIELDS(color, vfx))
DESCRIBE(AbilityTagRef, BASE(EntityRef))
DESCRIBE(AbilityCategoryRef, BASE(EntityRef))
DESCRIBE(AbilityBuildTagRef, BASE(EntityRef))
DESCRIBE(AllAbilitiesRef, BASE(EntityRef) FIELDS(count, masteryLevelMax, masteryLevelMin, storeProductRef))
DESCRIBE(RerollAbilitiesRef, BASE(EntityRef) FIELDS(adsProductRef))

} // namespace Portable::Reference::Gameplay
