#pragma once
#include "Records/Forward/Combat.h"

// What units do to each other. Not used by the game.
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

// What one unit does to others.
struct EffectRef : EntityRef {
    WorldPhase executionWorldPhase{}; // the phase in which the effect acts
    EffectFlags flags{};
    EffectMechanic mechanic{};
    List<String> tags;
    String vfxName;
};

struct AddCoinsEffectRef : EffectRef {
    String amount; // a number
    String tag;
};

// Tries its luck.
struct ChanceEffectRef : EffectRef {
    String chance; // a number
    Ref<EffectRef> failureEffect;
    Ref<EffectRef> successEffect;
};

struct ConditionalEffectRef : EffectRef {
    Ref<EffectRef> childEffect; // when the condition is met
    Ref<EffectConditionRef> condition;
};

// Does nothing for a while.
struct DummyEffectRef : EffectRef {
    float duration = 0;
};

struct FilterEffectRef : EffectRef {
    Ref<EffectRef> childEffect; // on the targets that pass
    List<Ref<BaseSearchFilter>> filters;
};

// Changes its target for a while.
struct ModifierEffectRef : EffectRef {
    float duration = 0;
    String variableDuration; // when it is not always the same
};

struct ModifyEffectStatEffectRef : ModifierEffectRef {
    String effectTag;
};

struct ModifyEffectTimeScaleEffectRef : ModifyEffectStatEffectRef {
    float timeScaleCoef = 0;
};

struct PeriodicEffectRef : EffectRef {
    Ref<EffectRef> effectRef;
    String interval; // a number
    String periods;  // a number
    bool startsImmediately = false;
};

// Acts on other effects: those that are named, or have one of the mechanics or tags.
struct QueryEffectRef : EffectRef {
    List<Ref<EffectRef>> queryIds;
    EffectMechanics queryMechanics{};
    List<String> queryTags;
};

struct ImmunityEffectRef : QueryEffectRef {
    String duration;     // a number
    String resistChance; // a number
};

// Finds targets and does something to each.
struct SearchEffectBaseRef : EffectRef {
    bool canStack = false;
    Ref<EffectRef> childEffect;
    Ref<EffectRef> fallbackEffect; // when there is no target
    String maxTargetCount;         // a number
    List<Ref<BaseSearchFilter>> searchFilters;
    Ref<SearchPriorityRef> searchPriority;
    EffectRelationshipFilter searchRelationship{}; // the target's to the caster

protected:
    SearchEffectBaseRef() = default;
};

struct SetEffectRef : EffectRef {
    List<Ref<EffectRef>> effectRefs;
};

// Waits for its triggers.
struct TriggerEffectRef : EffectRef {
    String activationCount; // a number
    String duration;        // how long it waits
    Ref<EffectRef> effectRef;
    int32_t maxCount = 0;
    List<Ref<EffectTriggerRef>> triggers;
};

// Ends the effects that it finds.
struct DispelEffectRef : QueryEffectRef {};

struct InstantDeathEffectRef : EffectRef {};

struct ModifyUnitStatEffectRef : ModifierEffectRef {};

struct ModifyUnitBehaviourEffectRef : ModifyUnitStatEffectRef {
    UnitBehaviourFlags behaviour{};
};

// Which targets come first.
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

// An effect has reached its target.
struct EffectResolvedOnTargetTriggerRef : EffectTriggerRef {
    CaptureEventContextOption captureCasterAs{}; // what he is for the effect that follows
    CaptureEventContextOption captureTargetAs{}; // what it is for the effect that follows
    Ref<QueryEffectRef> effectQuery;
};

struct OnUnitDeathTriggerRef : EffectTriggerRef {
    CaptureEventContextOption captureDeadUnitAs{}; // what it is for the effect that follows
};

} // namespace Portable::Reference
