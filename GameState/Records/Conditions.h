#pragma once
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Rooms.h"

namespace Kvd::Conditions::Reference {

enum class ComparisonOperator : int32_t { Equal, GreaterThan, GreaterThanOrEqual, LessThan, LessThanOrEqual };

// Something that is met or not.
struct ConditionRef : EntityRef {

protected:
    ConditionRef() = default;
};

// Compares a number of the player with its own.
struct ComparisonConditionRef : ConditionRef {
    ComparisonOperator comparisonOperator{};
};

struct AlwaysMetConditionRef : ConditionRef {};

// Is met when all of its conditions are; an empty list is met, too.
struct CompositeAndConditionRef : ConditionRef {
    List<Ref<ConditionRef>> conditions;
};

// Is met when any of its conditions is.
struct CompositeOrConditionRef : ConditionRef {
    List<Ref<ConditionRef>> conditions;
};

struct InverseConditionRef : ConditionRef {
    Ref<ConditionRef> condition;
};

struct DateTimeConditionRef : ComparisonConditionRef {
    DateTime dateTime = DateTime::UnixEpoch;
};

struct AccountCreateDateTimeConditionRef : ComparisonConditionRef {
    DateTime dateTime = DateTime::UnixEpoch;
};

// Met in the active part of each period. Times are UTC.
struct PeriodConditionRef : ConditionRef {
    TimeSpan activeDurationTimeSpan; // length of the active part, which begins with the period
    TimeSpan periodTimeSpan;         // 0 is a single period
    DateTime startDateTime = DateTime::UnixEpoch;
};

struct CurrentSessionDurationConditionRef : ComparisonConditionRef {
    TimeSpan durationTimeSpan;
};

struct TimeFromAccountCreateConditionRef : ComparisonConditionRef {
    TimeSpan timeSpan;
};

// Compares the time between the last session and this one.
struct TimeFromLastSessionConditionRef : ComparisonConditionRef {
    TimeSpan timeFromLastSession;
};

} // namespace Kvd::Conditions::Reference

namespace Kvd::Features::Regions::Conditions::Reference {

// A goal of a region.
struct RegionConditionRef : ConditionRef {
    int32_t count = 0; // how often; the most seconds where time is the goal
    int32_t index = 0; // where it stands in the saved state: never change it
    LocalizedStringId lidName;
    int32_t order = 0;
    Ref<RegionRef> regionRef;

protected:
    RegionConditionRef() = default;
};

} // namespace Kvd::Features::Regions::Conditions::Reference

namespace Portable::Reference {

struct TimeFromLastPaymentConditionRef : ComparisonConditionRef {
    TimeSpan timeSpan;
};

} // namespace Portable::Reference

namespace Kvd::Features::Conditions::Specific::Scripts::Reference {

struct TimeFromLastAdShowConditionRef : ComparisonConditionRef {
    TimeSpan timeFromLastAd;
};

} // namespace Kvd::Features::Conditions::Specific::Scripts::Reference

namespace Features::Conditions::Specific::Scripts::Reference {

struct TimeInGameplayConditionRef : ComparisonConditionRef {
    TimeSpan totalTime;
};

struct TotalTimeInGameConditionRef : ComparisonConditionRef {
    TimeSpan totalTime;
};

} // namespace Features::Conditions::Specific::Scripts::Reference
