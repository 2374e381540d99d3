#pragma once
#include "Records/Forward/Combat.h"

namespace Portable::Reference {

// Not used by the game.
struct UnitRef : EntityRef {
    String iconPath;
    List<UnitBehaviourFlags> innateBehaviours; // behaviours that the unit always has
    String prefabPath;
    Ref<EffectRef> spawnEffectRef;
    List<String> tags;
};

// Not used by the game, nor is the parameter that it shows.
struct EntityWithStatsRef : EntityRef {
    List<Ref<UpgradeParameterVisualRef>> stats;
    List<String> statsMax; // one for each stat
    List<String> statsMin; // one for each stat
    List<String> statsTag; // one for each stat
};

struct UpgradeParameterVisualRef : EntityRef {
    String label;
    String max;
    String measure;
    String min;
    int32_t order = 0;
    String patternLeft;
    String patternRight;
    String tag;
};

} // namespace Portable::Reference

namespace Portable::Reference::Gameplay {

struct MasteryLevelRef : EntityRef {
    float playerDamageCoef = 0;
    int64_t requiredPoints = 0; // points at which the level begins
};

struct MasteryProgressionRef : EntityRef {
    List<Ref<MasteryLevelRef>> masteryLevels; // from level 1
};

} // namespace Portable::Reference::Gameplay
