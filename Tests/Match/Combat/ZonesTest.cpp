#include "Combat/Projectiles/Zones.h"

#include "Combat/Characters/CharacterEntityController.h"
#include "Combat/Characters/IntangibleController.h"
#include "Combat/Skills/IFlameBallController.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Components/Skills.h"
#include "Match/MatchTest.h"
#include "Physics/CharacterController.h"
#include "Physics/Collider.h"
#include "Records/Projectiles.h"
#include "Scene/Application.h"
#include "Utils/Scene/LayerConsts.h"

namespace {

struct ZonesTest : MatchTest {
    ZonesTest() {
        damage.allyDamage = 0;
        record.triggerEffectType = TriggerEffectType::Permanent;
        zone.radius = 3;
        zone.period = 1;
        zone.damageRef = &damage;
    }

    // What the character loses by a step of this length.
    float Burn(GameEntity character, float seconds) {
        time.delta = seconds;
        systems.FixedUpdate(time);
        return Loss(character);
    }
    void Place(int32_t body, Vector3 position) { bodies[body]->transform.position(position); }

    DamageZoneRef zone;
};

struct Ball final : Component, IFlameBallController {
    void Init(Vector3, Vector3, float) override {}
    void SetVelocity(float) override {}
    Vector3 position() const override { return {1, 0, 0}; }
    bool hasCollided() const override { return true; }
    Vector3 collisionNormal() const override { return Normalize(impulse); }
    Vector3 collisionPoint() const override { return position(); }
    bool hasCollidedLastFrame() const override { return true; }
    Vector3 collisionImpulse() const override { return impulse; }

    Vector3 impulse;
};

} // namespace

TEST_F(ZonesTest, HurtEnemiesOnceInAPeriod) {
    zone.duration = 3;
    Place(1, {0, 9, 3});
    const GameEntity entity = CreateDamageZone(contexts, hero, &zone, {});
    EXPECT_EQ(Burn(bot, 0.5f), 0);
    EXPECT_EQ(Burn(bot, 0.5f), 30);
    EXPECT_EQ(hero.Get<HealthComponent>().health, 100);
    Place(1, {0, 0, 3.1f});
    EXPECT_EQ(Burn(bot, 1), 0);
    EXPECT_TRUE(entity);
    Burn(bot, 1);
    EXPECT_FALSE(entity);
}

TEST_F(ZonesTest, ChangeWhoStandsInThem) {
    zone.modifierRefs = {&record};
    const auto modifiers = contexts.modifiers.GetGroup<AllOf<ModifierComponent>>();
    const GameEntity entity = CreateDamageZone(contexts, hero, &zone, {});
    for (const bool isInside : {true, false, true}) {
        Place(1, {isInside ? 0.f : 9.f, 0, 0});
        Burn(bot, 0.1f);
        EXPECT_EQ(modifiers.Count(), isInside);
    }
    match.Set<ScenarioCompletedComponent>(true);
    Burn(bot, 0.1f);
    EXPECT_TRUE(!entity && modifiers.IsEmpty());

    match.Set<ScenarioCompletedComponent>(false);
    bot.Set<IgnoreDamageZoneComponent>(true);
    CreateDamageZone(contexts, hero, &zone, {});
    Burn(bot, 0.1f);
    EXPECT_TRUE(modifiers.IsEmpty()) << "soap around a barrel doesn't slow the hero, and his screen must not say so";
}

TEST_F(ZonesTest, BurnWhereABallOfFlameLands) {
    auto& ball = bodies[0]->AddComponent<Ball>();
    contexts.game.CreateEntity().Add<FlameBallComponent>(&ball);
    Buff<FlamethrowerCreateDamageZoneBuffComponent>(hero, &zone, 3.f, 30.f);
    Buff<FlamethrowerDamageZoneSpawnIntervalBuffComponent>(hero, -1.5f);
    const auto zones = contexts.game.GetGroup<AllOf<DamageZoneComponent>>();
    const auto after = [&](Vector3 impulse) {
        ball.impulse = impulse;
        Pass();
        return zones.Count();
    };
    EXPECT_EQ(after({0, 1, 0}), 0); // too early
    EXPECT_EQ(after({1, 0, 0}), 0); // a wall
    EXPECT_EQ(after({0.1f, 1, 0}), 1);
    EXPECT_EQ(after({0, 1, 0}), 1);
    EXPECT_EQ(after({0, 1, 0}), 2);
}

TEST_F(ZonesTest, AnIntangibleHeroHurtsWhomHeRunsThrough) {
    Application application;
    const auto add = [&](GameEntity character, Vector3 position) -> SceneObject& {
        SceneObject& body = application.ActiveScene().Add("Body");
        body.layer(Common::LayerConsts::PlayerLayer);
        body.transform.position(position);
        body.AddComponent<CharacterController>().radius(1);
        character.Add<GameObjectComponent>(&body);
        return body;
    };
    SceneObject& body = add(hero, {});
    SceneObject& zone = body.AddChild("Intangible");
    auto& trigger = zone.AddComponent<Collider>();
    trigger.radius(1);
    trigger.isTrigger(true);
    auto& intangible = zone.AddComponent<IntangibleController>();
    auto& controller = body.AddComponent<CharacterEntityController>();
    controller.intangibleController = &intangible;
    hero.Add<CharacterControllerComponent>(body.GetComponent<CharacterController>()).entityController = &controller;
    add(bot, {0, 0, 1});

    const auto run = [&] {
        application.RunFrame(0.1);
        return Loss(bot);
    };
    EXPECT_EQ(run(), 0);
    const ModifiersEntity buff = Buff<IntangibilityBuffComponent>(hero, &damage, List<Ref<DamageTagRef>>(), 2.f);
    Pass();
    EXPECT_EQ(body.layer(), Common::LayerConsts::PlayerIntangibleLayer);
    EXPECT_EQ(run(), 30);
    EXPECT_TRUE(bot.Has<StunnedComponent>());
    EXPECT_EQ(run(), 0); // still the same touch
    // He is still inside the bot when it ends, and slides out first.
    buff.Set<ToDeleteComponent>(true);
    Pass(0.1f);
    EXPECT_EQ(body.layer(), Common::LayerConsts::PlayerIntangibleLayer);
    EXPECT_FALSE(trigger.enabled());
    for (int32_t i = 0; i < 4; i++) Pass(0.1f);
    EXPECT_EQ(body.layer(), Common::LayerConsts::PlayerLayer);
    EXPECT_LT(body.transform.position().z, -0.95f);

    // A second dash begins during the first one. When both are over, he stands still.
    std::array<ModifiersEntity, 2> dashes;
    for (ModifiersEntity& dash : dashes) {
        dash = Buff<IntangibilityBuffComponent>(hero, &damage, List<Ref<DamageTagRef>>(), 2.f);
        Pass();
    }
    dashes[0].Set<ToDeleteComponent>(true);
    Pass(0.1f);
    EXPECT_EQ(body.layer(), Common::LayerConsts::PlayerIntangibleLayer);
    dashes[1].Set<ToDeleteComponent>(true);
    Pass(0.1f);
    const Vector3 position = body.transform.position();
    for (int32_t i = 0; i < 4; i++) Pass(0.1f);
    EXPECT_EQ(body.transform.position(), position);
}
