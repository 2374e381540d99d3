#include "Core/Components/DamageEvents.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Events/DamageEvents.h"
#include "Match/MatchTest.h"
#include "Records/Drops.h"

namespace {

struct KillCountersTest : MatchTest {
    KillCountersTest() {
        prototype.id = EntityRefId("zombie");
        all.id = EntityRefId("all");
        bosses.id = EntityRefId("bosses");
        common.totalMobsKillCounter = &all;
        common.allBossesKilledCounter = &bosses;
    }

    // What may drop since the last call, and who dropped it.
    std::vector<String> TakeDrops(GameEntity from) {
        std::vector<String> ids;
        for (const EventsEntity event : drops) {
            const auto& drop = event.Get<DropTriggerComponent>();
            if (drop.triggerEntityId == Id(from)) ids.push_back(drop.triggerId);
            event.Destroy();
        }
        return ids;
    }

    TotalMobsKillCounterRef all;
    AllBossesKilledCounterRef bosses;
    EventsGroup drops = contexts.events.GetGroup<AllOf<DropTriggerComponent>>();
};

} // namespace

TEST_F(KillCountersTest, EachBotCountsForItsKindAndForAll) {
    damage.damage = damage.allyDamage = 1000;
    CreateDamageEventEntity(contexts, Id(hero), Id(bot), damage.tags, nullptr, &damage);
    Pass();
    EXPECT_EQ(TakeDrops(bot), std::vector<String>({"zombie", "all"}));
    Pass();
    EXPECT_EQ(TakeDrops(bot), std::vector<String>());
}

TEST_F(KillCountersTest, OnlyTheLastBossCounts) {
    const GameEntity first = Bot(), second = Bot();
    for (const GameEntity boss : {first, second}) boss.Set<BossCharacterComponent>(true);
    const auto die = [&](GameEntity boss) {
        boss.Set<DeadComponent>(true);
        CreateEvent<BossDeadEventComponent>(contexts.events, Id(boss));
        Pass();
        return TakeDrops(boss);
    };
    EXPECT_EQ(die(first), std::vector<String>());
    EXPECT_EQ(die(second), std::vector<String>({"bosses"}));
}
