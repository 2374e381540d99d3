#include "Core/Components/Projectiles.h"

#include "Combat/Characters/CharacterBody.h"
#include "Combat/Projectiles/Ballistics.h"
#include "Combat/Projectiles/LaunchData.h"
#include "Combat/Projectiles/Missiles.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Player.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Components/Skills.h"
#include "Core/Configurations/ProjectileConfiguration.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Events/CreateEvent.h"
#include "Match/MatchTest.h"
#include "Physics/Casts.h"
#include "Physics/Collider.h"
#include "Records/Projectiles.h"
#include "Records/Weapons.h"
#include "Render/Camera.h"
#include "Scene/Application.h"
#include "Support/ExpectedLog.h"
#include "Utils/Scene/LayerConsts.h"

namespace {

struct ProjectilesTest : MatchTest {
    ProjectilesTest() {
        damage.damage = damage.allyDamage = 10;
        mine.triggerRadius = mine.explosionRadius = 3;
        mine.damageRef = &damage;
    }

    static void MakeBody(SceneObject& object, GameEntity character) {
        object.AddComponent<ViewCharacterId>().entityCharacterId = Id(character);
        object.AddComponent<CharacterBodyPartInfo>().characterBodyPartType = CharacterBodyPartType::Body;
    }
    void Limb(GameEntity character, Vector3 position) {
        character.Get<TransformComponent>().transform->transform.position(position);
        SceneObject& root = application.ActiveScene().Add("Body");
        root.layer(Common::LayerConsts::BodyPartsLayer);
        root.transform.position(position);
        MakeBody(root, character);
        root.AddComponent<Collider>().radius(0.5f);
    }
    GameEntity Launch(std::shared_ptr<ILaunchData> launchData, float lifeTime = 10) {
        return SpawnMissileEntity(contexts, {.launchData = std::move(launchData),
                                                .instigatorEntityCharacterId = Id(hero),
                                                .damageRef = &damage,
                                                .lifeTime = lifeTime,
                                                .speed = 10,
                                                .damageRadius = 2});
    }
    void LayMine(Vector3 position) {
        CreateEvent<CreateMineEventComponent>(contexts.events, Id(hero), position, 0.f, 2,
            std::make_shared<MineConfiguration>(&mine), MakeProjectileData(contexts.singleton, &damage));
    }
    template<class T> std::vector<GameEntity> All() {
        std::vector<GameEntity> all;
        for (const GameEntity entity : contexts.game.GetGroup<AllOf<T>>()) all.push_back(entity);
        return all;
    }

    Application application;
    MinePropertiesRef mine;
};

} // namespace

TEST_F(ProjectilesTest, AMissileFliesThroughFriendsAndExplodesAtAnEnemy) {
    const GameEntity friendly = Character();
    Limb(friendly, {0, 0, 5});
    Limb(bot, {0, 0, 15});
    const GameEntity missile = Launch(std::make_shared<StraightLaunchData>(Vector3(), Vector3{0, 0, 1}));
    Pass();
    EXPECT_EQ(missile.Get<PositionComponent>().position, Vector3(0, 0, 10));
    Pass();
    EXPECT_FALSE(missile);
    Pass();
    EXPECT_EQ(bot.Get<HealthComponent>().health, 85);
    EXPECT_EQ(friendly.Get<HealthComponent>().health, 100);
}

TEST_F(ProjectilesTest, AMissileTurnsToItsTargetUntilThatDashes) {
    auto launch = std::make_shared<StraightLaunchData>(Vector3(), Vector3{0, 0, 1});
    launch->homingAngleSpeed = 30;
    launch->targetCharacterId = Id(bot);
    bodies[1]->transform.position({100, 0, 0});
    const GameEntity missile = Launch(launch, 2.5f);
    Pass();
    EXPECT_NEAR(missile.Get<MissileComponent>().direction.x, 0.5, 0.001);
    bot.Add<DashComponent>();
    Pass();
    bot.Remove<DashComponent>();
    EXPECT_NEAR(missile.Get<MissileComponent>().direction.x, 0.5, 0.001);
    Pass();
    EXPECT_FALSE(missile); // its time is over
}

TEST_F(ProjectilesTest, AnArcLeadsOverItsMiddle) {
    ProjectileBallisticMovementRef arc;
    arc.minArcHeight = arc.maxArcHeight = 4;
    const GameEntity missile = Launch(std::make_shared<BallisticLaunchData>(Vector3(), Vector3{0, 0, 20}, arc, 10.f));
    Pass();
    EXPECT_EQ(missile.Get<PositionComponent>().position, Vector3(0, 4, 10));
    Pass();
    EXPECT_EQ(missile.Get<PositionComponent>().position, Vector3(0, 0, 20));
}

TEST_F(ProjectilesTest, AMineExplodesWhenAnEnemyComesNear) {
    Limb(bot, {0, 0, 2});
    bodies[1]->transform.position({0, 0, 4});
    LayMine({});
    for (int32_t i = 0; i < 5; i++) Pass();
    EXPECT_EQ(All<MineComponent>().size(), 1);
    bodies[1]->transform.position({0, 0, 3});
    for (int32_t i = 0; i < 4; i++) Pass();
    EXPECT_TRUE(All<MineComponent>().empty());
    EXPECT_EQ(bot.Get<HealthComponent>().health, 85);
}

TEST_F(ProjectilesTest, TooManyMinesSetOffTheOldest) {
    bodies[1]->transform.position({0, 0, 50});
    for (const float place : {0.f, 10.f, 20.f}) {
        LayMine({place, 0, 0});
        Pass();
    }
    const auto mines = All<MineComponent>();
    ASSERT_EQ(mines.size(), 3);
    EXPECT_TRUE(mines[0].Get<MineComponent>().isTriggered && !mines[1].Get<MineComponent>().isTriggered);
}

