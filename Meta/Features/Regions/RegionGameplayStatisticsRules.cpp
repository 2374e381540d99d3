#include "Regions/RegionGameplayStatisticsRules.h"

#include "Current/EnemyKillInfo.h"
#include "Records/Armory.h"
#include "Records/BotAttacks.h"
#include "Records/Bots.h"
#include "Records/Campaign.h"
#include "Records/Damage.h"
#include "Records/GameFlow.h"
#include "Records/GameplayConfig.h"
#include "Records/RegionConditions.h"
#include "Records/Skills.h"
#include "Rules/MetaFeature.h"
#include "Rules/Rows.h"
#include "Text/Format.h"

namespace Kvd::Features::Regions::GameplayStatistics::Rules {

namespace {

const MetaFeature<RegionGameplayStatisticsRules> regionGameplayStatisticsFeature;

// Counts the uses of `skill`, or of all skills for none.
int64_t CountSkillUses(const GameResultForPlayerPayload& result, Ref<SkillRef> skill) {
    int64_t uses = 0;
    for (const auto& used : result.skillsUsed)
        if (!skill || used.skill == skill) uses += used.count;
    return uses;
}

bool HasAttackWithTag(Ref<BotAssemblyRef> bot, Ref<DamageTagRef> tag) {
    return bot && bot->prototype && std::ranges::any_of(bot->prototype->attacks, [&](Ref<BotAttackRef> attack) {
        return attack->attackDamageRef && attack->attackDamageRef->tags.Contains(tag);
    });
}

} // namespace

// An objective that is met once the sum of `countOf(condition, result)` over all runs reaches its count.
template<class T, class F> void RegionGameplayStatisticsRules::AddCounter(F countOf) {
    _trackers.Add(TypeOf<T>(), [countOf](const RegionConditionRef& condition, Row row, const Result& result) {
        Increase(row, &RegionGameplayStatisticsState::value, countOf(static_cast<const T&>(condition), result));
    });
    _rules.conditionRules.Add<T>([this](const T& condition) {
        return _finished.IsFinished(&condition) || GetStatisticsValue(&condition) >= condition.count;
    });
}

template<class T, class F> void RegionGameplayStatisticsRules::AddWinCounter(F countOf) {
    AddCounter<T>([countOf](const T& condition, const Result& result) -> int64_t {
        return result.status == GameResultStatus::Win ? countOf(condition, result) : 0;
    });
}

// Kills count in every run, won or not.
template<class T, class F> void RegionGameplayStatisticsRules::AddKillCounter(F counts) {
    AddCounter<T>([counts](const T& condition, const Result& result) {
        return std::ranges::count_if(
            result.enemyKillInfos, [&](const EnemyKillInfo& kill) { return counts(condition, kill); });
    });
}

// An objective that keeps the lowest time of a won run. A value of 0 means that there is no time yet.
template<class T, class F> void RegionGameplayStatisticsRules::AddBestTime(F secondsOf) {
    _trackers.Add(TypeOf<T>(), [secondsOf](const RegionConditionRef&, Row row, const Result& result) {
        const int32_t seconds = std::clamp<int64_t>(secondsOf(result), 0, std::numeric_limits<int32_t>::max());
        if (result.status == GameResultStatus::Win && seconds > 0 && (row->value == 0 || seconds < row->value))
            row.Set(&RegionGameplayStatisticsState::value, seconds);
    });
    _rules.conditionRules.Add<T>([this](const T& condition) {
        const int32_t best = GetStatisticsValue(&condition);
        return _finished.IsFinished(&condition) || (best >= 1 && best <= condition.count);
    });
}

RegionGameplayStatisticsRules::RegionGameplayStatisticsRules(PlayRules& rules)
    : _rules(rules), _finished(rules.Get<RegionFinishedConditionRules>()), _statistics(rules.state) {
    AddWinObjectives();
    AddKillObjectives();
}

void RegionGameplayStatisticsRules::AddWinObjectives() {
    AddWinCounter<CompleteRegionConditionRef>([](const auto&, const Result&) { return 1; });
    AddWinCounter<CompleteRegionWithNoReviveConditionRef>(
        [](const auto&, const Result& run) { return run.revivesUsed.IsEmpty(); });
    AddWinCounter<CompleteRegionUsingAnySkillsConditionRef>(
        [](const auto&, const Result& run) { return CountSkillUses(run, nullptr); });
    AddWinCounter<CompleteRegionUsingSpecificSkillConditionRef>(
        [](const auto& goal, const Result& run) { return CountSkillUses(run, goal.skillRef); });
    AddWinCounter<CompleteRegionWithSpecificAbilityConditionRef>(
        [](const auto& goal, const Result& run) { return run.chosenAbilities.Contains(goal.abilityRef); });
    AddBestTime<CompleteRegionInTimeConditionRef>([](const Result& run) { return run.timeInGameplaySeconds; });
    AddBestTime<CompleteAnyRoomInTimeConditionRef>([](const Result& run) {
        const auto fastest =
            std::ranges::min_element(run.roomCompletionTimes, {}, [](auto room) { return room.timeMs; });
        return fastest == run.roomCompletionTimes.end() ? 0 : fastest->timeMs / 1000;
    });
}

void RegionGameplayStatisticsRules::AddKillObjectives() {
    const auto isBot = [](const auto& goal, const auto& kill) { return kill.botAssemblyRef == goal.botAssemblyRef; };
    const auto isWeapon = [](const auto& goal, const auto& kill) { return kill.weaponGroupRef == goal.weaponGroupRef; };
    AddKillCounter<KillSpecificZombieConditionRef>(isBot);
    AddKillCounter<KillAnyZombieWithSpecificWeaponConditionRef>(isWeapon);
    AddKillCounter<KillShieldedZombieWithSpecificWeaponConditionRef>(
        [=](const auto& goal, const auto& kill) { return kill.shieldDamageRef && isWeapon(goal, kill); });
    AddKillCounter<KillSpecificTypeOfZombieConditionRef>([](const auto& goal, const auto& kill) {
        return !goal.damageTagRef || HasAttackWithTag(kill.botAssemblyRef, goal.damageTagRef);
    });
    AddKillCounter<KillSpecificZombieInTimeConditionRef>([=](const auto& goal, const auto& kill) {
        return isBot(goal, kill) && kill.timeMs / 1000 <= goal.killInTimeSec;
    });
    AddKillCounter<KillSpecificZombieWithAnySkillConditionRef>(
        [=](const auto& goal, const auto& kill) { return isBot(goal, kill) && kill.skill; });
    AddKillCounter<KillSpecificZombieWithSpecificDamageTagConditionRef>([=](const auto& goal, const auto& kill) {
        return isBot(goal, kill) && kill.damageTagRefs.Contains(goal.damageTagRef);
    });
    AddKillCounter<KillSpecificZombieWithSpecificWeaponConditionRef>(
        [=](const auto& goal, const auto& kill) { return isBot(goal, kill) && isWeapon(goal, kill); });
    AddKillCounter<KillSpecificZombieWithSpecificWeaponCategoryConditionRef>([=](const auto& goal, const auto& kill) {
        return isBot(goal, kill) && kill.weaponGroupRef && kill.weaponGroupRef->categoryRef == goal.weaponsCategoryRef;
    });
}

RegionGameplayStatisticsRules::Row RegionGameplayStatisticsRules::Find(Ref<RegionConditionRef> condition) const {
    return _statistics.Find(&RegionGameplayStatisticsState::conditionRef, WeakRef(condition));
}

bool RegionGameplayStatisticsRules::StatisticsExists(Ref<RegionRef> region) const {
    return std::ranges::any_of(region->conditions, [this](auto condition) { return StatisticsExists(condition); });
}

int32_t RegionGameplayStatisticsRules::GetStatisticsValue(Ref<RegionConditionRef> condition) const {
    const Row row = Find(condition);
    return row ? row->value : 0;
}

void RegionGameplayStatisticsRules::CreateStatistics(Ref<RegionConditionRef> condition) {
    _statistics.GetOrAdd(&RegionGameplayStatisticsState::conditionRef, WeakRef(condition));
}

void RegionGameplayStatisticsRules::RemoveStatistics(Ref<RegionConditionRef> condition) {
    if (const Row row = Find(condition)) _statistics.Remove(row.id());
}

void RegionGameplayStatisticsRules::CleanUpEmptyConditionStatistics() {
    const auto& conditions = _rules.reference->GetAll<RegionConditionRef>();
    for (const Row& row : _statistics.All())
        if (std::ranges::none_of(conditions, [&](auto condition) { return WeakRef(condition) == row->conditionRef; }))
            _statistics.Remove(row.id());
}

void RegionGameplayStatisticsRules::Track(const Result& result) {
    if (result.playedRegionRef->gameplayType != GameplayType::Campaign) return;
    for (const Ref<RegionConditionRef> condition : result.playedRegionRef->conditions) {
        const Row row = Find(condition);
        if (!row) continue;
        const Type& type = TypeOf(*condition);
        const auto* track = _trackers.FindExact(type);
        if (!track)
            throw InvalidOperationException(
                Format("No descriptor is registered for RegionConditionRef {0} of type {1}", condition->id, type.name));
        (*track)(*condition, row, result);
    }
}

} // namespace Kvd::Features::Regions::GameplayStatistics::Rules
