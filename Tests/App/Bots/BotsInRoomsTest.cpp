#include "App/Bots/BotsTest.h"

namespace {

using Gameplay::GetPosition;

struct BotsInRoomsTest : RoomTest, testing::WithParamInterface<const char*> {};

// In generated rooms, with their walls, stairs and galleries, every bot that a wave brings gets at a hero who stands
// at the entrance. Each is removed once it has begun an attack, so that the next waves come.
TEST_P(BotsInRoomsTest, EveryBotFindsTheHero) {
    constexpr float patience = 40; // seconds
    frameTime = 0.05;
    Enter(GetParam());
    Hero().Replace<HealthComponent>(BotsTest::HeroHealth, BotsTest::HeroHealth, BotsTest::HeroHealth);
    Room().game.CreateEntity().Set<FireDisabledComponent>(true);
    Match().Set<PreWanderingStateComponent>(false);
    const GameGroup living = Room().game.GetGroup<AllOf<BotMindComponent>, NoneOf<DeadComponent>>();
    Map<EntityId, float> births;
    float time = 0;
    int32_t attackers = 0;
    PlayUntil([&] {
        time += frameTime;
        for (const GameEntity bot : living) {
            const bool hasAttacked = bot.Has<BotAttackTimer>() || bot.Has<SpawnerComponent>();
            const bool isBuffer = bot.Get<PveBotCharacterComponent>().pveBotType == BotType::Buffer;
            const EntityId id = bot.Get<EntityIdComponent>().id;
            if (!births.Find(id)) births.Set(id, time);
            const float age = time - *births.Find(id);
            EXPECT_GT(GetPosition(bot).y, HeroPosition().y - 6);
            if (!hasAttacked && !isBuffer && age < patience) continue;
            EXPECT_LT(age, patience) << bot.Get<BotComponent>().prefabName.View() << " " << BotsTest::Describe(bot);
            attackers++;
            bot.Get<HealthComponent>().health = 0;
        }
        return Match().Has<ScenarioReadyToCompleteComponent>() || Match().Has<ScenarioCompletedComponent>();
    }, 100);
    EXPECT_GT(attackers, 0);
}

INSTANTIATE_TEST_SUITE_P(, BotsInRoomsTest,
    testing::Values("region=region_01,room=2,seed=12", "region=region_02,room=3,seed=23",
        "region=region_03,room=5,seed=35", "region=region_04,room=6,seed=46", "region=region_05,room=2,seed=52",
        "region=region_06,room=6,seed=66"));

} // namespace
