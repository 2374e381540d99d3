#include "App/Bots/BotsTest.h"
#include "Core/NavMeshInfo.h"
#include "Physics/Casts.h"
#include "Rooms/Level/Tile.h"
#include "Utils/Scene/LayerConsts.h"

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

struct CornersTest : BotsTest, testing::WithParamInterface<const char*> {
    struct Corner {
        Vector3 place, edge; // where the hero fits, and the nearest point that walkers reach
    };

    void SetUp() override {
        EnterUnharmed(GetParam());
        Room().game.Get<CurrentScenarioComponent>().scenario = nullptr; // no other bots
        frameTime = 0.05;
    }
    // Returns the corners of the room that are deeper than a metre.
    static std::vector<Corner> FindCorners() {
        constexpr float reach = 4.4f, step = 0.2f, apart = 4;
        const Physics::Capsule body{{0, 0.5f, 0}, {0, 1.4f, 0}, 0.42f};
        std::vector<Corner> corners;
        const auto consider = [&](Vector3 place) {
            const auto edge = Navigation::Sample(place, 1.8f, Common::NavMeshInfo::AreaMasks[0]);
            if (!edge || Length(Gameplay::Flattened(*edge - place)) < 1 || std::abs(edge->y - place.y) > 0.2f) return;
            std::vector<Collider*> touched;
            Physics::Overlap(body.Moved(place), Common::LayerConsts::MoveMask, touched);
            const Vector3 fromEdge = Gameplay::Flattened(place - *edge), start = place - fromEdge;
            const auto isNear = [&](const Corner& other) { return Distance(other.place, place) < apart; };
            if (touched.empty() && std::ranges::none_of(corners, isNear) &&
                !Physics::CapsuleCast(
                    body.Moved(start), Normalize(fromEdge), Length(fromEdge), Common::LayerConsts::MoveMask)
                    .collider)
                corners.push_back({place, *edge});
        };
        for (const auto& column : Match().Get<LevelDataComponent>().tiles)
            for (const auto& tile : column)
                for (float x = -reach; x <= reach; x += step)
                    for (float z = -reach; z <= reach; z += step)
                        consider(tile->Object().transform.position() + Vector3{x, 0.05f, z});
        return corners;
    }
};

TEST_P(CornersTest, AHeroInACornerIsStruck) {
    const std::vector<Corner> corners = FindCorners();
    ASSERT_FALSE(corners.empty());
    for (const Corner& corner : corners)
        for (const char* kind : {"mob_joe", "mob_rat", "mob_simpletank", "mob_dodger"}) {
            Gameplay::GetTransform(Hero()).position(corner.place);
            const GameEntity bot = Spawn(kind, (corner.edge - corner.place) * 3);
            const float before = HeroDamage();
            EXPECT_TRUE(PlayUntil([&] { return HeroDamage() > before; }, 20)) << kind << Describe(bot);
            Kill(bot);
            PlayUntil([] { return Bots().IsEmpty(); }, 4);
        }
}

TEST_P(CornersTest, ACorneredShooterGoesOnShooting) {
    for (const Corner& corner : FindCorners())
        for (const char* kind : {"mob_acidspitter", "mob_gluespitter", "mob_burstshooter"}) {
            Gameplay::GetTransform(Hero()).position(corner.edge);
            const GameEntity bot = Spawn(kind, Vector3());
            Gameplay::GetTransform(Hero()).position(corner.edge + Normalize(corner.edge - corner.place) * 2);
            const float before = HeroDamage();
            EXPECT_TRUE(PlayUntil([&] { return HeroDamage() > before; }, 20)) << kind << Describe(bot);
            Kill(bot);
            PlayUntil([] { return Bots().IsEmpty(); }, 4);
        }
}

// More of them than can strike at a time.
TEST_P(CornersTest, NobodyInACrowdStandsIdle) {
    constexpr float patience = 20, step = 0.5f;
    struct Rest {
        Vector3 place;
        float seconds = 0;
    };
    Gameplay::GetTransform(Hero()).position(FindCorners().at(0).place);
    for (int32_t i = 0; i < 6; i++)
        Spawn(i % 2 == 0 ? "mob_runner" : "mob_joe", Quaternion::Euler({0, i * 60.f, 0}) * Vector3{0, 0, 3});
    Map<EntityId, Rest> rests;
    PlayUntil([&] {
        for (const GameEntity bot : Bots()) {
            Rest& rest = rests.GetOrAdd(bot.Get<EntityIdComponent>().id);
            if (bot.Has<BotAttackTimer>() || Distance(rest.place, GetPosition(bot)) > step)
                rest = {GetPosition(bot), 0};
            rest.seconds += float(frameTime);
            EXPECT_LT(rest.seconds, patience) << Describe(bot);
        }
        return HasFailure();
    }, 40);
}

INSTANTIATE_TEST_SUITE_P(, CornersTest,
    testing::Values("region=region_01,room=5,seed=103", "region=region_06,room=7,seed=105",
        "region=region_station,room=7,seed=107"));

} // namespace
