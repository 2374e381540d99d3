/*
 * Lists the enum names and record fields of the effects, giving for each record its base and only
 * the fields it adds, so the tags of a chance effect are found under EffectRef. Chance,
 * conditional, filter, periodic, set, search and trigger effects refer on to further effects,
 * while conditions and triggers have hierarchies of their own. Dispel and immunity effects share
 * the three query fields through QueryEffectRef. A type without FIELDS, such as
 * InstantDeathEffectRef, differs from its base by its type alone.
 */
#include "Records/Effects.h"

#include "Types/Describe.h"

namespace Portable::Reference {

// The header sets the numbers, and they are not always consecutive. EffectFlags rise in powers of
// two and can be joined: 2 for IgnoresImmunity and 4 for IgnoresDispel give 6, which has no name.
// Two joined values of EffectRelationshipFilter do have names: AllExcludeSelf is 1 + 8 = 9,
// AllyExcludeSelf 2 + 8 = 10. That enum and WorldPhase name no 0, which an unset field holds.
// Unknown is 0 in EffectMechanic but 1 in EffectMechanics.
DESCRIBE(AggregateConditionMode, VALUES(NONE, ANY, NOTALL, ALL))
DESCRIBE(CaptureEventContextOption, VALUES(None, Target, Caster))
DESCRIBE(EffectFlags, VALUES(None, IgnoresImmunity, IgnoresDispel, InvisibleForEnemy, ReplaceSame, UseActualCasterStats,
                          UseActualCasterModifiers))
DESCRIBE(EffectMechanic, VALUES(Unknown))
DESCRIBE(EffectMechanics, VALUES(None, Unknown))
DESCRIBE(EffectRelationshipFilter, VALUES(All, Ally, Enemy, ExcludeSelf, AllExcludeSelf, AllyExcludeSelf))
DESCRIBE(
    UnitBehaviourFlags, VALUES(None, Immaterial, TimeFreeze, Immovable, Indestructable, Blessed, Generous, GoodMood))
DESCRIBE(WorldPhase, VALUES(Active, CompletionAwait, Completion, Finished, ResultAwait))

DESCRIBE(EffectRef, BASE(EntityRef) FIELDS(executionWorldPhase, flags, mechanic, tags, vfxName))
DESCRIBE(AddCoinsEffectRef, BASE(EffectRef) FIELDS(amount, tag))
DESCRIBE(ChanceEffectRef, BASE(EffectRef) FIELDS(chance, failureEffect, successEffect))
DESCRIBE(ConditionalEffectRef, BASE(EffectRef) FIELDS(childEffect, condition))
DESCRIBE(DummyEffectRef, BASE(EffectRef) FIELDS(duration))
DESCRIBE(FilterEffectRef, BASE(EffectRef) FIELDS(childEffect, filters))
DESCRIBE(ModifierEffectRef, BASE(EffectRef) FIELDS(duration, variableDuration))
DESCRIBE(ModifyEffectStatEffectRef, BASE(ModifierEffectRef) FIELDS(effectTag))
DESCRIBE(ModifyEffectTimeScaleEffectRef, BASE(ModifyEffectStatEffectRef) FIELDS(timeScaleCoef))
DESCRIBE(PeriodicEffectRef, BASE(EffectRef) FIELDS(effectRef, interval, periods, startsImmediately))
DESCRIBE(QueryEffectRef, BASE(EffectRef) FIELDS(queryIds, queryMechanics, queryTags))
DESCRIBE(ImmunityEffectRef, BASE(QueryEffectRef) FIELDS(duration, resistChance))
DESCRIBE(SearchEffectBaseRef, BASE(EffectRef) FIELDS(canStack, childEffect, fallbackEffect, maxTargetCount,
                                  searchFilters, searchPriority, searchRelationship))
DESCRIBE(SetEffectRef, BASE(EffectRef) FIELDS(effectRefs))
DESCRIBE(TriggerEffectRef, BASE(EffectRef) FIELDS(activationCount, duration, effectRef, maxCount, triggers))
DESCRIBE(DispelEffectRef, BASE(QueryEffectRef))
DESCRIBE(InstantDeathEffectRef, BASE(EffectRef))
DESCRIBE(ModifyUnitStatEffectRef, BASE(ModifierEffectRef))
DESCRIBE(ModifyUnitBehaviourEffectRef, BASE(ModifyUnitStatEffectRef) FIELDS(behaviour))
DESCRIBE(SearchPriorityRef, BASE(EffectRef))
DESCRIBE(EffectConditionRef, BASE(EntityRef))
DESCRIBE(AggregateEffectConditionRef, BASE(EffectConditionRef) FIELDS(mode, subConditions))
DESCRIBE(VariantEffectConditionRef, BASE(EffectConditionRef) FIELDS(conditionVariants))
DESCRIBE(EffectTriggerRef, BASE(EntityRef))
DESCRIBE(EffectResolvedOnTargetTriggerRef, BASE(EffectTriggerRef) FIELDS(captureCasterAs, captureTargetAs, effectQuery))
DESCRIBE(OnUnitDeathTriggerRef, BASE(EffectTriggerRef) FIELDS(captureDeadUnitAs))

} // namespace Portable::Reference
