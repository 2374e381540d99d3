#include "Rules/Conditions/ConditionRules.h"

#include "Current/GameState.h"
#include "Records/PlayerConditions.h"
#include "Rules/Nesting.h"
#include "Rules/PlayRules.h"
#include "Text/Format.h"

namespace Kvd::Conditions::Rules {

namespace {

using namespace Reference;

bool IsInPeriod(const PeriodConditionRef& condition, DateTime now) {
    const TimeSpan elapsed = now - condition.startDateTime;
    if (elapsed < TimeSpan()) return false;
    const bool isRepeated = condition.periodTimeSpan > TimeSpan();
    return (isRepeated ? elapsed % condition.periodTimeSpan : elapsed) < condition.activeDurationTimeSpan;
}

} // namespace

ConditionRules::ConditionRules(Meta::Rules::PlayRules& rules, const ConditionRules* shared)
    : _rules(rules), _shared(shared) {
    Add<AlwaysMetConditionRef>([](const auto&) { return true; });
    Add<InverseConditionRef>([this](const auto& inverse) { return !IsMet(inverse.condition); });
    const auto isMet = [this](Ref<ConditionRef> condition) { return IsMet(condition); };
    Add<CompositeAndConditionRef>([=](const auto& all) { return std::ranges::all_of(all.conditions, isMet); });
    Add<CompositeOrConditionRef>([=](const auto& any) { return std::ranges::any_of(any.conditions, isMet); });

    Add<PeriodConditionRef>([&](const auto& period) { return IsInPeriod(period, rules.utcTime()); });
    Add<DateTimeConditionRef>([&](const auto&) { return rules.utcTime(); }, &DateTimeConditionRef::dateTime);

    const GameState& state = *rules.gameState;
    Add<AccountCreateDateTimeConditionRef>(
        [&](const auto&) { return state.creationTime; }, &AccountCreateDateTimeConditionRef::dateTime);
    Add<TimeFromAccountCreateConditionRef>([&](const auto&) {
        return rules.utcTime() - rules.BegunAt(state.creationTime);
    }, &TimeFromAccountCreateConditionRef::timeSpan);
    Add<AudienceConditionRef>([&](const auto& audience) {
        return std::abs(state.creationTime.UnixMilliseconds()) % 100 < audience.audiencePercent;
    });
    Add<PlatformConditionRef>([&](const auto& condition) { return state.currentPlatform == condition.platform; });
    Add<PartnerConditionRef>([&](const auto& condition) { return condition.partners.Contains(state.currentPartner); });
    Add<DeviceNameConditionRef>([&](const auto& condition) {
        return condition.deviceNameList.Contains(state.currentDeviceName) != condition.metIfNotInList;
    });
}

int64_t ConditionRules::ToNumber(const StringExpression& formula) const {
    return _rules.evaluator.Evaluate(formula).ToInteger<int64_t>();
}

bool ConditionRules::IsMet(Ref<ConditionRef> condition) const {
    if (!condition) throw ArgumentNullException("condition");
    const Moment now{_rules.version(), _rules.utcTime()};
    if (now != _moment) {
        _moment = now;
        Forget();
    }
    if (const bool* answer = _answers.Find(condition.Get())) return *answer;

    const int32_t forgotten = _forgotten;
    const bool isMet = Ask(*condition);
    if (forgotten == _forgotten) _answers.Set(condition.Get(), isMet);
    return isMet;
}

bool ConditionRules::Ask(const ConditionRef& condition) const {
    const Meta::Nesting nesting(_depth);
    const Type& type = TypeOf(condition);
    if (const auto* test = _tests.FindExact(type)) return (*test)(condition);
    if (_shared) return _shared->Ask(condition);
    throw InvalidOperationException(
        Format("No descriptor is registered for condition {0} of type {1}", condition.id, type.name));
}

bool ConditionRules::Compare(int64_t player, ComparisonOperator comparison, int64_t own) {
    switch (comparison) {
    case ComparisonOperator::Equal: return player == own;
    case ComparisonOperator::GreaterThan: return player > own;
    case ComparisonOperator::GreaterThanOrEqual: return player >= own;
    case ComparisonOperator::LessThan: return player < own;
    case ComparisonOperator::LessThanOrEqual: return player <= own;
    }
    throw InvalidOperationException(Format("Unknown comparison operator {0}", static_cast<int32_t>(comparison)));
}

void ConditionRules::Forget() const {
    _answers.Clear();
    _forgotten++;
}

} // namespace Kvd::Conditions::Rules
