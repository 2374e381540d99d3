#include "Combat/Characters/CharacterBody.h"
#include "Combat/Characters/CharacterEntityController.h"
#include "Combat/Weapons/WeaponSlots.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Player.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Skills.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/Events/DamageEvents.h"
#include "Hero/Aim/AimRaycast.h"
#include "Hero/Skills/KatanaStrike.h"
#include "Input/Input.h"
#include "Match/MatchTest.h"
#include "Physics/Collider.h"
#include "Records/BotAttacks.h"
#include "Records/Skills.h"
#include "Render/Camera.h"
#include "Scene/Application.h"
#include "Utils/Scene/LayerConsts.h"

namespace {

// The hero holds a weapon that shoots ten times a second.
struct ShootingTest : MatchTest {
    ShootingTest() {
        damage.damage = 1;
        stats.stats.Add(WeaponStats::rateOfFire, 600);
        stats.stats.Add(WeaponStats::maxFireRange, 50);
        stats.stats.Add(WeaponStats::reloadTime, 100);
        assets.weaponProjectilePropertiesRef = &properties;
        record.baseStatsRef = &stats;
        record.damageRef = &damage;
        record.assetsRef = &assets;
        record.ammoRef = &ammo;
        weapon.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
        weapon.Add<WeaponConfigComponent>(std::make_shared<WeaponConfiguration>(&record));
        weapon.Add<WeaponAmmoComponent>(100, 100, 100);
        weapon.Add<LastShotTimeComponent>(std::numeric_limits<float>::lowest());
        hero.Add<WeaponSlotsComponent>().weaponSlots[0] = Id(weapon);
        hero.Add<CommandInputComponent>().isFiring = true;
    }

    Collider& Limb(GameEntity character, Vector3 position) {
        SceneObject& root = application.ActiveScene().Add("Body");
        root.layer(Common::LayerConsts::BodyPartsLayer);
        root.transform.position(position);
        root.AddComponent<ViewCharacterId>().entityCharacterId = Id(character);
        root.AddComponent<CharacterBodyPartInfo>().characterBodyPartType = CharacterBodyPartType::Body;
        auto& collider = root.AddComponent<Collider>();
        collider.radius(0.5f);
        return collider;
    }
    // How many rounds the next pass takes.
    int32_t Shots(float seconds) {
        const int32_t before = weapon.Get<WeaponAmmoComponent>().ammo;
        Pass(seconds);
        return before - weapon.Get<WeaponAmmoComponent>().ammo;
    }

    Application application;
    WeaponStatsRef stats;
    WeaponProjectilePropertiesRef properties;
    WeaponAssetsRef assets;
    AmmoRef ammo;
    WeaponRef record;
    GameEntity weapon = contexts.game.CreateEntity();
};

} // namespace

TEST_F(ShootingTest, AsOftenAsTheWeaponCan) {
    EXPECT_EQ(Shots(0.35f), 4);
    EXPECT_EQ(Shots(0.04f), 0);
    EXPECT_EQ(Shots(0.08f), 1);
    weapon.Get<WeaponAmmoComponent>().ammo = 2;
    EXPECT_EQ(Shots(1), 2);
    EXPECT_EQ(Shots(1), 0);
    weapon.Get<WeaponAmmoComponent>().ammo = 9;
    hero.Get<CommandInputComponent>().isFiring = false;
    EXPECT_EQ(Shots(1), 0);
}

TEST_F(ShootingTest, AShotThatWasPreparedIsNotFiredByTheNextWeapon) {
    stats.stats.Add(WeaponStats::shotPreparationDuration, 0.08f);
    const GameEntity next = contexts.game.CreateEntity();
    next.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
    next.Add<WeaponConfigComponent>(weapon.Get<WeaponConfigComponent>());
    next.Add<WeaponAmmoComponent>(10, 10, 10);
    Pass(0.05f);
    hero.Get<CommandInputComponent>().isFiring = false;
    hero.Get<WeaponSlotsComponent>().weaponSlots[0] = Id(next);
    Pass(0.05f);
    EXPECT_EQ(next.Get<WeaponAmmoComponent>().ammo, 10);
}

