#include "Combat/Characters/BotTimers.h"
#include "Combat/Damage/DamageDealtReport.h"
#include "Combat/Damage/DamageEventLog.h"
#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/Events/DamageEvents.h"
#include "Match/MatchTest.h"
#include "Records/Projectiles.h"
#include "Types/Curve.h"

namespace {

struct DamageTest : MatchTest {
    DamageTest() { room.enemyFfDamageCoef = 0.5f; }

    EventsEntity Damage(GameEntity invoker, GameEntity target, Ref<BaseDamageRef> record = nullptr) {
        if (!record) record = &damage;
        return CreateDamageEventEntity(contexts, Id(invoker), Id(target), damage.tags, nullptr, record,
            HitDescriptor{.hitDirection = Vector3{0, 0, 1}, .type = HitEffectType::Body});
    }
    std::shared_ptr<WeaponShotData> Shot() {
        weapon.baseStatsRef = &stats;
        weapon.damageRef = &damage;
        stats.stats.Set(WeaponStats::maxFireRange, 50);
        auto shot = std::make_shared<WeaponShotData>();
        shot->weaponConfig = std::make_shared<WeaponConfiguration>(&weapon);
        shot->shieldCoef = 0.5f;
        shot->critChanceCoef = -1; // never by chance
        shot->critDamageCoef = 1;
        return shot;
    }
    float ShotLoss(std::shared_ptr<WeaponShotData> shot, CharacterBodyPartData part) {
        Damage(hero, bot).Add<WeaponShotDamageDataComponent>(std::move(shot), part);
        return Loss(bot);
    }

    WeaponStatsRef stats;
    WeaponRef weapon;
};

} // namespace

TEST_F(DamageTest, DependsOnWhoDoesItToWhom) {
    Damage(hero, bot);
    EXPECT_EQ(Loss(bot), 30); // by the equipment
    Damage(bot, hero);
    EXPECT_EQ(Loss(hero), 40); // by the room
    Damage(bot, bot);
    EXPECT_EQ(Loss(bot), 4); // friends
    bot.Get<BotComponent>().config->attacks.damageMultiplier = 0.5f;
    bot.Add<BotSpawnDataComponent>(1);
    Damage(bot, hero);
    EXPECT_EQ(Loss(hero), 30);
    HealthPercentageDamageRef tenth;
    tenth.healthDamagePercent = 10;
    Damage(bot, hero, &tenth);
    EXPECT_EQ(Loss(hero), 10);
}

TEST_F(DamageTest, OfAShotDependsOnThePartThatItHits) {
    EXPECT_EQ(ShotLoss(Shot(), {CharacterBodyPartType::Body}), 30);
    EXPECT_EQ(ShotLoss(Shot(), {CharacterBodyPartType::Shield}), 15);
    EXPECT_EQ(ShotLoss(Shot(), {CharacterBodyPartType::ShieldFull, true}), 0);
    EXPECT_EQ(ShotLoss(Shot(), {CharacterBodyPartType::Detachable}), 0);
    bot.Get<HealthComponent>().health = 100;
    EXPECT_EQ(ShotLoss(Shot(), {CharacterBodyPartType::Head, true, 0.5f}), 75);
    bot.Get<HealthComponent>().health = 100;
    const auto lucky = Shot();
    lucky->critChanceCoef = random->value;
    EXPECT_EQ(ShotLoss(lucky, {CharacterBodyPartType::Body}), 60);
    const auto far = Shot();
    far->bulletPathDistance = 51;
    EXPECT_EQ(ShotLoss(far, {CharacterBodyPartType::Body}), 0);
    const auto beside = Shot();
    beside->bulletGroupIndex = 1;
    beside->bulletGroupHits->Add(Id(bot), 0);
    EXPECT_EQ(ShotLoss(beside, {CharacterBodyPartType::Body}), 0);
}

