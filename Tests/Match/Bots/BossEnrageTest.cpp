#include "Core/Components/DamageBuffs.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/MatchSystem.h"
#include "Match/MatchTest.h"
#include "Records/Damage.h"

namespace {

struct BossEnrageTest : MatchTest {
    BossEnrageTest() {
        common.showBossEnrageTimerSec = 2;
        common.bossEnrageTimerSec = 1;
        common.bossEnrageDamageTimerSec = 1;
        common.fullHealthDamageRef = &allHealth;
        contexts.game.Set<TimeComponent>(0, 0.f, 1.f, 0.f);
        bot.Set<BossCharacterComponent>(true);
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
    FullHealthDamageRef allHealth;
    bool IsRunning() { return match.Has<BossEnrageSchedulerComponent>(); }

    std::shared_ptr<System> setup = MatchSystemEntry::Find("SetupBossEnrageSchedulerSystem")->make(contexts);
    std::shared_ptr<System> update = MatchSystemEntry::Find("UpdateBossEnrageSchedulerSystem")->make(contexts);
};

} // namespace

TEST_F(BossEnrageTest, APlayerWhoIsTooSlowDiesForGood) {
    for (const char* events : {"", "started ", "stopped detonation ", "damage "}) EXPECT_EQ(Second(), events);
    EXPECT_TRUE(hero.Has<ReviveProhibitedComponent>());
    EXPECT_FALSE(IsRunning());
}

TEST_F(BossEnrageTest, AProtectedPlayerIsHitUntilHeDies) {
    const ModifiersEntity protection = contexts.modifiers.CreateEntity();
    protection.Add<BuffComponent>(Id(hero));
    protection.Set<InvulnerabilityBuffComponent>(true);
    for (const char* events : {"", "started ", "stopped detonation ", "damage ", "damage "})
        EXPECT_EQ(Second(), events);
    EXPECT_FALSE(hero.Has<ReviveProhibitedComponent>());
    protection.Destroy();
    EXPECT_EQ(Second(), "damage ");
    EXPECT_TRUE(hero.Has<ReviveProhibitedComponent>());
    EXPECT_FALSE(IsRunning());
}

TEST_F(BossEnrageTest, TheDeathOfTheBossEndsIt) {
    EXPECT_EQ(Second(), "");
    EXPECT_EQ(Second(), "started ");
    hero.Set<DeadComponent>(true);
    EXPECT_EQ(Second(), "");
    hero.Set<DeadComponent>(false);
    bot.Set<DeadComponent>(true);
    EXPECT_EQ(Second(), "stopped ");
    EXPECT_FALSE(IsRunning());
}
