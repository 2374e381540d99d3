#pragma once
#include "Records/Forward.h"
#include "Reference/Expressions.h"

namespace Portable::Reference {

enum class RoomType : int32_t { Battle, Medic };

struct RoomRef : EntityRef {
    int32_t abilitiesToGive = 0;
    List<Ref<AbilityTagRef>> abilityTags;
    Map<Ref<AbilityTagRef>, float> abilityTags1;
    Map<Ref<AbilityTagRef>, float> abilityTags2;
    Map<Ref<AbilityTagRef>, float> abilityTags3;
    int32_t areaMax = 0;
    int32_t areaMin = 0;
    StringExpression bossDamageCoef;
    StringExpression bossHpCoef;
    List<Ref<BotParamsByWaveRef>> botParamsByWaveRefs;
    bool doNotCountInProgression = false;
    StringExpression enemyDamageCoef;
    float enemyFfDamageCoef = 0;
    StringExpression enemyHpCoef;
    List<Ref<HazardsGroupRef>> hazardGroups;
    List<Ref<InteractiveObjectRef>> interactiveObjects;
    List<Ref<MapRef>> mapRefs;
    int32_t masteryGainMax = 0;
    int32_t masteryGainMin = 0;
    int32_t progressionIndex = 0;
    Ref<RegionRef> region;
    RoomType roomType{};
    int32_t scGainMax = 0;
    int32_t scGainMin = 0;
    List<Ref<BaseScenarioRef>> scenarioIds;
    Map<String, float> sceneAnimatorParamsNorth;
    Map<String, float> sceneAnimatorParamsSouth;
    int32_t tcGainMax = 0;
    int32_t tcGainMin = 0;
    float timeLimit = 0;
    Ref<BaseScenarioRef> tutorialScenario;
    int32_t xpGainMax = 0;
    int32_t xpGainMin = 0;
};

struct BotParamsByWaveRef : EntityRef {
    StringExpression bossDamageCoef;
    StringExpression bossHpCoef;
    StringExpression enemyDamageCoef;
    StringExpression enemyHpCoef;
};

} // namespace Portable::Reference

namespace Portable::Reference::Gameplay {

struct InteractiveObjectRef : EntityRef {
    bool autoInteract = false;
    bool isActiveOnSpawn = false;
    bool isMandatoryInteraction = false;
    bool isVIP = false;
    String prefabPath;
    String spawnPointsTag;
};

} // namespace Portable::Reference::Gameplay