TEST_F(DamageTest, OfABladeDependsOnTheStrikeAndThePartThatItHits) {
    const auto strike = [&](bool isSingleTarget, CharacterBodyPartData part) {
        Damage(hero, bot).Add<KatanaDamageDataComponent>(2.f, 0.5f, isSingleTarget, part, DamageData{0.2f, 0.6f});
        return Loss(bot);
    };
    EXPECT_FLOAT_EQ(strike(false, {CharacterBodyPartType::Body}), 15);
    EXPECT_FLOAT_EQ(strike(true, {CharacterBodyPartType::Body}), 30);
    EXPECT_FLOAT_EQ(strike(false, {CharacterBodyPartType::Shield}), 3);
    EXPECT_FLOAT_EQ(strike(false, {CharacterBodyPartType::Head, true, 0.4f}), 30);
}

TEST_F(DamageTest, OfAnExplosionFallsWithTheDistance) {
    auto data = std::make_shared<ProjectileData>();
    data->damageRef = &damage;
    data->critChanceCoef = -1;
    data->projectileDamageCurve = std::make_shared<Curve>(List<CurveKey>{{0, 1, -1, -1}, {1, 0, -1, -1}});
    data->damageCoef = 2;
    Damage(hero, bot).Add<ProjectileDamageDataComponent>(ProjectileDamageDataComponent{.projectileData = data,
        .characterBodyPartData = CharacterBodyPartData(),
        .hitPoint = Vector3{1, 0, 0},
        .originPoint = Vector3(),
        .damageRadius = 4.f});
    EXPECT_NEAR(Loss(bot), 45, 0.001);
}

TEST_F(DamageTest, IsChangedByBuffs) {
    Buff<DamageDealtChangeBuffComponent>(hero, 0.2f, 10.f, 0.5f, damage.tags.Clone());
    Buff<DamageDealtChangeBuffComponent>(hero, 5.f); // for no damage at all
    Buff<DamageReceivedChangeBuffComponent>(bot, 0.5f, 8.f, damage.tags.Clone());
    Damage(hero, bot);
    EXPECT_NEAR(Loss(bot), ((30 + 10) * 1.2 - 8) * 0.5, 0.001);

    common.gameplayTypesToLimitValues = {GameplayType::Campaign};
    options->gameplayType = GameplayType::Campaign;
    common.damageDecreaseMaxPercent = 10;
    Damage(hero, bot);
    EXPECT_NEAR(Loss(bot), 48 * 0.9 * 0.5, 0.001);
    bot.Get<HealthComponent>().health = 49; // too little for the first buff
    Damage(hero, bot);
    EXPECT_NEAR(Loss(bot), 30 * 0.9 * 0.5, 0.001);
}

// The same distance twice gives no NaN.
TEST_F(DamageTest, ChangesWithTheDistance) {
    const GameEntity bot = Bot({10, 0, 0});
    Buff<DamageDealtChangeByDistanceBuffComponent>(hero, 0.f, 0.5f, 5.f, 15.f, damage.tags.Clone());
    Buff<DamageDealtChangeByDistanceBuffComponent>(hero, 0.f, 0.5f, 10.f, 10.f, damage.tags.Clone());
    Damage(hero, bot);
    EXPECT_NEAR(Loss(bot), 30 * 1.25, 0.001);
}

