#include "Combat/Buffs/Modifiers.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Player.h"
#include "Match/MatchTest.h"

namespace {

struct DeathTest : MatchTest {
    DeathTest() {
        common.fullHealthDamageRef = &all;
        common.showBossEnrageTimerSec = 100;
        record.triggerEffectType = TriggerEffectType::Permanent;
    }

    void Kill(GameEntity character) {
        character.Get<HealthComponent>().health = 0;
        Pass();
    }

    FullHealthDamageRef all;
};

} // namespace

TEST_F(DeathTest, TakesTheModifiersAlong) {
    CreateModifierEntity(contexts.modifiers, &record, bot);
    CreateModifierEntity(contexts.modifiers, &record, hero);
    hero.Add<PlayerDeathReviveProcessComponent>(DeathReviveState::ReviveWait);
    hero.Get<HealthComponent>().health = 0;
    Kill(bot);
    EXPECT_TRUE(bot.Has<DeadComponent>() && !hero.Has<DeadComponent>());
    Pass();
    const auto left = contexts.modifiers.GetGroup<AllOf<ModifierComponent>>().Single();
    EXPECT_EQ(left.Get<ModifierComponent>().masterCharacterEntityId, Id(hero));
}

TEST_F(DeathTest, OfAPlayerWhoFallsAgainWhileHeIsRevivedBeginsAnew) {
    hero.Add<PlayerDeathReviveProcessComponent>(DeathReviveState::PlayingRevive, 0.f, true, true);
    hero.Get<HealthComponent>().health = 0;
    Pass();
    EXPECT_FALSE(hero.Has<DeadComponent>());
    EXPECT_EQ(hero.Get<PlayerDeathReviveProcessComponent>().state, DeathReviveState::PlayingDeath);
}

TEST_F(DeathTest, OfTheLastBossIsThatOfAllBots) {
    const GameEntity first = Bot(), last = Bot();
    for (const GameEntity boss : {first, last}) boss.Set<BossCharacterComponent>(true);
    Kill(first);
    Pass();
    EXPECT_FALSE(bot.Has<DeadComponent>());
    Kill(last);
    Pass();
    EXPECT_TRUE(bot.Has<DeadComponent>() && !hero.Has<DeadComponent>());
}

TEST_F(DeathTest, EndsWhatABotGaveToOthers) {
    const GameEntity buffer = Bot();
    auto& buffed = bot.Add<BuffedBotComponent>();
    buffed.bufferCharacterId = Id(buffer);
    buffed.modifiers = {&record};
    Pass();
    const auto modifiers = contexts.modifiers.GetGroup<AllOf<ModifierComponent>>();
    EXPECT_EQ(modifiers.Count(), 1);
    Kill(buffer);
    for (int32_t i = 0; i < 2; i++) Pass();
    EXPECT_TRUE(modifiers.IsEmpty() && !bot.Has<BuffedBotComponent>());
}

TEST_F(DeathTest, IsPutOffByRegeneration) {
    bot.Get<HealthComponent>().health = 50;
    bot.Add<RegenHealthComponent>(0.1f, 2.f, 1.f);
    const float healths[] = {60, 60, 70, 100};
    for (const float health : healths) {
        Pass(health == 100 ? 50 : 1);
        EXPECT_NEAR(bot.Get<HealthComponent>().health, health, 0.001);
    }
}

TEST_F(DeathTest, OfABotThatEmergesComesAfterwards) {
    bot.Set<EmergingComponent>(true);
    bot.Add<RegenHealthComponent>(0.1f, 2.f, 0.f);
    Kill(bot);
    EXPECT_FALSE(bot.Has<DeadComponent>());
    bot.Set<EmergingComponent>(false);
    Pass();
    EXPECT_TRUE(bot.Has<DeadComponent>());
}

TEST_F(DeathTest, MayEndInAnExplosion) {
    const auto explosions = contexts.events.GetGroup<AllOf<SphereDamageInvokeEventComponent>>();
    Collector<EventsContext> exploded({explosions.Added()});
    std::vector<EventsEntity> events;
    bot.Add<AutoExplodeOnDeathComponent>(3.f, &damage, 1.5f);
    Kill(bot);
    Pass();
    exploded.Take(events);
    EXPECT_TRUE(bot && events.empty());
    for (int32_t i = 0; i < 2; i++) Pass();
    exploded.Take(events);
    EXPECT_TRUE(!bot && events.size() == 1);
}

TEST_F(DeathTest, IsBookedAndItsBodyGoesAfterAWhile) {
    common.playDeathDuration = 2.5f;
    bot.Set<BossCharacterComponent>(true);
    bot.Get<HealthComponent>().health = 0;
    bot.Add<DeathInfoComponent>().hitEffectType = HitEffectType::Head;
    for (int32_t i = 0; i < 3; i++) Pass();
    EXPECT_EQ(run->enemiesKilledCount.Get(Ref<EntityRef>(&assembly)), 1);
    EXPECT_EQ(run->enemiesKilledWithHeadshot, 1);
    EXPECT_EQ(run->bossesKilledCount, 1);
    EXPECT_TRUE(bot);
    Pass();
    EXPECT_FALSE(bot);
}