TEST_F(ShootingTest, ABurstGoesOnWithoutTheTrigger) {
    stats.stats.Set(WeaponStats::rateOfFire, 60);
    stats.stats.Add(WeaponStats::burstCount, 3);
    stats.stats.Add(WeaponStats::burstIntervalSeconds, 0.05f);
    std::vector<int32_t> frames; // in which there are shots
    for (int32_t i = 0; i < 300; i++) {
        if (Shots(1 / 60.f) > 0) frames.push_back(i);
        hero.Get<CommandInputComponent>().isFiring = frames.size() == 3;
    }
    ASSERT_EQ(frames.size(), 6);
    EXPECT_TRUE(frames[0] == 0 && frames[2] <= 7);
    EXPECT_NEAR(frames[3], 180, 3);

    // Who shoots twice as fast waits half as long for the next burst.
    Buff<WeaponSpeedBuffComponent>(hero, 1.f);
    hero.Get<CommandInputComponent>().isFiring = true;
    int32_t shots = 0;
    for (int32_t i = 0; i < 600; i++) shots += Shots(1 / 60.f);
    EXPECT_NEAR(shots, 20, 3);
}

TEST_F(ShootingTest, BulletsHurtWhoeverStandsInTheirWay) {
    Limb(hero, {}); // of whoever shoots
    Limb(bot, {0, 0, 9});
    EXPECT_NEAR(Loss(bot, 0.05f), 1.5, 0.001);
    bot.Set<DeadComponent>(true);
    const GameEntity behind = Bot();
    Limb(behind, {0, 0, 20});
    EXPECT_EQ(Loss(behind, 0.1f), 0);

    // A shot that went through somebody leaves him out.
    auto shot = std::make_shared<WeaponShotData>();
    shot->weaponConfig = weapon.Get<WeaponConfigComponent>().weaponConfig;
    shot->invokerId = Id(hero);
    shot->shootRay = {{0, 0, 9}, {0, 0, 1}};
    hero.Get<CommandInputComponent>().isFiring = false;
    CreateWeaponShotEventEntity(contexts.events, shot, Id(bot));
    EXPECT_NEAR(Loss(behind, 0.1f), 1.5, 0.001);
    EXPECT_NEAR(shot->bulletPathDistance, 10.5, 0.02);
}

TEST_F(ShootingTest, AShotgunFiresPelletsForOneRound) {
    record.weaponType = WeaponTypes::Shotgun;
    stats.stats.Add(WeaponStats::shotgunPelletsCount, 5);
    Limb(bot, {0, 0, 9});
    EXPECT_EQ(Shots(0.05f), 1);
    EXPECT_NEAR(bot.Get<HealthComponent>().health, 100 - 5 * 1.5, 0.001);
}

TEST_F(ShootingTest, AProjectileFlies) {
    record.isProjectile = true;
    properties.extraPartRadius = 1;
    Pass(0.05f);
    const GameEntity missile = contexts.game.GetGroup<AllOf<MissileComponent>>().Single();
    EXPECT_EQ(missile.Get<MissileComponent>().direction, Vector3(0, 0, 1));
    EXPECT_TRUE(missile.Has<MissileExtraPartComponent>() && missile.Has<WeaponShotDataComponent>());
}

TEST_F(ShootingTest, BotsShootAlongTheirRay) {
    attack.attackDamageRef = &damage;
    attack.attacks.Add(AttackParams::attackRangeMax, 8);
    hero.Get<CommandInputComponent>().isFiring = false;
    Limb(hero, {0, 0, 0});
    for (const float distance : {5.f, 20.f}) {
        CreateEvent<BotShotEventComponent>(
            contexts.events, Id(bot), assembly.prototype, &attack, Ray{{0, 0, -distance}, {0, 0, 2}});
        EXPECT_EQ(Loss(hero, 0.1f), distance < 8 ? 2 * bot.Get<BotComponent>().config->attacks.damageMultiplier : 0);
    }
}

