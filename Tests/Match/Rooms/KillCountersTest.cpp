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
        match.Replace<DropTriggerWeightChangersComponent>();
        for (size_t i = 0; i < counters.size(); i++) {
            counters[i].tag = std::array{"zombie", "all", "bosses"}[i];
            presets[i].triggerWeights.Add(EntityRefId(counters[i].tag), 1);
            counters[i].triggersPreset = &presets[i];
        }
        TakeDrops();
    }

    // Returns the ids that have triggered the run's drop counters since the last call.
    std::vector<String> TakeDrops() {
        std::vector<String> ids;
        DropCounters fresh;
        for (const DropCounterRef& counter : counters) {
            const auto* state = run->gameplayDrop->GetCounters().Find(Ref(&counter));
            if (state && state->countToNextActivation < 10) ids.push_back(counter.tag);
            fresh.Add(&counter, {10});
        }
        run->gameplayDrop->SetCounters(fresh);
        return ids;
    }

    TotalMobsKillCounterRef all;
    AllBossesKilledCounterRef bosses;
    std::array<TriggerWeightsPresetRef, 3> presets;
    std::array<DropCounterRef, 3> counters;
};

} // namespace

TEST_F(KillCountersTest, EachBotCountsForItsKindAndForAll) {
    damage.damage = damage.allyDamage = 1000;
    CreateDamageEventEntity(contexts, Id(hero), Id(bot), damage.tags, nullptr, &damage);
    Pass();
    EXPECT_EQ(TakeDrops(), std::vector<String>({"zombie", "all"}));
    Pass();
    EXPECT_EQ(TakeDrops(), std::vector<String>());
}

TEST_F(KillCountersTest, OnlyTheLastBossCounts) {
    const GameEntity first = Bot(), second = Bot();
    for (const GameEntity boss : {first, second}) boss.Set<BossCharacterComponent>(true);
    const auto die = [&](GameEntity boss) {
        boss.Set<DeadComponent>(true);
        CreateEvent<BossDeadEventComponent>(contexts.events, Id(boss));
        Pass();
        return TakeDrops();
    };
    EXPECT_EQ(die(first), std::vector<String>());
    EXPECT_EQ(die(second), std::vector<String>({"bosses"}));
}
