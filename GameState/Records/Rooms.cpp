#include "Records/Rooms.h"

#include "Types/Describe.h"

namespace Portable::Reference {

DESCRIBE(RoomType, VALUES(Battle, Medic))

DESCRIBE(RoomRef,
    BASE(EntityRef) FIELDS(abilitiesToGive, abilityTags, abilityTags1, abilityTags2, abilityTags3, areaMax, areaMin,
        bossDamageCoef, bossHpCoef, botParamsByWaveRefs, doNotCountInProgression, enemyDamageCoef, enemyFfDamageCoef,
        enemyHpCoef, hazardGroups, interactiveObjects, mapRefs, masteryGainMax, masteryGainMin, progressionIndex,
        region, roomType, scGainMax, scGainMin, scenarioIds, sceneAnimatorParamsNorth, sceneAnimatorParamsSouth,
        tcGainMax, tcGainMin, timeLimit, tutorialScenario, xpGainMax, xpGainMin))
DESCRIBE(BotParamsByWaveRef, BASE(EntityRef) FIELDS(bossDamageCoef, bossHpCoef, enemyDamageCoef, enemyHpCoef))

} // namespace Portable::Reference

namespace Portable::Reference::Gameplay {

DESCRIBE(InteractiveObjectRef,
    BASE(EntityRef) FIELDS(autoInteract, isActiveOnSpawn, isMandatoryInteraction, isVIP, prefabPath, spawnPointsTag))

} // namespace Portable::Reference::Gameplay
