#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Match/MatchTest.h"
#include "Records/Projectiles.h"

namespace {

struct ShotBuffsTest : MatchTest {
    ShotBuffsTest() {
        weaponRef.ammoRef = &ammo;
        weaponRef.damageRef = &damage;
        weaponRef.baseStatsRef = &stats;
        config = std::make_shared<WeaponConfiguration>(&weaponRef);
        weapon.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
        weapon.Add<WeaponConfigComponent>(config);
        hero.Add<WeaponSlotsComponent>().weaponSlots[0] = Id(weapon);
    }

    std::shared_ptr<WeaponShotData> Shot() {
        auto shot = std::make_shared<WeaponShotData>();
        shot->weaponConfig = config;
        shot->invokerId = Id(hero);
        shot->shootRay.direction = shot->aimDirection = {0, 0, 1};
        shot->critChanceCoef = 0.1f;
        shot->critDamageCoef = 2;
        shot->ammoToConsume = 1;
        return shot;
    }
    // What has been shot since the last call.
    std::vector<std::shared_ptr<WeaponShotData>> TakeShots() {
        std::vector<EventsEntity> events;
        std::vector<std::shared_ptr<WeaponShotData>> result;
        shots.Take(events);
        for (const EventsEntity event : events)
            if (event) result.push_back(event.Get<WeaponShotDataComponent>().weaponShotData);
        return result;
    }
    void Run(const char* system) { MatchSystemEntry::Find(system)->make(contexts)->Execute(); }
    void Hit(std::shared_ptr<WeaponShotData> shot, Vector3 position, GameEntity target = nullptr) {
        for (const EventsEntity event : contexts.events.Entities()) event.Destroy();
        const EventsEntity event = CreateEvent<WeaponHitEventComponent>(
            contexts.events, RaycastHit(), position, target ? Id(target) : EntityId::None);
        event.Add<WeaponShotDataComponent>(std::move(shot));
    }

    AmmoRef ammo;
    WeaponStatsRef stats;
    WeaponRef weaponRef;
    std::shared_ptr<WeaponConfiguration> config;
    GameEntity weapon = contexts.game.CreateEntity();
    Collector<EventsContext> shots{{contexts.events.GetGroup<AllOf<WeaponShotEventComponent>>().Added()}};
};

} // namespace

TEST_F(ShotBuffsTest, ChangeEachShot) {
    ammo.ammoType = AmmoTypes::Light;
    Buff<WeaponCritChangeBuffComponent>(hero, 0.2f, 0.5f, 2); // every second shot
    Buff<WeaponDamageChangeBuffComponent>(hero, 0.2f, 0.5f, List<AmmoTypes>{AmmoTypes::Light});
    Buff<WeaponDamageChangeBuffComponent>(hero, 5.f, 5.f, List<AmmoTypes>{AmmoTypes::Heavy});
    Buff<WeaponDamageChangeBuffComponent>(bot, 5.f, 5.f);
    Buff<WeaponPenetrationBuffComponent>(hero, 2);
    Buff<AmmoConsumptionBufComponent>(hero, -5);
    Buff<AmmoConsumptionBufComponent>(hero, 3); // not for a shot that costs nothing any more
    for (const float crit : {0.1f, 0.3f}) {
        const auto shot = Shot(), beside = Shot();
        beside->bulletGroupIndex = 1; // takes no turn of its own
        CreateWeaponShotEventEntity(contexts.events, shot);
        CreateWeaponShotEventEntity(contexts.events, beside);
        Pass();
        EXPECT_NEAR(shot->critChanceCoef, crit, 0.001);
        EXPECT_NEAR(shot->critDamageCoef, crit > 0.2f ? 3 : 2, 0.001);
        EXPECT_NEAR(shot->baseDamageCoef, 1.8, 0.001);
        EXPECT_TRUE(shot->penetrationsLeft == 2 && shot->ammoToConsume == 0);
    }
}

TEST_F(ShotBuffsTest, AddShotsBesideAndAfter) {
    Buff<AdditionalShotBuffComponent>(hero, 0.5f, 2); // as likely as the draw
    Buff<AdditionalShotBuffComponent>(hero, 0.4f, 7);
    Buff<WeaponTripleBarrelBuffComponent>(hero, 10.f, 0.5f);
    Buff<WeaponTripleBarrelBuffComponent>(hero, 20.f, 0.25f);
    CreateWeaponShotEventEntity(contexts.events, Shot());
    Run("AdditionalShotAndTripleBarrelBuffSystem");
    const auto all = TakeShots();
    ASSERT_EQ(all.size(), 7);
    EXPECT_EQ(all[1]->ammoToConsume, 0);
    const auto angle = [](const WeaponShotData& shot) {
        return std::atan2(shot.shootRay.direction.x, shot.shootRay.direction.z) * 180 / std::numbers::pi;
    };
    EXPECT_NEAR(angle(*all[3]), -10, 0.01);
    EXPECT_NEAR(angle(*all[6]), 30, 0.01);
    EXPECT_TRUE(all[6]->bulletGroupIndex == 2 && all[6]->baseDamageCoef == 0.25f);
}

