#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

// Buffs of health, movement and abilities.

namespace Kvd::Features::Gameplay::Modifiers::Components {

struct AbilitiesCountBuffComponent {
    int32_t countDelta = 0;
};

struct AddAbilitiesInstantBuffComponent {
    List<Ref<AbilityLevelRef>> abilityLevelRefs;
};

// All abilities that are offered can be taken.
struct AllAbilitiesBuffComponent {};

struct ArmorPointsBuffComponent {
    int32_t amount = 0;
};

struct ArmorPointsByKillsBuffComponent {
    int32_t amount = 0;    // for each reward
    int32_t amountCap = 0; // none is given from there on
    int32_t killRequiredAmount = 0;
    int32_t killAmount = 0; // so far
};

struct BotResurrectionBuffComponent {
    float chanceCoef = 0;        // 0 to 1
    float chanceHeadCoef = 0;    // instead, after a hit in the head
    float respawnChanceCoef = 0; // factor for a bot that has come back before
    List<Ref<BotCategoryRef>> botCategoryRefs;
};

struct BotSizeScaleBuffComponent {
    float scaleCoef = 0; // multiplier
};

struct HealBuffComponent {
    float healCoef = 0; // fraction of the maximum
};

struct HealChangeBuffComponent {
    float healEfficiencyCoef = 0; // added fraction
    float healEfficiency = 0;
};

struct HealthFactorBuffComponent {
    float healthBonusCoef = 0; // added fraction
};

struct HealthMaxChangeBuffComponent {
    float healthIncreaseCoef = 0; // added fraction
    float healthIncrease = 0;
};

struct HealthRegenBuffComponent {
    float tickInterval = 0, amount = 0;
    float amountCoef = 0;         // fraction of the maximum
    float lastActivationTime = 0; // -1 before the first
    List<Ref<BotCategoryRef>> botCategoryRefs;
};

struct HideElementBuffComponent {
    List<ElementType> elementTypes;
};

struct MoveSpeedChangeBuffComponent {
    float moveSpeedCoef = 0; // share; all of them are summed
};

struct MoveSpeedFactorBuffComponent {
    float moveSpeedMultiplier = 0; // share that is added to the whole
    String tag;                    // only one of a tag counts
};

struct ReviveBuffComponent {
    float healAmountCoef = 0; // fraction of the maximum
    float stunRadius = 0, stunDuration = 0;
    int32_t usageCount = 0; // in one run; below 1 for always
};

struct SelfDamageBuffComponent {
    float tickInterval = 0;
    Ref<HealthPercentageDamageRef> healthPercentageDamageRef;
    float lastActivationTime = 0;
};

struct ShowAbilityDialogBuffComponent {
    int32_t number = 0;
};

struct SlowdownOnHitBuffComponent {
    float duration = 0;
    float slowdownCoef = 0; // the speed that is left
    Ref<ElementalEffectVisualRef> elementalEffectVisualRef;
    List<Ref<BotCategoryRef>> botCategoryRefs;
};

struct SlowdownResistanceBuffComponent {};

struct StunAroundBuffComponent {
    float radius = 0, duration = 0;
};

struct StunOnHitBuffComponent {
    float duration = 0;
    List<Ref<BotCategoryRef>> botCategoryRefs;
    Ref<ElementalEffectVisualRef> elementalEffectVisualRef;
};

struct StunResistanceChangeBuffComponent {
    float durationDecreaseCoef = 0; // subtracted fraction
};

} // namespace Kvd::Features::Gameplay::Modifiers::Components
