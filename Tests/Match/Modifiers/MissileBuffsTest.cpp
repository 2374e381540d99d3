#include "Combat/Characters/CharacterEntityController.h"
#include "Combat/Projectiles/IAirStrikeVolume.h"
#include "Combat/Projectiles/LaunchData.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Components/Skills.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Match/MatchTest.h"
#include "Records/Armory.h"
#include "Records/BotAttacks.h"
#include "Records/Presentation.h"
#include "Records/Skills.h"
#include "Support/ExpectedLog.h"

namespace {

struct Yard final : Component, IAirStrikeVolume {
    Vector3 boxMin() const override { return {0, 1, 0}; }
    Vector3 boxMax() const override { return {10, 21, 20}; }
};

struct MissileBuffsTest : MatchTest {
    MissileBuffsTest() {
        weapon.damageRef = &damage;
        properties.speed = 5;
        properties.explosionRadius = 2;
        attack.attackDamageRef = &damage;
        strike.attackDamageRef = &damage;
        strike.attacks.Add(AttackParams::projectileSpeed, 10);
        bot.Add<BotMindComponent>();
        bodies[0]->transform.position({7, 0, 7});
    }

    EventsEntity Hit(GameEntity target, bool isSecondary = false) {
        auto shot = std::make_shared<WeaponShotData>();
        shot->weaponConfig = std::make_shared<WeaponConfiguration>(&weapon);
        shot->invokerId = Id(hero);
        shot->baseDamageCoef = 2;
        shot->isSecondaryShot = isSecondary;
        const EventsEntity event = CreateEvent<WeaponHitEventComponent>(
            contexts.events, RaycastHit(), Vector3{1, 2, 3}, target ? Id(target) : EntityId::None);
        event.Add<WeaponShotDataComponent>(std::move(shot));
        return event;
    }
    // Those that have come since the last call.
    std::vector<GameEntity> TakeMissiles() {
        std::vector<GameEntity> result;
        launched.Take(result);
        return result;
    }
    static Vector3 StartOf(GameEntity missile) { return missile.Get<MissileComponent>().launchData->LaunchPos(); }

    WeaponRef weapon;
    WeaponProjectilePropertiesRef properties;
    BotAttackRef strike;
    Collector<GameContext> launched{{contexts.game.GetGroup<AllOf<MissileComponent>>().Added()}};
};

} // namespace

TEST_F(MissileBuffsTest, FireworksBurstOutOfTheHitsOfPrimaryShots) {
    ProjectileBallisticMovementRef arc;
    arc.minArcHeight = 1;
    arc.maxArcHeight = 4;
    arc.distanceToHeightCoef = 0.5f;
    properties.ballisticMovementRef = &arc;
    Buff<FireworksBuffComponent>(hero, 3, 4.f, 4.f, 0.5f, 1.f, &properties);
    Hit(bot, true);
    Pass();
    EXPECT_TRUE(TakeMissiles().empty());

    Hit(bot);
    Pass();
    const auto missiles = TakeMissiles();
    ASSERT_EQ(missiles.size(), 3);
    const auto& launch = dynamic_cast<BallisticLaunchData&>(*missiles[0].Get<MissileComponent>().launchData);
    EXPECT_EQ(launch.launchPos, Vector3(1, 3, 3));
    EXPECT_NEAR(Distance(launch.launchPos, launch.landingPos), 4, 0.001);
    EXPECT_LT(Distance(launch.elevation, {0, 3, 0}), 0.001f);
    EXPECT_NEAR(launch.arrivalTime, 0.8f, 0.001f);
    const WeaponShotData& shot = *missiles[0].Get<WeaponShotDataComponent>().weaponShotData;
    EXPECT_TRUE(shot.isSecondaryShot && shot.baseDamageCoef == 0.5f);
    EXPECT_EQ(missiles[0].Get<MissileExtraDataComponent>().ignoreEntityCharacterId, Id(bot));

    // Those of an ability don't belong to a weapon with a skin.
    WeaponSkinRef skin;
    weapon.weaponSkinRef = &skin;
    Hit(bot);
    Pass();
    EXPECT_TRUE(TakeMissiles().empty());
}

TEST_F(MissileBuffsTest, AStrikeFallsOnWhoWasHit) {
    AirStrikeRef record;
    TelegraphZoneRef zone;
    record.spawnHeight = 20;
    record.projectileSpeed = 10;
    record.telegraphZoneRef = &zone;
    Buff<AirStrikeOnHitBuffComponent>(hero, &record, 0.5f, 2.f);
    bodies[1]->transform.position({4, 0, 4});
    Pass();
    const auto zones = contexts.events.GetGroup<AllOf<CreateTelegraphZoneCircleEventComponent>>();
    Hit(bot);
    MatchSystemEntry::Find("AirStrikeOnHitBuffSystem")->make(contexts)->Execute();
    EXPECT_EQ(zones.Single().Get<CreateTelegraphZoneCircleEventComponent>().duration, 4);
    for (const EventsEntity event : contexts.events.GetGroup<AllOf<WeaponHitEventComponent>>()) event.Destroy();
    Pass();
    EXPECT_TRUE(TakeMissiles().empty());
    Pass();
    const auto missiles = TakeMissiles();
    ASSERT_EQ(missiles.size(), 1);
    EXPECT_EQ(StartOf(missiles[0]), Vector3(4, 20, 4));
    EXPECT_EQ(missiles[0].Get<WeaponShotDataComponent>().weaponShotData->baseDamageCoef, 1);
}