TEST_F(ShootingTest, AnEmptyClipIsFilledInCycles) {
    const auto config = std::make_shared<WeaponConfiguration>(&record);
    config->reloadInTime = 1;
    config->reloadOutTime = 2;
    stats.stats.Set(WeaponStats::reloadTime, 1);
    stats.stats.Add(WeaponStats::reloadCycleAmmoCount, 2);
    weapon.Replace<WeaponConfigComponent>(config);
    weapon.Replace<WeaponAmmoComponent>(0, 5, 5);
    weapon.Add<WeaponOwnerComponent>(Id(hero));
    AmmoRef common; // the weapon has a record of its own, of the same type
    auto& stock = hero.Add<AmmoStatesComponent>().ammoStates.Emplace(&common, 20, 30);
    hero.Get<CommandInputComponent>().isFiring = false;
    for (const int32_t rounds : {0, 0, 2, 4, 5}) {
        Pass();
        EXPECT_EQ(weapon.Get<WeaponAmmoComponent>().ammo, rounds);
    }
    EXPECT_EQ(stock.amount, 15);
    Gameplay::TryCancelReload(contexts.game, hero); // too late for this reload, so it ends the next one
    Pass();
    EXPECT_FALSE(weapon.Has<WeaponReloadTimerComponent>() || weapon.Has<WeaponPostReloadTimerComponent>());
    weapon.Get<WeaponAmmoComponent>().ammo = 0;
    for (const int32_t rounds : {0, 0, 0, 0, 2}) {
        Pass();
        EXPECT_EQ(weapon.Get<WeaponAmmoComponent>().ammo, rounds);
    }
    for (const auto& [rounds, left] : {std::pair(5, 10), std::pair(3, 0)}) { // what a buff loads, and leaves
        Pass();
        ASSERT_TRUE(weapon.Has<WeaponReloadTimerComponent>());
        weapon.Get<WeaponAmmoComponent>().ammo = rounds;
        stock.amount = left;
        Pass();
        EXPECT_FALSE(weapon.Has<WeaponReloadTimerComponent>() || weapon.Has<WeaponPostReloadTimerComponent>());
        weapon.Get<WeaponAmmoComponent>().ammo = 0;
    }
}

TEST_F(ShootingTest, SpinUpShortensTheIntervalAndRunsDown) {
    WeaponConfiguration& config = *weapon.Get<WeaponConfigComponent>().weaponConfig;
    config.rateOfFireCurve = std::make_shared<Curve>(Curve{{{0, 5}, {1, 1}}});
    config.rateOfFireProgressTimeSec = 1;
    config.rateOfFireRestoreTimeSec = 2;
    weapon.Add<WeaponRateOfFireChangeComponent>();
    Pass(0.5f);
    EXPECT_FLOAT_EQ(weapon.Get<WeaponShotIntervalComponent>().value, 0.3f);
    Pass(0.7f);
    EXPECT_FLOAT_EQ(weapon.Get<WeaponShotIntervalComponent>().value, 0.1f);
    hero.Get<CommandInputComponent>().isFiring = false;
    Pass(1);
    EXPECT_FLOAT_EQ(weapon.Get<WeaponShotIntervalComponent>().value, 0.3f);
}

TEST_F(ShootingTest, AChargeTakesAnIntervalAndNeedsARound) {
    stats.stats.Add(WeaponStats::shotDelayCooldown, 1);
    weapon.Add<ShootDelayProgressComponent>();
    EXPECT_EQ(Shots(0.06f), 0);
    EXPECT_EQ(Shots(0.06f), 1);
    EXPECT_EQ(Shots(0.9f), 0) << "it cools down";
    EXPECT_EQ(Shots(0.2f), 1);
    weapon.Get<WeaponAmmoComponent>().ammo = 0;
    Limb(bot, {0, 0, 5});
    EXPECT_EQ(Loss(bot, 2), 0);
}

