#pragma once
#include "Records/Forward.h"

namespace Portable::Reference {

enum class AggregateConditionMode : int32_t { NONE, ANY, NOTALL, ALL };

enum class CaptureEventContextOption : int32_t { None, Target, Caster };

enum class EffectFlags : int32_t {
    None,
    IgnoresImmunity = 2,
    IgnoresDispel = 4,
    InvisibleForEnemy = 8,
    ReplaceSame = 16,
    UseActualCasterStats = 32,
    UseActualCasterModifiers = 64
};

enum class EffectMechanic : int32_t { Unknown };

enum class EffectMechanics : int32_t { None, Unknown };

enum class EffectRelationshipFilter : int32_t {
    All = 1,
    Ally,
    Enemy = 4,
    ExcludeSelf = 8,
    AllExcludeSelf,
    AllyExcludeSelf
};

enum class UnitBehaviourFlags : int32_t {
    None,
    Immaterial = 2,
    TimeFreeze = 4,
    Immovable = 8,
    Indestructable = 16,
    Blessed = 32,
    Generous = 64,
    GoodMood = 128
};

enum class WorldPhase : int32_t { Active = 1, CompletionAwait = 4, Completion = 8, Finished = 16, ResultAwait = 32 };

struct EffectRef : EntityRef {
    WorldPhase executionWorldPhase{};
    EffectFlags flags{};
    EffectMechanic mechanic{};
    List<String> tags;
    String vfxName;
};

struct AddCoinsEffectRef : EffectRef {
    String amount;
    String tag;
};

struct ChanceEffectRef : EffectRef {
    String chance;
    Ref<EffectRef> failureEffect;
    Ref<EffectRef> successEffect;
};

struct ConditionalEffectRef : EffectRef {
    Ref<EffectRef> childEffect;
    Ref<EffectConditionRef> condition;
};

struct DummyEffectRef : EffectRef {
    float duration = 0;
};

struct FilterEffectRef : EffectRef {
    Ref<EffectRef> childEffect;
    List<Ref<BaseSearchFilter>> filters;
};

struct ModifierEffectRef : EffectRef {
    float duration = 0;
    String variableDuration;
};

struct ModifyEffectStatEffectRef : ModifierEffectRef {
    String effectTag;
};

struct ModifyEffectTimeScaleEffectRef : ModifyEffectStatEffectRef {
    float timeScaleCoef = 0;
};

struct PeriodicEffectRef : EffectRef {
    Ref<EffectRef> effectRef;
    String interval;
    String periods;
    bool startsImmediately = false;
};

struct QueryEffectRef : EffectRef {
    List<Ref<EffectRef>> queryIds;
    EffectMechanics queryMechanics{};
    List<String> queryTags;
};

struct ImmunityEffectRef : QueryEffectRef {
    String duration;
    String resistChance;
};

struct SearchEffectBaseRef : EffectRef {
    bool canStack = false;
    Ref<EffectRef> childEffect;
    Ref<EffectRef> fallbackEffect;
    String maxTargetCount;
    List<Ref<BaseSearchFilter>> searchFilters;
    Ref<SearchPriorityRef> searchPriority;
    EffectRelationshipFilter searchRelationship{};

protected:
    SearchEffectBaseRef() = default;
};

struct SetEffectRef : EffectRef {
    List<Ref<EffectRef>> effectRefs;
};

struct TriggerEffectRef : EffectRef {
    String activationCount;
    String duration;
    Ref<EffectRef> effectRef;
    int32_t maxCount = 0;
    List<Ref<EffectTriggerRef>> triggers;
};

struct DispelEffectRef : QueryEffectRef {};

struct InstantDeathEffectRef : EffectRef {};

struct ModifyUnitStatEffectRef : ModifierEffectRef {};

struct ModifyUnitBehaviourEffectRef : ModifyUnitStatEffectRef {
    UnitBehaviourFlags behaviour{};
};

struct SearchPriorityRef : EffectRef {};

struct EffectConditionRef : EntityRef {};

struct AggregateEffectConditionRef : EffectConditionRef {
    AggregateConditionMode mode{};
    List<Ref<EffectConditionRef>> subConditions;
};

struct VariantEffectConditionRef : EffectConditionRef {
    Map<Ref<EffectConditionRef>, int32_t> conditionVariants;
};

struct EffectTriggerRef : EntityRef {};

struct EffectResolvedOnTargetTriggerRef : EffectTriggerRef {
    CaptureEventContextOption captureCasterAs{};
    CaptureEventContextOption captureTargetAs{};
    Ref<QueryEffectRef> effectQuery;
};

struct OnUnitDeathTriggerRef : EffectTriggerRef {
    CaptureEventContextOption captureDeadUnitAs{};
};

} // namespace Portable::Reference