TEST_F(DamageTest, AShieldSuffersFromItsElementOnly) {
    ElementalShieldRef shield;
    shield.reductionMultiplier = 0.8f;
    shield.pauseBeforeRestore = 100;
    ElementalDamageTagRef acid, cold;
    auto& own = bot.Add<ElementalShieldComponent>(
        ElementalShieldComponent{.hp = 40.f, .maxHp = 40.f, .shieldRef = &shield, .damageTagRef = &acid});
    const EventsGroup passed = contexts.events.GetGroup<AllOf<ElementalShieldPassThroughEventComponent>>();
    Collector<EventsContext> collector({passed.Added()});
    std::vector<EventsEntity> events;
    ElementalDamageRef elemental;
    elemental.damage = 50;
    const auto strike = [&](Ref<ElementalDamageTagRef> element) {
        elemental.tags = {element};
        Damage(hero, bot).Add<ElementalDamageEventComponent>(
            ElementalDamageEventData{.elementalDamageRef = &elemental});
        return Loss(bot);
    };
    Damage(hero, bot);
    EXPECT_NEAR(Loss(bot), 6, 0.001);
    EXPECT_NEAR(strike(&cold), 6, 0.001);
    EXPECT_EQ(own.hp, 40);
    collector.Take(events);
    EXPECT_EQ(events.size(), 2);
    Damage(bot, bot); // neither friends nor burning show that it held
    Pass();
    common.dotDamageTagRef = &fire;
    Damage(hero, bot);
    Pass();
    common.dotDamageTagRef = nullptr;
    collector.Take(events);
    EXPECT_TRUE(events.empty());

    EXPECT_NEAR(strike(&acid), 6, 0.001);
    EXPECT_EQ(own.hp, 0);
    Damage(hero, bot);
    EXPECT_EQ(Loss(bot), 30);
    collector.Take(events);
    EXPECT_TRUE(events.empty());

    Buff<ElementalDamageDealtChangeBuffComponent>(hero, 0.5f);
    Buff<ElementalReductionMultiplierChangeBuffComponent>(hero, -0.5f);
    own.hp = 100;
    EXPECT_NEAR(strike(&acid), 18, 0.001);
    EXPECT_EQ(own.hp, 25);
    own.hp = 0;
    Pass(shield.pauseBeforeRestore);
    EXPECT_EQ(own.hp, 40);
}

TEST_F(DamageTest, OfAnEffectComesAsOftenWhenItIsRenewedAllTheTime) {
    EffectOverTimeRef burning;
    burning.duration = 3;
    burning.tickInterval = 1;
    burning.damageRef = &damage;
    float loss = 0;
    for (int32_t i = 0; i < 8; i++) {
        if (i < 5)
            CreateEffectOverTimeAddEventEntity(contexts.events, &burning, Id(hero), Id(bot), EventLife::ThisPass);
        loss += Loss(bot, 0.4f);
        EXPECT_FLOAT_EQ(loss, 30 * std::floor((i + 1) * 0.4f)) << i;
        bot.Get<HealthComponent>().health = 100;
    }
}

TEST_F(DamageTest, KillsOnce) {
    Collector<EventsContext> kills({contexts.events.GetGroup<AllOf<KillEventComponent>>().Added()});
    const EventsGroup counted = contexts.events.GetGroup<AllOf<BotKillCounterComponent>>();
    Collector<EventsContext> counters({counted.Added()});
    std::vector<EventsEntity> events;
    const auto count = [&](auto& collector) {
        collector.Take(events);
        return events.size();
    };
    Buff<VampireBuffComponent>(hero, 0.05f, 10.f, damage.tags.Clone());
    hero.Get<HealthComponent>().health = 50;
    for (int i = 0; i < 5; i++) Damage(hero, bot);
    FullHealthDamageRef all;
    Damage(hero, bot, &all);
    EXPECT_EQ(Loss(bot), 150) << "an instant kill that comes too late changes nothing";
    EXPECT_EQ(count(kills), 1);
    EXPECT_EQ(count(counters), 1);
    EXPECT_EQ(hero.Get<HealthComponent>().health, 60);
    EXPECT_EQ(bot.Get<DeathInfoComponent>().hitVector, (Vector3{0, 0, 1}));

    bot.Set<DeadComponent>(true);
    Damage(hero, bot);
    EXPECT_EQ(Loss(bot), 0);
    const GameEntity risen = Bot();
    risen.Set<ResurrectedBotComponent>(true);
    for (int i = 0; i < 5; i++) Damage(hero, risen);
    Pass();
    EXPECT_EQ(count(kills), 1);
    EXPECT_EQ(count(counters), 0) << "who has come back isn't counted again";

    const GameEntity arriving = Bot();
    AddBotInvulnerabilityTimer(contexts.game, arriving, 5);
    Damage(hero, arriving);
    EXPECT_EQ(Loss(arriving), 0);
    Buff<InvulnerabilityBuffComponent>(hero);
    Damage(hero, hero);
    EXPECT_EQ(Loss(hero), 0);
}

