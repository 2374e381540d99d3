#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Rooms.h"
#include "Reference/Expressions.h"

namespace Portable::Reference {

enum class RoomType : int32_t { Battle, Medic };

// One floor of a region.
struct RoomRef : EntityRef {
    int32_t abilitiesToGive = 0; // how often abilities can be chosen
    List<Ref<AbilityTagRef>> abilityTags;
    Map<Ref<AbilityTagRef>, float> abilityTags1; // weights for the first choice
    Map<Ref<AbilityTagRef>, float> abilityTags2; // weights for the second choice
    Map<Ref<AbilityTagRef>, float> abilityTags3; // weights for the third choice
    int32_t areaMax = 0;                         // most tiles of the level that is generated
    int32_t areaMin = 0;
    StringExpression bossDamageCoef;
    StringExpression bossHpCoef;
    List<Ref<BotParamsByWaveRef>> botParamsByWaveRefs; // by wave; the last one serves for all later waves
    bool doNotCountInProgression = false;              // has no number among the stages
    StringExpression enemyDamageCoef;
    float enemyFfDamageCoef = 0; // factor of the damage that bots do to each other
    StringExpression enemyHpCoef;
    List<Ref<HazardsGroupRef>> hazardGroups; // one of them is drawn
    List<Ref<InteractiveObjectRef>> interactiveObjects;
    List<Ref<MapRef>> mapRefs;
    int32_t masteryGainMax = 0; // inclusive
    int32_t masteryGainMin = 0;
    int32_t progressionIndex = 0; // from 0
    Ref<RegionRef> region;
    RoomType roomType{};
    int32_t scGainMax = 0; // soft currency, inclusive
    int32_t scGainMin = 0;
    List<Ref<BaseScenarioRef>> scenarioIds; // one of them is drawn for each visit
    Map<String, float> sceneAnimatorParamsNorth;
    Map<String, float> sceneAnimatorParamsSouth;
    int32_t tcGainMax = 0;
    int32_t tcGainMin = 0;
    float timeLimit = 0;                   // in seconds; 0 is none
    Ref<BaseScenarioRef> tutorialScenario; // until the player has completed it
    int32_t xpGainMax = 0;                 // inclusive
    int32_t xpGainMin = 0;
};

// How strong the bots of one wave are.
struct BotParamsByWaveRef : EntityRef {
    StringExpression bossDamageCoef;
    StringExpression bossHpCoef;
    StringExpression enemyDamageCoef;
    StringExpression enemyHpCoef;
};

} // namespace Portable::Reference

namespace Portable::Reference::Gameplay {

// Something in a room that the player can use.
struct InteractiveObjectRef : EntityRef {
    bool autoInteract = false;           // happens by itself when the player is near
    bool isActiveOnSpawn = false;        // else when the scenario is completed
    bool isMandatoryInteraction = false; // the room doesn't end before
    bool isVIP = false;                  // happens by itself for subscribers only
    String prefabPath;
    String spawnPointsTag;
};

} // namespace Portable::Reference::Gameplay
