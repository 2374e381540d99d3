#include "Current/GameState.h"
#include "Records/FeatureConditions.h"
#include "Records/Features.h"
#include "Records/Forward/Game.h"
#include "Records/GameConfig.h"
#include "Records/PlayerConditions.h"
#include "Rules/Conditions/FeaturesBlockerRules.h"
#include "Rules/MetaFeature.h"
#include "Rules/RulesExecutionListener.h"
#include "Rules/Tasks/ScheduleRules.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

namespace {

// Does what a test wants in each pass.
struct TrialsRules final : IUpdateRules {
    explicit TrialsRules(PlayRules&) {}

    void Update() override {
        if (onUpdate) onUpdate();
    }

    std::function<void()> onUpdate;
};
const MetaFeature<TrialsRules> trials;

struct Rules : testing::Test {
    // Ends the records and begins the game.
    PlayRules& Begin() {
        game.emplace(std::make_shared<IReference>(std::move(records.records), ""));
        return game->rules;
    }

    TestRecords records;
    std::optional<TestGame> game;
};

TEST_F(Rules, AreAskedAgainUntilNothingChanges) {
    PlayRules& rules = Begin();
    Tracked<GeoIpState> state(rules.state);
    int32_t passes = 0, changes = 3;
    auto& onUpdate = rules.Get<TrialsRules>().onUpdate;
    onUpdate = [&] {
        if (passes++ < changes) state.Set(&GeoIpState::locale, std::to_string(passes));
    };
    rules.Update();
    EXPECT_EQ(passes, 4);
    changes = 100;
    EXPECT_THROW(rules.Update(), InvalidOperationException);
    EXPECT_EQ(passes, 4 + 9);

    onUpdate = [&] { rules.Update(); };
    EXPECT_THROW(rules.Update(), InvalidOperationException);
    onUpdate = nullptr;
    EXPECT_NO_THROW(rules.Update());
}

TEST_F(Rules, KnowWhichConditionsAreMet) {
    auto& period = records.Add<PeriodConditionRef>("period");
    period.startDateTime = DateTime(2026, 1, 1);
    period.periodTimeSpan = TimeSpan::Day;
    period.activeDurationTimeSpan = TimeSpan::Hour;
    auto& old = records.Add<TimeFromAccountCreateConditionRef>("old");
    old.comparisonOperator = ComparisonOperator::GreaterThan;
    old.timeSpan = TimeSpan::Day;
    records.Add<InverseConditionRef>("young").condition = &old;
    records.Add<CompositeAndConditionRef>("both").conditions = {&period, &old};
    records.Add<CompositeOrConditionRef>("any").conditions = {&period, &old};
    auto& endless = records.Add<InverseConditionRef>("endless");
    endless.condition = &endless;
    records.Add<SubscriptionActiveConditionRef>("unknown");
    auto& runs = records.Add<GameplayRunCountConditionRef>("runs");
    runs.comparisonOperator = ComparisonOperator::Equal;
    runs.count = StringExpression("1 + 2");
    PlayRules& rules = Begin();
    rules.conditionRules.Add<GameplayRunCountConditionRef>(
        [](const auto&) { return 3; }, &GameplayRunCountConditionRef::count);
    EXPECT_TRUE(rules.conditionRules.IsMet(&runs));

    const auto met = [&](TimeSpan age) {
        game->clock->now = game->state->creationTime + age;
        String names;
        for (const char* id : {"period", "old", "young", "both", "any"})
            if (rules.conditionRules.IsMet(rules.reference->Get<ConditionRef>(EntityRefId(id))))
                names = names + id + " ";
        return names;
    };
    EXPECT_EQ(met(TimeSpan()), "period young any ");
    EXPECT_EQ(met(TimeSpan::Hour), "young ");
    EXPECT_EQ(met(TimeSpan::Day), "period young any ");
    EXPECT_EQ(met(TimeSpan::Day + TimeSpan::Second), "period old both any ");
    EXPECT_EQ(met(2 * TimeSpan::Day - TimeSpan::Second), "old any ");
    for (const char* id : {"endless", "unknown"})
        EXPECT_THROW(
            rules.conditionRules.IsMet(rules.reference->Get<ConditionRef>(EntityRefId(id))), InvalidOperationException);
    EXPECT_THROW(rules.conditionRules.IsMet(nullptr), ArgumentException);
}

TEST_F(Rules, CompleteTasksInTime) {
    auto& timer = records.Add<TimerTaskRef>("timer");
    timer.timerTimeSpan = 3 * TimeSpan::Hour;
    auto& day = records.Add<WaitNextPeriodTaskRef>("day");
    day.periodTimeSpan = TimeSpan::Day;
    records.Add<WaitNextPeriodTaskRef>("never");
    auto& active = records.Add<ActivePeriodTaskRef>("active");
    active.periodTimeSpan = TimeSpan::Day;
    active.activeDurationTimeSpan = 12 * TimeSpan::Hour;
    auto& schedule = records.Add<ScheduleRef>("schedule");
    auto& period = records.Add<SchedulePeriodRef>("schedule_period");
    period.startDateTime = DateTime(2026, 1, 2);
    period.endDateTime = DateTime(2026, 1, 3);
    schedule.periods = {&period};
    records.Add<ScheduleCompleteTaskRef>("end").scheduleRef = &schedule;
    records.Add<ScheduleNextStartTaskRef>("start").scheduleRef = &schedule;
    records.Add<WhenAllTaskRef>("all").tasks = {&timer, &day};
    records.Add<WhenAnyTaskRef>("any").tasks = {&timer, &day};
    records.Add<InverseTaskRef>("inverse").task = &timer;
    PlayRules& rules = Begin();

    // When a task that is started at 10 in the morning of the first day completes, and when it says it will.
    const DateTime midnight(2026, 1, 1), start = midnight + 10 * TimeSpan::Hour;
    const std::tuple<const char*, int32_t, int32_t> cases[] = {{"timer", 13, 13}, {"day", 24, 24}, {"never", 99, 99},
        {"active", 12, 12}, {"end", 10, 99}, {"start", 24, 24}, {"all", 24, 13}, {"any", 13, 13}};
    for (const auto& [id, hour, next] : cases) {
        game->clock->now = start;
        const auto task = rules.taskRules.Start(rules.reference->Get<TaskRef>(EntityRefId(id)));
        int32_t completed = 10;
        while (completed < 99 && !rules.taskRules.IsCompleted(task))
            game->clock->now = midnight + ++completed * TimeSpan::Hour;
        EXPECT_EQ(completed, hour) << id;
        const auto nextTime = rules.taskRules.GetNextUpdateTime(*task);
        EXPECT_EQ(nextTime ? (*nextTime - midnight) / TimeSpan::Hour : 99, next) << id;
    }
    game->clock->now = start;
    const auto inverse = rules.taskRules.Start(rules.reference->Get<TaskRef>(EntityRefId("inverse")));
    EXPECT_TRUE(rules.taskRules.IsCompleted(inverse));
    List<TaskProgress> progress;
    rules.taskRules.GetProgress(*inverse, progress);
    ASSERT_EQ(progress.Count(), 2);
    EXPECT_EQ(progress[1].taskRef, Ref<TaskRef>(&timer));
    EXPECT_EQ(progress[1].currentValue, 0);
    inverse->children = nullptr; // as in a save from when its record was of another class
    EXPECT_TRUE(rules.taskRules.IsCompleted(inverse));
}

TEST(Transactions, AreOpenOneAtATime) {
    MetaRulesExecutionListener listener;
    {
        const Disposable transaction = listener.BeginTransaction();
        EXPECT_TRUE(listener.isInTransaction());
        EXPECT_THROW((void)listener.BeginTransaction(), InvalidOperationException);
    }
    EXPECT_FALSE(listener.isInTransaction());
}

TEST_F(Rules, OpenFeaturesForGood) {
    auto& period = records.Add<PeriodConditionRef>("period");
    period.startDateTime = DateTime(2026, 1, 1);
    period.activeDurationTimeSpan = TimeSpan::Hour;
    auto& talents = records.Add<TalentsConfigRef>("talents");
    talents.unlockConditionRef = &period;
    PlayRules& rules = Begin();
    const auto& blocker = rules.Get<FeaturesBlockerRules>();
    EXPECT_FALSE(blocker.IsUnlocked(&talents));
    rules.Update();
    EXPECT_TRUE(blocker.IsUnlocked(&talents));
    game->clock->now = DateTime(2026, 2, 1);
    rules.Update();
    EXPECT_TRUE(blocker.IsUnlocked(&talents));
}

} // namespace

} // namespace Kvd::Test