TEST_F(ProjectilesTest, ASingularityHoldsItsMine) {
    Buff<SingularityBuffComponent>(bot, 5.f, 3.f, 1.f);
    Buff<MineSplitBuffComponent>(bot, 0.5f, 2, 4.f, 9);
    Limb(bot, {0, 0, 2});
    LayMine({});
    for (int32_t i = 0; i < 3; i++) Pass();
    EXPECT_EQ(All<SingularityPointComponent>().size(), 1);
    Pass(2);
    EXPECT_EQ(All<MineComponent>().size(), 1);
    for (int32_t i = 0; i < 4; i++) Pass();
    // It has left two smaller ones, which leave none.
    EXPECT_TRUE(All<SingularityPointComponent>().empty());
    ASSERT_EQ(All<MineComponent>().size(), 2);
    EXPECT_TRUE(All<MineComponent>()[0].Get<MineComponent>().projectileData->isSecondary);
}

TEST_F(ProjectilesTest, AGrenadeSplitsOnce) {
    const Tests::ExpectedLog log{"cannot be created"};
    ProjectilePropertiesRef grenade;
    Buff<GrenadeSplitBuffComponent>(bot, 0.5f, 3, 5.f, 10.f);
    Collector<EventsContext> thrown({contexts.events.GetGroup<AllOf<CreateGrenadeEventComponent>>().Added()});
    for (const bool isSecondary : {false, true}) {
        auto data = MakeProjectileData(contexts.singleton, &damage);
        data->isSecondary = isSecondary;
        CreateEvent<ExplodeGrenadeEventComponent>(contexts.events, Id(hero), Vector3(),
            std::make_shared<ProjectileConfiguration>(&grenade), std::move(data), Id(bot));
    }
    Pass();
    std::vector<EventsEntity> events;
    thrown.Take(events);
    EXPECT_EQ(events.size(), 3);
}

TEST_F(ProjectilesTest, AMortarHitsTheNearestEnemyInSight) {
    const Tests::ExpectedLog log{"cannot be created"};
    hero.Add<CameraComponent>(&bodies[0]->AddComponent<Camera>());
    const GameEntity ahead = Bot({0, 0, 8});
    for (const Vector3 place : {Vector3{5, 0, 1}, Vector3{0, 0, -2}}) Bot(place);
    bodies[1]->transform.position({0, 0, 11});
    ProjectilePropertiesRef grenade;
    Buff<MortarBuffComponent>(hero, nullptr, nullptr, 1.f, 45.f, 2.f, 100.f, &grenade);
    Pass();
    ASSERT_EQ(All<MortarComponent>().size(), 1);
    EXPECT_EQ(All<MortarComponent>()[0].Get<MortarComponent>().targetEntityCharacterId, Id(ahead));
    Pass();
    EXPECT_EQ(All<MortarComponent>().size(), 1);
    Pass();
    EXPECT_TRUE(All<MortarComponent>().empty());
}

TEST_F(ProjectilesTest, AMissileStopsAtWhatItTouchesAtItsStartAndAtBarrels) {
    using Layers = Common::LayerConsts;
    const struct {
        const char* name;
        Vector3 position;
        int32_t layer;
        float height;
    } cases[] = {{"a wall at point-blank range", {0, 0, 0.35f}, Layers::ShootColliderLayer, 0},
        {"a barrel, which is no enemy", {0, 0, 3}, Layers::HitableObjectLayer, 0},
        {"above a tall missile's middle", {0, 0.9f, 3}, Layers::ShootColliderLayer, 2}};
    for (const auto& [name, position, layer, height] : cases) {
        SceneObject& obstacle = application.ActiveScene().Add(name);
        obstacle.layer(layer);
        obstacle.transform.position(position);
        obstacle.AddComponent<Collider>().size({1, 0.2f, 0.2f});
        if (layer == Layers::HitableObjectLayer) MakeBody(obstacle, Character());
        const GameEntity missile = Launch(std::make_shared<StraightLaunchData>(Vector3(), Vector3{0, 0, 1}));
        missile.Get<MissileComponent>().radius = 0.3f;
        missile.Get<MissileComponent>().height = height;
        Pass(0.5f);
        EXPECT_FALSE(missile) << name;
        obstacle.DestroyNow();
    }
}

TEST_F(ProjectilesTest, AimsAheadOfAMovingTarget) {
    const Vector3 toTarget = {0, -1, 10}, running = {3, 0, 0};
    const std::optional<Vector3> launch = SolveBallisticLaunch(toTarget, running, 14);
    ASSERT_TRUE(launch);
    const float time = toTarget.z / launch->z;
    EXPECT_NEAR(Length(*launch), 14, 0.01);
    EXPECT_NEAR(Distance(*launch * time - Vector3{0, Physics::Gravity * time * time / 2, 0}, toTarget + running * time),
        0, 0.01);
    EXPECT_LT(launch->y, launch->z) << "the flatter of the two arcs";
    EXPECT_FALSE(SolveBallisticLaunch(toTarget, running, 5));

    const GameEntity runner = Character({0, 0, 8});
    runner.Add<CharacterVelocityComponent>().linearVelocityReal = running;
    EXPECT_NEAR(Distance(PredictPosition(*random, runner, {}, {}, 5, 0).value(), {6, 0, 8}), 0, 0.001);
    EXPECT_FALSE(PredictPosition(*random, runner, {}, {}, 2, 0));
}