TEST_F(ShootingTest, TheFirstShotAtABarrelWaits) {
    weapon.Add<ShotDelayDataComponent>(0.f, 0.3f);
    bot.Add<ShotDelayOverrideComponent>(0.4f);
    hero.Add<PlayerCameraRaycastHitComponent>(Id(bot));
    for (int32_t i = 0; i < 3; i++) EXPECT_EQ(Shots(0.15f), 0);
    EXPECT_GT(Shots(0.15f), 0);
    hero.Get<CommandInputComponent>().isFiring = false;
    Pass(0.2f);
    EXPECT_TRUE(weapon.Has<WeaponShotDelayComponent>());
    Pass(0.2f);
    EXPECT_FALSE(weapon.Has<WeaponShotDelayComponent>());
}

TEST_F(ShootingTest, AWeaponWithoutStatsIsHarmless) {
    stats.stats.Clear();
    record.weaponType = WeaponTypes::Shotgun;
    EXPECT_EQ(Shots(10), 0);
    const WeaponConfiguration config(&record);
    EXPECT_EQ(config.charShootMoveSpeedMultiplier(), 1);
    EXPECT_EQ(config.pelletsPerShot(), 1);
}

TEST_F(ShootingTest, RecoilLiftsTheViewAndReturnsAtAnyFrameRate) {
    weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRecoilStats =
        std::make_shared<Weapon::WeaponRecoilStats>(Weapon::WeaponRecoilStats{.recoilUpCurve = {{{0, 0}, {1, 1}}},
            .recoilDownCurve = {{{0, 1}}},
            .recoilUpMin = 1,
            .recoilUpMax = 3,
            .recoilUpDurationPrc = 0.5f,
            .recoilBackAngularSpeed = 12});
    SceneObject &body = *hero.Get<TransformComponent>().transform, &eyes = body.AddChild("Eyes");
    auto& controller = body.AddComponent<CharacterEntityController>();
    controller.cameraRoot = &eyes;
    hero.Add<CharacterControllerComponent>().entityController = &controller;
    hero.Add<FirstPersonViewComponent>(&eyes.AddComponent<TestHands>());
    hero.Add<WeaponRecoilComponent>().state = RecoilState::NONE;
    const auto lift = [&] { return std::asin((eyes.transform.rotation() * Vector3{0, 0, 1}).y) * 57.29578f; };
    for (const int32_t rate : {30, 240}) {
        float highest = 0;
        for (int32_t frame = 0; frame < rate; frame++) {
            hero.Get<CommandInputComponent>().isFiring = frame == 0;
            Pass(1.f / rate);
            highest = std::max(highest, lift());
        }
        EXPECT_NEAR(highest, 2, 0.01) << rate;
        EXPECT_NEAR(lift(), 0, 0.01) << rate;
        EXPECT_EQ(hero.Get<WeaponRecoilComponent>().state, RecoilState::NONE);
    }
}

TEST_F(ShootingTest, TheHeroAimsAsFarAsTheWeaponReaches) {
    Limb(bot, {0, 0, 49});
    std::vector<RaycastHit> hits;
    AimRaycast(contexts.game, hero, {{}, {0, 0, 1}}, hits);
    EXPECT_TRUE(hero.Has<PlayerCameraRaycastHitComponent>());
    AimRaycast(contexts.game, hero, {{0, 0, -2}, {0, 0, 1}}, hits);
    EXPECT_FALSE(hero.Has<PlayerCameraRaycastHitComponent>());
}

TEST_F(ShootingTest, AKatanaStrikesWhomTheHeroSees) {
    KatanaSkillRef katana;
    katana.range = 4;
    katana.spread = 180;
    katana.damageRef = &damage;
    hero.Get<CommandInputComponent>().isFiring = false;
    hero.Add<KatanaSkillComponent>(
        KatanaSkillComponent{.skillRef = &katana, .singleTargetDamageCoef = 1, .damageCoef = 1});
    const Input input; // with the size of the screen
    hero.Add<CameraComponent>(&bodies[0]->AddComponent<Camera>());
    const GameEntity aside = Bot({3, 0, 0.5f});
    Limb(aside, {3, 0, 0.5f});
    bot.Get<TransformComponent>().transform->transform.position({0, 0, 3});
    Limb(bot, {0, 0, 3});
    PerformKatanaStrike(contexts, hero);
    EXPECT_GT(Loss(bot), 0);
    EXPECT_EQ(aside.Get<HealthComponent>().health, 100);
}