// It hurts a pass later, and only then does the damage give the buff.
TEST_F(MissileBuffsTest, AStrikeFallsOnWhomAnExplosionHasHurt) {
    AirStrikeRef record;
    Hit(bot).Add<ProjectileHitDataComponent>();
    Pass();
    Buff<AirStrikeOnHitBuffComponent>(hero, &record, 0.5f);
    Pass();
    Pass();
    EXPECT_EQ(TakeMissiles().size(), 1);
}

TEST_F(MissileBuffsTest, MissilesRainIntoTheYardAndOnTheHero) {
    const Tests::ExpectedLog log{"volumeName Street not found", "does not have BotMindComponent"};
    Yard yard;
    match.Add<AirStrikeVolumeComponent>().volumes.Add("Yard", &yard);
    Buff<AirStrikeBuffComponent>(bot, 2, 4.f, true, &strike, String(), "Yard");
    Buff<AirStrikeBuffComponent>(bot, 2, 4.f, true, &strike, String(), "Street");
    Buff<AirStrikeBuffComponent>(hero, 2, 4.f, true, &strike, String(), "Yard");
    std::vector<Vector3> starts;
    for (int32_t i = 0; i < 4; i++) {
        Pass();
        for (const GameEntity missile : TakeMissiles()) starts.push_back(StartOf(missile));
    }
    ASSERT_EQ(starts.size(), 2);
    EXPECT_TRUE(
        std::ranges::count(starts, Vector3(7, 21, 7)) == 1 && std::ranges::count(starts, Vector3(5, 21, 10)) == 1);
}

TEST_F(MissileBuffsTest, ABotFiresAFanWithTheAttackOfTheBuff) {
    Buff<DetonateBuffComponent>(bot, 3, 90.f, 1.f, 2.f, &strike);
    Pass();
    const auto missiles = TakeMissiles();
    ASSERT_EQ(missiles.size(), 3);
    const float sides[] = {-1, 0, 1};
    for (int32_t i = 0; i < 3; i++) {
        EXPECT_NEAR(StartOf(missiles[i]).x, sides[i], 0.001);
        EXPECT_EQ(StartOf(missiles[i]).y, 2);
    }
    EXPECT_EQ(missiles[0].Get<MissileComponent>().invokerBotAttackRef, &strike);
    EXPECT_EQ(bot.Get<BotComponent>().config->attacks.currentAttackRef, &attack);
}

TEST_F(MissileBuffsTest, ABotExplodesAsTheFirstBuffSays) {
    const Tests::ExpectedLog log{"doesn't have bot mind"};
    strike.attacks.Add(AttackParams::damageRadius, 3);
    Buff<ExplodeOnDeathBuffComponent>(bot, true, &strike);
    Buff<ExplodeOnDeathBuffComponent>(bot, false, &attack);
    Buff<ExplodeOnDeathBuffComponent>(hero, true, &strike);
    Pass();
    const auto& explosion = bot.Get<AutoExplodeOnDeathComponent>();
    EXPECT_EQ(explosion.radius, 3);
    EXPECT_TRUE(explosion.dontExplodeOnHeadshot);
    EXPECT_TRUE(explosion.damageRef == &damage);
    EXPECT_FALSE(hero.Has<AutoExplodeOnDeathComponent>());
}

TEST_F(MissileBuffsTest, AWaveLeavesTheEyesOfWhoHoldsTheKatana) {
    Buff<KatanaWaveBuffComponent>(hero, &damage, &properties);
    Pass();
    EXPECT_TRUE(TakeMissiles().empty());

    KatanaSkillRef katana;
    hero.Add<KatanaSkillComponent>(&katana);
    SceneObject& eyes = bodies[0]->AddChild("Eyes");
    eyes.transform.localPosition({0, 2, 0});
    auto& body = bodies[0]->AddComponent<CharacterEntityController>();
    body.cameraRoot = &eyes;
    hero.Add<CharacterControllerComponent>().entityController = &body;
    Buff<KatanaWaveBuffComponent>(hero, &damage, &properties);
    Pass();
    const auto missiles = TakeMissiles();
    ASSERT_EQ(missiles.size(), 1);
    EXPECT_EQ(StartOf(missiles[0]), Vector3(7, 2, 7));
    EXPECT_EQ(missiles[0].Get<MissileComponent>().damageRadius, 2);
}
