#include "Records/Units.h"

#include "Types/Describe.h"

namespace Portable::Reference {

DESCRIBE(UnitRef, BASE(EntityRef) FIELDS(iconPath, innateBehaviours, prefabPath, spawnEffectRef, tags))
DESCRIBE(EntityWithStatsRef, BASE(EntityRef) FIELDS(stats, statsMax, statsMin, statsTag))
DESCRIBE(
    UpgradeParameterVisualRef, BASE(EntityRef) FIELDS(label, max, measure, min, order, patternLeft, patternRight, tag))

} // namespace Portable::Reference

namespace Portable::Reference::Gameplay {

DESCRIBE(MasteryLevelRef, BASE(EntityRef) FIELDS(playerDamageCoef, requiredPoints))
DESCRIBE(MasteryProgressionRef, BASE(EntityRef) FIELDS(masteryLevels))

} // namespace Portable::Reference::Gameplay
