#include "Core/MatchSystems.h"

#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"

#include <gtest/gtest.h>

namespace {

// Does something in one of its calls.
struct Acting final : System {
    std::function<void()> onExecute, onCleanup;

    void Execute() override {
        if (onExecute) onExecute();
    }
    void Cleanup() override {
        if (onCleanup) onCleanup();
    }
};

struct MatchSystemsTest : testing::Test {
    MatchSystemsTest() {
        contexts.singleton.Set<UniqueComponent>(true);
        time.delta = 0.25f;
        systems.Initialize();
    }

    std::shared_ptr<Acting> AddTo(SystemGroup& group) {
        auto system = std::make_shared<Acting>();
        group.Add(system);
        return system;
    }
    void Pause(bool value) { contexts.singleton.uniqueEntity().Set<PausedComponent>(value); }

    Contexts contexts;
    MatchSystems systems{contexts};
    Time time;
};

} // namespace

TEST_F(MatchSystemsTest, EachPassHasOneTickWhateverFails) {
    struct {
        void (MatchSystems::*pass)(const Time&);
        SystemGroup& group;
        std::function<bool(EventsEntity)> isTick;
    } const passes[] = {
        {&MatchSystems::Update, systems.core, [](EventsEntity tick) { return tick.Has<UpdateComponent>(); }},
        {&MatchSystems::FixedUpdate, systems.fixedUpdate,
            [](EventsEntity tick) { return tick.Has<FixedUpdateComponent>(); }},
        {&MatchSystems::LateUpdate, systems.lateUpdate,
            [](EventsEntity tick) { return tick.Has<LateUpdateComponent>(); }},
    };
    const EventsGroup ticks = contexts.events.GetGroup<AllOf<GlobalEventComponent>>();
    const auto fail = [] { throw InvalidOperationException("Bad data"); };
    const auto cleaner = AddTo(systems.clean);
    for (const auto& [pass, group, isTick] : passes) {
        const auto failing = AddTo(group), last = AddTo(group);
        bool isCleaned = false;
        last->onCleanup = [&] { isCleaned = true; };
        for (std::function<void()>* call : {&failing->onExecute, &failing->onCleanup, &cleaner->onExecute}) {
            *call = fail;
            for (int i = 0; i < 2; i++) {
                isCleaned = false;
                EXPECT_THROW((systems.*pass)(time), InvalidOperationException);
                EXPECT_TRUE(isCleaned);
                EXPECT_EQ(contexts.events.Entities().Count(), 0);
            }
            *call = nullptr;
        }
        int calls = 0;
        last->onExecute = [&] {
            calls++;
            EXPECT_TRUE(isTick(ticks.Single()));
            EXPECT_EQ(ticks.Single().Get<DeltaTimeComponent>().deltaTime, 0.25f);
        };
        (systems.*pass)(time);
        EXPECT_EQ(calls, 1);
    }
}

TEST_F(MatchSystemsTest, EventsLiveUntilTheyWereDelivered) {
    const auto raise = [&] { return contexts.events.CreateEntity(); };
    const EventsEntity now = raise(), next = raise(), later = raise(), handled = raise();
    now.Set<ToDeleteComponent>(true);
    next.Set<InactiveComponent>(true);
    later.Set<InactiveComponent>(true);
    later.Add<DelayedInactiveComponent>(2.f);

    std::vector<EventsEntity> seen;
    AddTo(systems.core)->onExecute = [&] {
        for (const EventsEntity event :
            contexts.events.GetGroup<AnyOf<ToDeleteComponent>, NoneOf<GlobalEventComponent>>())
            seen.push_back(event);
        if (time.scaled == 1) raise().Set<InactiveComponent>(true); // for the next pass
    };
    const auto pass = [&](double scaled) {
        seen.clear();
        time.scaled = scaled;
        systems.Update(time);
        return seen;
    };
    EXPECT_EQ(pass(1), (std::vector{now, next}));
    EXPECT_EQ(contexts.events.Entities().Count(), 3);
    Pause(true);
    EXPECT_TRUE(pass(9).empty());
    Pause(false);
    EXPECT_EQ(pass(1.9).size(), 1);
    EXPECT_EQ(pass(2), std::vector{later});
    EXPECT_TRUE(pass(3).empty());
    EXPECT_TRUE(handled);
}

TEST_F(MatchSystemsTest, APauseStopsTheClockAndThePhysics) {
    std::string calls;
    for (const auto& [group, letter] :
        std::initializer_list<std::pair<SystemGroup&, char>>{{systems.core, 'u'}, {systems.fixedUpdate, 'f'},
            {systems.lateUpdate, 'l'}, {systems.pauseResistant, 'U'}, {systems.pauseResistantLateUpdate, 'L'}})
        AddTo(group)->onExecute = [&calls, letter] { calls += letter; };
    const auto frame = [&] {
        time.scaled += 1;
        systems.FixedUpdate(time);
        systems.Update(time);
        systems.LateUpdate(time);
    };
    frame();
    Pause(true);
    frame();
    EXPECT_EQ(contexts.game.Get<TimeComponent>().time, 1);
    Pause(false);
    frame();
    EXPECT_EQ(contexts.game.Get<TimeComponent>().time, 3);
    EXPECT_EQ(calls, "fulULful");
}

TEST_F(MatchSystemsTest, EntitiesGoAfterTheirTime) {
    const GameEntity entity = contexts.game.CreateEntity();
    entity.Add<DelayedDeleteComponent>(0.5f);
    for (int i = 0; i < 2; i++) {
        systems.Update(time);
        systems.LateUpdate(time); // counts nothing
        EXPECT_TRUE(entity);
    }
    systems.Update(time);
    EXPECT_FALSE(entity);
}

TEST_F(MatchSystemsTest, APauseStopsTheTime) {
    const GameEntity pause = contexts.game.GetUniqueEntity<PauseProcessingComponent>();
    Pause(true);
    systems.Update(time);
    EXPECT_EQ(pause.Get<TimeScalingComponent>().timeScale, 0);
    Pause(false);
    systems.Update(time);
    EXPECT_FALSE(pause.Has<TimeScalingComponent>());
}

TEST_F(MatchSystemsTest, PassesOfARoomAreCounted) {
    const SingletonEntity room = contexts.singleton.uniqueEntity();
    room.Add<FrameCounterComponent>(0);
    room.Set<ZeroFrameComponent>(true);
    for (int i = 1; i <= 2; i++) {
        systems.Update(time);
        EXPECT_EQ(room.Get<FrameCounterComponent>().currentFrameNumber, i);
        EXPECT_FALSE(room.Has<ZeroFrameComponent>());
    }
}