TEST_F(ShotBuffsTest, SendBulletsOnToTheNearestEnemies) {
    prototype.height = 2;
    const GameEntity far = Bot({0, 0, 5}), near = Bot({3, 0, 0});
    Bot({0, 0, 20});
    far.Get<HealthComponent>().maxHealth = 100;
    bot.Set<DeadComponent>(true);
    Buff<SplinterBulletBuffComponent>(hero, 0.5f, 10.f, 3);
    Buff<WeaponRicochetBuffComponent>(hero, 0.25f, 10.f, true);
    const auto shot = Shot();
    shot->penetrationsLeft = 2;
    Hit(shot, {0, 1, 0}, near);
    Run("RicochetAndSplinterBulletBuffSystem");
    auto next = TakeShots();
    ASSERT_EQ(next.size(), 1); // not at the one who was hit
    EXPECT_NEAR(next[0]->shootRay.direction.z, 5 / std::sqrt(34), 0.001);
    EXPECT_TRUE(next[0]->isSecondaryShot);
    EXPECT_EQ(next[0]->baseDamageCoef, 0.5f);
    EXPECT_EQ(next[0]->penetrationsLeft, -1);

    Hit(shot, {0, 1, 0.1f});
    Run("RicochetAndSplinterBulletBuffSystem");
    next = TakeShots();
    ASSERT_EQ(next.size(), 1);
    EXPECT_EQ(next[0]->shootRay.direction, (Vector3{1, 0, 0}));

    Hit(shot, {1, 1, 1}, near);
    Run("PenetrationBuffHandleSystem");
    next = TakeShots();
    ASSERT_EQ(next.size(), 1);
    EXPECT_TRUE(next[0]->penetrationsLeft == 1 && next[0]->shootRay.origin == (Vector3{1, 1, 1}));
    Hit(next[0], {0, 1, 0}, near); // follows from another one
    Run("RicochetAndSplinterBulletBuffSystem");
    EXPECT_TRUE(TakeShots().empty());
}

TEST_F(ShotBuffsTest, ExplodeWhereTheyHit) {
    Buff<RadiusChangeBuffComponent>(hero, 0.5f, List<RadiusOwnerType>{RadiusOwnerType::ExplodeShot});
    Buff<RadiusChangeBuffComponent>(hero, 5.f, List<RadiusOwnerType>{RadiusOwnerType::Stun});
    Buff<ExplodeShotBuffComponent>(hero, 0.6f, 2.f, 0.5f);
    Buff<ExplodeShotBuffComponent>(hero, 0.5f, 2.f, 0.5f); // not this time
    const auto explosions = contexts.events.GetGroup<AllOf<SphereDamageInvokeEventComponent>>();
    Collector<EventsContext> collector({explosions.Added()});
    Hit(Shot(), {1, 2, 3});
    Run("ExplodeShotBuffSystem");
    const auto made = contexts.events.GetGroup<AllOf<ExplodeShotEventComponent>>();
    ASSERT_EQ(made.Count(), 1);
    EXPECT_EQ(made.Single().Get<ExplodeShotEventComponent>().radius, 3);
    made.Single().Destroy();
    Pass();
    std::vector<EventsEntity> events;
    collector.Take(events);
    EXPECT_EQ(events.size(), 1);
}

// Each shot without the effect makes the next one more likely; the effect then has to rest.
TEST_F(ShotBuffsTest, AffectWhomTheyHit) {
    stats.stats = {{WeaponStats::rateForAbility, 2}, {WeaponStats::shotgunPelletsCount, 1}};
    common.progressionCalculationShotsCount = 10;
    common.startingChancesDispersion = 2;
    common.finalChancesDispersion = 1.5f;
    common.finalChancesOffset = 1;
    record.buffType = BuffType::StunOnHit;
    const ModifiersEntity buff = Buff<StunOnHitBuffComponent>(hero, 3.f);
    auto& chances = buff.Add<WeaponDependentBuffDataComponent>(0.5f, 1.f).weaponData;
    const auto shoot = [&] {
        CreateEvent<WeaponShotsCountComponent>(contexts.events, Id(hero), Id(weapon), 1);
        CreateEvent<HitTriggerEffectEventComponent>(contexts.events, Id(hero), List<EntityId>{Id(bot)}, config);
        Pass();
    };
    shoot();
    EXPECT_NEAR(chances.Get(Id(weapon)).currentPerkProcChance, std::pow(1.875, -4.25) / 100, 0.0001);
    EXPECT_FALSE(bot.Has<StunnedComponent>());
    buff.Get<WeaponDependentBuffDataComponent>().chanceCoef = std::nextafter(2.f, 0.f); // certain but for rounding
    bot.Set<BossCharacterComponent>(true);
    shoot();
    EXPECT_FALSE(bot.Has<StunnedComponent>());
    bot.Set<BossCharacterComponent>(false);
    Buff<ElementalEffectCooldownBuffComponent>(bot, BuffType::StunOnHit, 2.f, -1.f);
    shoot();
    ASSERT_TRUE(bot.Has<StunnedComponent>());
    bot.Remove<StunnedComponent>();
    shoot();
    EXPECT_FALSE(bot.Has<StunnedComponent>());
    shoot();
    EXPECT_TRUE(bot.Has<StunnedComponent>());
}