TEST_F(DamageTest, IsLogged) {
    const auto log = std::make_shared<Kvd::DamageLogRecorder::DamageEventLog>();
    contexts.singleton.currentEventLog = log;
    assembly.id.id = "runner";
    damage.id.id = "claws";
    Buff<DamageDealtChangeBuffComponent>(bot, 0.f, 5.f, 0.f, damage.tags.Clone());
    Damage(bot, hero);
    Pass();
    const auto& event = log->events[0];
    EXPECT_EQ(event.invokerBotId.id, "runner");
    EXPECT_TRUE(event.targetBotId.id.IsNullOrEmpty());
    EXPECT_EQ(event.source.id, "claws");
    EXPECT_EQ(event.initialDamage, 40);
    EXPECT_EQ(event.modifiedDamage, 45);
    EXPECT_EQ(event.modifiersCount, 1);
    EXPECT_EQ(log->modifiers[0].id, "Increase");
    EXPECT_EQ(log->modifiers[0].value, 5);
}

TEST_F(DamageTest, IsHealed) {
    auto& health = hero.Get<HealthComponent>();
    const auto heal = [&](float before, float amount, bool modifiable) {
        health.health = before;
        CreateHealEvent(contexts.events, Id(hero), amount, {}, {}, modifiable);
        CreateHealEvent(contexts.events, EntityId{99}, amount, {}, {}, modifiable); // who is gone
        Pass();
        return health.health;
    };
    EXPECT_EQ(heal(90, 30, true), 100);
    EXPECT_EQ(heal(-20, 30, true), 30);
    Buff<HealChangeBuffComponent>(hero, 0.5f, 10.f);
    EXPECT_EQ(heal(10, 20, true), 55);
    EXPECT_EQ(heal(10, 20, false), 30);
    common.gameplayTypesToLimitValues = {options->gameplayType};
    common.healEfficiencyMaxPercent = 4;
    EXPECT_EQ(heal(10, 20, true), 46);

    health.health = -15;
    CreateEvent<SetPlayerHealthPercentageEventComponent>(contexts.events, 50.f);
    CreateEvent<SetPlayerHealthPercentageEventComponent>(contexts.events, 50.f);
    Pass();
    EXPECT_EQ(health.health, 50);
}

TEST(DamageDealtReportTest, MergesEqualHitsOfThePlayer) {
    using namespace Kvd::DamageLogRecorder;
    const EntityId player{1}, bot{7};
    const DamageEventData hit{
        .targetId = bot, .targetBotId = EntityRefId("lodger"), .invokerId = player, .modifiedDamage = 10};
    DamageEventLog log{
        {hit, hit, hit, {.targetId = player, .invokerId = bot, .modifiedDamage = 99, .time = 4}}, {{"Critical", 2}}};
    log.events[1].modifiersCount = 1;
    log.events[1].modifiedDamage = 20;
    const DamageDealtReport report(log, player);
    EXPECT_EQ(report.dps, 10);
    ASSERT_EQ(report.targets.Count(), 1);
    EXPECT_EQ(report.targets[0].id, "lodger_7");
    ASSERT_EQ(report.targets[0].damageSources.Count(), 2);
    EXPECT_EQ(report.targets[0].damageSources[0].repeats, 2);
    EXPECT_EQ(report.targets[0].damageSources[0].percentageOfTotal, 0.5f);
    EXPECT_EQ(report.targets[0].damageSources[1].modifiers[0].id, "Critical");
}
