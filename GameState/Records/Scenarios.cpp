#include "Records/Scenarios.h"

#include "Types/Describe.h"

DESCRIBE(Direction, VALUES(North, East, South, West, Front, Back, Left, Right))

namespace Portable::Reference::Gameplay::Director {

DESCRIBE(SpawnType, VALUES(Player, Side, Enter, Exit, Predefined, SideCenter))
DESCRIBE(Visibility, VALUES(All, Visible, Invisible))
DESCRIBE(WaveStartConditionOp, VALUES(OR, AND))

DESCRIBE(BaseScenarioRef, BASE(EntityRef) FIELDS(botCharacterEntityPaths, botCountInAllWaves, botSkinRefs, generic))
DESCRIBE(ScenarioRef, BASE(BaseScenarioRef) FIELDS(areaMax, areaMin, preWandering, tag, waves))
DESCRIBE(TemplateScenarioRef, BASE(BaseScenarioRef) FIELDS(baseScenario, replacements, tag))
DESCRIBE(WaveRef, BASE(EntityRef) FIELDS(deadEnemiesPercentage, deadSpawns, distancePercentage, op, previousWave,
                      repeatableSpawns, spawns, timeAfterPrevWaveStart, timeAfterRoomStart))
DESCRIBE(SpawnRef, BASE(EntityRef) FIELDS(bot, count, limit, pointTags, preferInitialZoneSize, shieldRef, spawnDelay,
                       spawnParam1, spawnParam2, spawnParam3, spawnParam4, spawnParam5, spawnParam6, spawnParam7,
                       spawnPeriod, spawnRepeatPeriod, spawnType, spawnedLimit, visibility))
DESCRIBE(ScenarioCommonConfigRef,
    BASE(EntityRef) FIELDS(angleLimit, enterZoneHeight, enterZoneLength, enterZoneWidth, exitZoneHeight, exitZoneLength,
        exitZoneWidth, extensionSteps, heightLimit, lengthLimit, maxRadiusLimit, minRadiusLimit, spawnDeathZoneMobR,
        spawnDeathZonePlayerR, spawnRandomR, spawnRandomTries, widthLimit))

} // namespace Portable::Reference::Gameplay::Director
