#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/ActionEvents.h"
#include "Core/Events/DamageEvents.h"
#include "Core/Events/RoomEvents.h"
#include "Core/MatchSystems.h"
#include "Records/Voiceovers.h"

#include <gtest/gtest.h>

namespace {

struct EventsTest : testing::Test {
    EventsTest() {
        contexts.singleton.Set<UniqueComponent>(true);
        match = contexts.singleton.uniqueEntity();
    }

    void Pass(float scaled) {
        time.scaled = scaled;
        systems.Update(time);
    }
    GameEntity Character() {
        const GameEntity character = contexts.game.CreateEntity();
        character.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
        return character;
    }

    Contexts contexts;
    SingletonEntity match;
    MatchSystems systems{contexts};
    Time time;
};

} // namespace

TEST_F(EventsTest, LiveAsTheirComponentsSay) {
    const EventsEntity now = CreateEvent<KillEventComponent>(contexts.events, EntityId{1}, EntityId{2});
    const EventsEntity next = CreateEvent<StartDashEventComponent>(contexts.events, EntityId{1});
    const EventsEntity handled = CreateEvent<StageIntroEventComponent>(contexts.events);
    const EventsEntity later = CreateDelayedEvent<LevelUpEventComponent>(contexts.events, 2, 7, EntityId{1});
    EXPECT_EQ(now.Get<KillEventComponent>().targetId, EntityId{2});
    EXPECT_TRUE(next.Has<InactiveComponent>());
    Pass(1);
    EXPECT_FALSE(now || next);
    EXPECT_TRUE(handled.Has<StageIntroEventComponent>());
    EXPECT_EQ(later.Get<LevelUpEventComponent>().newLevel, 7);
    Pass(2);
    EXPECT_TRUE(handled);
    EXPECT_FALSE(later);
}

// Who waits for living events must not be told of one that is still to come.
TEST_F(EventsTest, AreNeverSeenTooEarly) {
    Collector<EventsContext> living(
        {contexts.events.GetGroup<AllOf<BossDeadEventComponent>, NoneOf<InactiveComponent>>().Added()});
    CreateEvent<BossDeadEventComponent>(contexts.events, EntityId{1});
    std::vector<EventsEntity> seen;
    living.Take(seen);
    EXPECT_TRUE(seen.empty());
}

TEST_F(EventsTest, ALineIsSaidAfterItsDelay) {
    struct Random : RandomHelper {
        float GetRange(float, float maxValue) override { return maxValue; }
    } random;
    contexts.game.Replace<TimeComponent>(0, 10.f);
    VoiceoverRef line;
    EXPECT_TRUE(CreateVoiceoverEventEntity(contexts, random, &line).Has<ToDeleteComponent>());
    line.maxDelay = 3;
    const EventsEntity delayed = CreateVoiceoverEventEntity(contexts, random, &line);
    EXPECT_EQ(delayed.Get<DelayedInactiveComponent>().activationTime, 13);
}

TEST_F(EventsTest, AnElementShowsWhenNobodyHidesIt) {
    contexts.game.Set<ElementActivitiesComponent>();
    for (const bool activity : {false, false, true})
        CreateGameElementActivityChangeEventEntity(contexts, ElementType::Minimap, activity);
    const auto& hidden = contexts.game.Get<ElementActivitiesComponent>().elementActivities;
    EXPECT_EQ(hidden.Get(ElementType::Minimap), 1);
}

// The time can run out in the moment of the player's death.
TEST_F(EventsTest, TheLastReasonEndsTheRoom) {
    const auto ask = [&] {
        CreateRequestMatchEndEventEntity(contexts.events, RoomEndReasonTypes::Lose);
        CreateRequestMatchEndEventEntity(contexts.events, RoomEndReasonTypes::TimeIsUp);
        Pass(1);
        return match.Get<MatchEndRequestedComponent>().roomEndReason;
    };
    EXPECT_EQ(ask(), RoomEndReasonTypes::TimeIsUp);
    EXPECT_FALSE(match.Get<MissionCompletedComponent>().win);

    const GameEntity player = Character();
    player.Set<ActiveCharacterComponent>(true);
    player.Add<DeathInfoComponent>().isHardEnrage = true;
    EXPECT_EQ(ask(), RoomEndReasonTypes::HardEnrage);
}

TEST_F(EventsTest, ABotWakesUpAfterTheCutscene) {
    const GameEntity bot = Character();
    bot.Set<BotMindDisabledComponent>(true);
    const EventsEntity event = CreateEnableBotMindEventEntity(contexts.events, 2, bot.Get<EntityIdComponent>().id);
    CreateEnableBotMindEventEntity(contexts.events, 1, EntityId{999}); // gone
    EXPECT_EQ(contexts.events.Find<EntityIdComponent>(event.Get<EntityIdComponent>().id), event);
    Pass(1);
    EXPECT_TRUE(bot.Has<BotMindDisabledComponent>());
    Pass(2);
    EXPECT_FALSE(bot.Has<BotMindDisabledComponent>());
}

TEST_F(EventsTest, PreparedShotsAreFiredWhenTheirTimeHasCome) {
    Collector<EventsContext> fired({contexts.events.GetGroup<AllOf<WeaponShotsCountComponent>>().Added()});
    const GameEntity prepared = contexts.game.CreateEntity();
    prepared.Add<WeaponPrepareShotComponent>(EntityId{1}, EntityId{2}, 3, 0.5f);
    time.delta = 0.5f;
    std::vector<EventsEntity> events;
    Pass(1);
    fired.Take(events);
    EXPECT_TRUE(events.empty() && prepared);
    Pass(2);
    fired.Take(events);
    EXPECT_TRUE(events.size() == 1 && !prepared);
}
