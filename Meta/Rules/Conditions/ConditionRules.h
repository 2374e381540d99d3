#pragma once
#include "Records/Conditions.h"
#include "Reference/Expressions.h"
#include "Rules/ByClass.h"

namespace Kvd::Meta::Rules {
class PlayRules;
}

namespace Kvd::Conditions::Rules {

using Reference::ComparisonOperator;

// Says which conditions are met. The rules that have the data register how to test a class of conditions:
//
//     conditions.Add<HeroUnlockedConditionRef>([this](const auto& hero) { return IsUnlocked(hero.heroRef); });
//     conditions.Add<GearScoreConditionRef>([this](const auto&) { return score; }, &GearScoreConditionRef::gearScore);
class ConditionRules {
public:
    // Classes that are not added here are left to `shared`, if there is one.
    explicit ConditionRules(Meta::Rules::PlayRules& rules, const ConditionRules* shared = nullptr);

    bool IsMet(Ref<ConditionRef> condition) const;

    template<class T, class F> void Add(F isMet) {
        _tests.Add(TypeOf<T>(), [isMet = std::move(isMet)](const ConditionRef& condition) -> bool {
            return isMet(static_cast<const T&>(condition));
        });
    }
    // Compares a value of the player's with one of the record, which is a member or a function of it. Times count in
    // whole seconds, formulas by their values.
    template<std::derived_from<ComparisonConditionRef> T, class Player, class Own> void Add(Player player, Own own) {
        Add<T>([this, player = std::move(player), own = std::move(own)](const T& condition) {
            return Compare(
                ToNumber(player(condition)), condition.comparisonOperator, ToNumber(std::invoke(own, condition)));
        });
    }

    static bool Compare(int64_t player, ComparisonOperator comparison, int64_t own);

    // Answers are cached until the state or the time changes. Code that makes them depend on more calls this when that
    // changes; an answer that is being worked out at that moment is not cached either.
    void Forget() const;

private:
    struct Moment {
        int32_t version = 0;
        DateTime time;
        bool operator==(const Moment&) const = default;
    };

    int64_t ToNumber(int64_t number) const { return number; }
    int64_t ToNumber(TimeSpan span) const { return span / TimeSpan::Second; }
    int64_t ToNumber(DateTime time) const { return time.UnixSeconds(); }
    int64_t ToNumber(const StringExpression& formula) const;

    bool Ask(const ConditionRef& condition) const;

    Meta::Rules::PlayRules& _rules;
    const ConditionRules* _shared;
    Meta::ByClass<std::function<bool(const ConditionRef&)>> _tests;
    mutable Map<const ConditionRef*, bool> _answers; // of this moment
    mutable Moment _moment;
    mutable int32_t _forgotten = 0, _depth = 0;
};

} // namespace Kvd::Conditions::Rules

using Kvd::Conditions::Rules::ConditionRules;
