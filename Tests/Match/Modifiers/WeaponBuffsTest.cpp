#include "Core/Components/WeaponBuffs.h"

#include "Combat/Characters/AttackCooldown.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Events/CreateEvent.h"
#include "Match/MatchTest.h"
#include "Records/BotAttacks.h"

namespace {

struct WeaponBuffsTest : MatchTest {
    WeaponBuffsTest() {
        stats.stats.Add(WeaponStats::rateOfFire, 600);
        weaponRef.baseStatsRef = &stats;
        weapon.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
        weapon.Add<WeaponConfigComponent>(std::make_shared<WeaponConfiguration>(&weaponRef));
        hero.Add<WeaponSlotsComponent>().weaponSlots[0] = Id(weapon);
        hero.Add<CommandInputComponent>();
    }

    WeaponStatsRef stats;
    WeaponRef weaponRef;
    GameEntity weapon = contexts.game.CreateEntity();
};

} // namespace

TEST_F(WeaponBuffsTest, ShootFasterAndStraighter) {
    weapon.Add<WeaponSpreadComponent>();
    for (int32_t i = 0; i < 3; i++) Buff<WeaponSpeedBuffComponent>(bot, 0.5f);
    Buff<WeaponSpreadBuffComponent>(hero, 0.3f);
    Buff<WeaponSpreadBuffComponent>(hero, 0.4f);
    Buff<WeaponSpreadBuffComponent>(bot, 0.3f);
    Pass();
    EXPECT_NEAR(weapon.Get<WeaponShotIntervalComponent>().value, 0.04, 0.0001);
    EXPECT_NEAR(weapon.Get<WeaponSpreadComponent>().buffMultiplier, 0.3, 0.0001);
    Buff<WeaponSpreadBuffComponent>(hero, 0.5f);
    Pass();
    EXPECT_EQ(weapon.Get<WeaponSpreadComponent>().buffMultiplier, 0);
}

TEST_F(WeaponBuffsTest, KillsPowerTheWeaponUp) {
    Buff<WeaponPowerUpBuffComponent>(hero, 2, 1);
    Pass();
    const auto& power = weapon.Get<WeaponPowerUpComponent>();
    WeaponRef other;
    const auto kill = [&](Ref<WeaponRef> with) {
        CreateEvent<KillEventComponent>(
            contexts.events, Id(hero), Id(bot), HitEffectType::Body, List<Ref<DamageTagRef>>(), with);
    };
    kill(&other);
    kill(&weaponRef);
    Pass();
    EXPECT_TRUE(power.killAmountLeft == 1 && power.poweredShotsAmountLeft == 0);
    kill(&weaponRef);
    Pass();
    EXPECT_TRUE(power.killAmountLeft == 0 && power.poweredShotsAmountLeft == 1);
    // The kill by the last strong shot doesn't count.
    CreateEvent<WeaponShotsCountComponent>(contexts.events, Id(hero), Id(weapon), 5);
    kill(&weaponRef);
    Pass();
    EXPECT_TRUE(power.killAmountLeft == 2 && power.poweredShotsAmountLeft == 0);
}

TEST_F(WeaponBuffsTest, AWeaponPowersUpItselfInTheHolsterToo) {
    const GameEntity holstered = contexts.game.CreateEntity();
    holstered.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
    hero.Get<WeaponSlotsComponent>().weaponSlots[1] = Id(holstered);
    Buff<WeaponPowerUpBuffComponent>(hero, 2, 1).Add<MasterEntityDataComponent>(Id(holstered));
    Pass();
    EXPECT_TRUE(holstered.Has<WeaponPowerUpComponent>());
    EXPECT_FALSE(weapon.Has<WeaponPowerUpComponent>());
}

TEST_F(WeaponBuffsTest, BotsAttackMoreOften) {
    attack.attacks.Add(AttackParams::attackCooldown, 10);
    Buff<AttackCooldownReductionBuffComponent>(bot, 0.8f);
    Buff<AttackCooldownReductionBuffComponent>(bot, 0.5f);
    Buff<AttackCooldownReductionBuffComponent>(hero, 0.5f);
    EXPECT_NEAR(GetBotAttackCooldown(contexts, bot), 4, 0.001);
    EXPECT_EQ(GetBotAttackCooldown(contexts, hero), 0);
}

TEST_F(WeaponBuffsTest, MovementAndFireSpreadTheShots) {
    const std::pair<WeaponStats, double> values[] = {{WeaponStats::spreadStand, 1}, {WeaponStats::spreadMove, 3},
        {WeaponStats::spreadShotMove, 9}, {WeaponStats::spreadUpSpd, 1}, {WeaponStats::spreadDownSpd, 4},
        {WeaponStats::spreadMultiplierCoef, 3}, {WeaponStats::spreadMultiplierProgressTimeSec, 2}};
    for (const auto& [stat, value] : values) stats.stats.Add(stat, value);
    const auto& spread = weapon.Add<WeaponSpreadComponent>(1.f);
    hero.Add<CharacterInputComponent>().moveMagnitude = 1;
    for (const float expected : {2, 3, 3}) {
        Pass();
        EXPECT_EQ(spread.currentSpread, expected);
    }
    CreateEvent<WeaponShotsCountComponent>(contexts.events, Id(hero), Id(weapon), 1);
    hero.Get<CommandInputComponent>().isFiring = true;
    Pass();
    EXPECT_EQ(spread.currentSpread, 9);
    EXPECT_EQ(spread.timeProgressMultiplier, 2);
    Pass();
    EXPECT_EQ(spread.currentSpread, 5);
}
