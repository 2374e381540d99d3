#include "Match/Components/Bots.h"
#include "Match/Components/Characters.h"
#include "Match/Components/DamageEvents.h"
#include "Match/Components/Entities.h"
#include "Match/Components/Player.h"
#include "Match/Components/Room.h"
#include "Match/Components/RoomEvents.h"
#include "Match/Components/Singleton.h"
#include "Match/MatchSystem.h"
#include "Match/ServiceLocator.h"

#include <gtest/gtest.h>

namespace {

struct BossEnrageTest : testing::Test {
    BossEnrageTest() {
        common.showBossEnrageTimerSec = 2;
        common.bossEnrageTimerSec = 1;
        common.bossEnrageDamageTimerSec = 1;
        contexts.singleton.Set<UniqueComponent>(true);
        contexts.singleton.uniqueEntity().Add<::ServiceLocatorComponent>(
            std::make_shared<Gameplay::ECS::Components::ServiceLocatorComponent>(&common));
        contexts.game.Set<TimeComponent>(0, 0.f, 1.f, 0.f);
        for (const GameEntity entity : {player, boss})
            entity.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
        player.Set<ActiveCharacterComponent>(true);
        player.Add<HealthComponent>();
        boss.Set<BossCharacterComponent>(true);
    }

    // The events of one second.
    std::string Second() {
        for (const EventsEntity event : contexts.events.Entities()) event.Destroy();
        setup->Execute();
        update->Execute();
        std::string events;
        for (const EventsEntity event : contexts.events.Entities()) {
            if (event.Has<EnrageTimerStartedEventComponent>()) events += "started ";
            if (event.Has<EnrageTimerStoppedEventComponent>()) events += "stopped ";
            if (event.Has<EnrageDetonationStartedEventComponent>()) events += "detonation ";
            if (event.Has<HardEnrageDamageEventComponent>()) events += "damage ";
        }
        return events;
    }
    bool IsRunning() { return contexts.singleton.uniqueEntity().Has<BossEnrageSchedulerComponent>(); }

    GameplayCommonRef common;
    Contexts contexts;
    GameEntity player = contexts.game.CreateEntity(), boss = contexts.game.CreateEntity();
    std::shared_ptr<System> setup = MatchSystemEntry::Find("SetupBossEnrageSchedulerSystem")->make(contexts);
    std::shared_ptr<System> update = MatchSystemEntry::Find("UpdateBossEnrageSchedulerSystem")->make(contexts);
};

} // namespace

TEST_F(BossEnrageTest, APlayerWhoIsTooSlowDiesForGood) {
    for (const char* events : {"", "started ", "stopped detonation ", "damage "}) EXPECT_EQ(Second(), events);
    EXPECT_TRUE(player.Has<ReviveProhibitedComponent>());
    EXPECT_FALSE(IsRunning());
}

TEST_F(BossEnrageTest, TheDeathOfTheBossEndsIt) {
    EXPECT_EQ(Second(), "");
    EXPECT_EQ(Second(), "started ");
    player.Set<DeadComponent>(true);
    EXPECT_EQ(Second(), "");
    player.Set<DeadComponent>(false);
    boss.Set<DeadComponent>(true);
    EXPECT_EQ(Second(), "stopped ");
    EXPECT_FALSE(IsRunning());
}
