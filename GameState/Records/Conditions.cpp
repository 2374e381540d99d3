/*
 * Describes the conditions that other records point to. They all build on ConditionRef: the
 * comparisons add an operator through ComparisonConditionRef, and the composite and inverse ones
 * hold further conditions, so conditions can form a tree. Each entry names only the fields its own
 * struct adds.
 */
#include "Records/Conditions.h"

#include "Types/Describe.h"

namespace Kvd::Conditions::Reference {

// Equal is value 0 and so the default operator. A PeriodConditionRef with a period of 7 days and
// an active part of 2 is met for the first 2 days from startDateTime, and again from day 7 to day
// 9.
DESCRIBE(ComparisonOperator, VALUES(Equal, GreaterThan, GreaterThanOrEqual, LessThan, LessThanOrEqual))

DESCRIBE(ConditionRef, BASE(EntityRef))
DESCRIBE(ComparisonConditionRef, BASE(ConditionRef) FIELDS(comparisonOperator))
DESCRIBE(AlwaysMetConditionRef, BASE(ConditionRef))
DESCRIBE(CompositeAndConditionRef, BASE(ConditionRef) FIELDS(conditions))
DESCRIBE(CompositeOrConditionRef, BASE(ConditionRef) FIELDS(conditions))
DESCRIBE(InverseConditionRef, BASE(ConditionRef) FIELDS(condition))
DESCRIBE(DateTimeConditionRef, BASE(ComparisonConditionRef) FIELDS(dateTime))
DESCRIBE(AccountCreateDateTimeConditionRef, BASE(ComparisonConditionRef) FIELDS(dateTime))
DESCRIBE(PeriodConditionRef, BASE(ConditionRef) FIELDS(activeDurationTimeSpan, periodTimeSpan, startDateTime))
DESCRIBE(CurrentSessionDurationConditionRef, BASE(ComparisonConditionRef) FIELDS(durationTimeSpan))
DESCRIBE(TimeFromAccountCreateConditionRef, BASE(ComparisonConditionRef) FIELDS(timeSpan))
DESCRIBE(TimeFromLastSessionConditionRef, BASE(ComparisonConditionRef) FIELDS(timeFromLastSession))

} // namespace Kvd::Conditions::Reference

namespace Kvd::Features::Regions::Conditions::Reference {

// The constructor is protected, so only types derived from it can be created.
DESCRIBE(RegionConditionRef, BASE(ConditionRef) FIELDS(count, index, lidName, order, regionRef))

} // namespace Kvd::Features::Regions::Conditions::Reference

namespace Portable::Reference {

// The operator is described with the base, so only the time span is named.
DESCRIBE(TimeFromLastPaymentConditionRef, BASE(ComparisonConditionRef) FIELDS(timeSpan))

} // namespace Portable::Reference

namespace Kvd::Features::Conditions::Specific::Scripts::Reference {

// Stands apart because its struct is declared in this namespace.
DESCRIBE(TimeFromLastAdShowConditionRef, BASE(ComparisonConditionRef) FIELDS(timeFromLastAd))

} // namespace Kvd::Features::Conditions::Specific::Scripts::Reference

namespace Features::Conditions::Specific::Scripts::Reference {

// This namespace has no leading Kvd, unlike the one above, so the two are different scopes.
DESCRIBE(TimeInGameplayConditionRef, BASE(ComparisonConditionRef) FIELDS(totalTime))
DESCRIBE(TotalTimeInGameConditionRef, BASE(ComparisonConditionRef) FIELDS(totalTime))

} // namespace Features::Conditions::Specific::Scripts::Reference
