#pragma once
#include "Records/Forward.h"

namespace Kvd::Conditions::Reference {

enum class ComparisonOperator : int32_t { Equal, GreaterThan, GreaterThanOrEqual, LessThan, LessThanOrEqual };

struct ConditionRef : EntityRef {

protected:
    ConditionRef() = default;
};

struct ComparisonConditionRef : ConditionRef {
    ComparisonOperator comparisonOperator{};
};

struct AlwaysMetConditionRef : ConditionRef {};

struct CompositeAndConditionRef : ConditionRef {
    List<Ref<ConditionRef>> conditions;
};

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

struct PeriodConditionRef : ConditionRef {
    TimeSpan activeDurationTimeSpan;
    TimeSpan periodTimeSpan;
    DateTime startDateTime = DateTime::UnixEpoch;
};

struct CurrentSessionDurationConditionRef : ComparisonConditionRef {
    TimeSpan durationTimeSpan;
};

struct TimeFromAccountCreateConditionRef : ComparisonConditionRef {
    TimeSpan timeSpan;
};

struct TimeFromLastSessionConditionRef : ComparisonConditionRef {
    TimeSpan timeFromLastSession;
};

} // namespace Kvd::Conditions::Reference

namespace Kvd::Features::Regions::Conditions::Reference {

struct RegionConditionRef : ConditionRef {
    int32_t count = 0;
    int32_t index = 0;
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
