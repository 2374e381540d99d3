#include "Core/Components/CharacterBuffs.h"

#include "Combat/Characters/StunAndSlowdown.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Events/DamageEvents.h"
#include "Match/MatchTest.h"
#include "Records/Abilities.h"

namespace {

struct CharacterBuffsTest : MatchTest {
    GameEntity Weapon(int32_t clip, int32_t size) {
        const GameEntity weapon = contexts.game.CreateEntity();
        weapon.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
        weapon.Add<WeaponAmmoComponent>(clip, size, size);
        weaponRef.ammoRef = &ammo;
        weapon.Add<WeaponConfigComponent>(std::make_shared<WeaponConfiguration>(&weaponRef));
        return weapon;
    }

    AmmoRef ammo;
    WeaponRef weaponRef;
};

} // namespace

TEST_F(CharacterBuffsTest, OnlyTheStrongestRegenerationHeals) {
    auto& health = hero.Get<HealthComponent>().health = 10;
    Buff<HealthRegenBuffComponent>(hero, 2.f, 10.f, 0.f, -1.f);
    Buff<HealthRegenBuffComponent>(hero, 4.f, 12.f, 0.f, -1.f);
    Pass(1);
    EXPECT_EQ(health, 20);
    Pass(1);
    EXPECT_EQ(health, 20);
    Pass(7); // makes up for what it missed
    EXPECT_EQ(health, 60);
    Buff<HealthRegenBuffComponent>(bot, 1e-30f, 0.f, 1e-6f, -1.f); // comes to an end all the same
    Pass(1);
    Pass(1);
}

TEST_F(CharacterBuffsTest, SelfDamageRestsWithoutEnemies) {
    HealthPercentageDamageRef tenth;
    tenth.healthDamagePercent = 10;
    Buff<SelfDamageBuffComponent>(hero, 1.f, &tenth, std::numeric_limits<float>::lowest());
    Pass(1);
    EXPECT_EQ(Loss(hero), 10); // of the pass before
    bot.Set<DeadComponent>(true);
    Pass(1);
    for (int i = 0; i < 10; i++) EXPECT_EQ(Loss(hero), 0);
    bot.Set<DeadComponent>(false);
    Pass(1);
    EXPECT_LE(Loss(hero), 10);
}

TEST_F(CharacterBuffsTest, RevivesAsOftenAsTheRunAllows) {
    Buff<ReviveBuffComponent>(hero, 0.5f, 5.f, 2.f, 1);
    Buff<ReviveBuffComponent>(hero, 0.5f, 5.f, 2.f, 1); // of the same record
    hero.Get<HealthComponent>().health = -20;
    Pass();
    EXPECT_EQ(hero.Get<HealthComponent>().health, 50);
    EXPECT_TRUE(bot.Has<StunnedComponent>());
    hero.Get<HealthComponent>().health = 0;
    Pass();
    EXPECT_EQ(hero.Get<HealthComponent>().health, 0);
}

TEST_F(CharacterBuffsTest, StunsAndSlowdownsEnd) {
    Buff<StunResistanceChangeBuffComponent>(bot, 0.5f);
    EXPECT_FALSE(TryStunCharacter(contexts, hero, 2));
    EXPECT_TRUE(TryStunCharacter(contexts, bot, 4));
    EXPECT_TRUE(TryStunCharacter(contexts, bot, 4)); // from the start again
    EXPECT_TRUE(TrySlowdownCharacter(contexts, bot, 2, 0.5f));
    EXPECT_TRUE(TrySlowdownCharacter(contexts, bot, 9, 0.7f)); // weaker
    const GameGroup timers = contexts.game.GetGroup<AllOf<TimerComponent>>();
    Pass();
    EXPECT_EQ(timers.Count(), 2);
    EXPECT_EQ(bot.Get<SlowdownComponent>().slowdownCoef, 0.5f);
    Pass();
    Pass();
    EXPECT_TRUE(bot.Has<StunnedComponent>() && !bot.Has<SlowdownComponent>()); // its time ran slower
    Pass();
    EXPECT_FALSE(bot.Has<StunnedComponent>());

    bot.Set<StunOrSlowdownDelayRequiredComponent>(true);
    TryStunCharacter(contexts, bot, 2);
    Pass();
    EXPECT_FALSE(bot.Has<StunnedComponent>());
    bot.Set<StunOrSlowdownDelayRequiredComponent>(false);
    Pass();
    EXPECT_TRUE(bot.Has<StunnedComponent>());
}

TEST_F(CharacterBuffsTest, AnswerWhoHurtsThem) {
    Buff<SpikeBuffComponent>(hero, &damage, damage.tags.Clone());
    CreateDamageEventEntity(contexts, Id(bot), Id(hero), damage.tags, nullptr, &damage);
    Pass();
    EXPECT_EQ(Loss(bot), 30);

    FullHealthDamageRef all;
    common.fullHealthDamageRef = &all;
    Buff<InstantKillBuffComponent>(hero, 0.6f, 0.5f, damage.tags.Clone()).Add<WeaponDependentBuffDataComponent>();
    const auto hit = [&] {
        CreateDamageEventEntity(contexts, Id(hero), Id(bot), damage.tags, nullptr, &damage);
        Pass();
        return Loss(bot);
    };
    EXPECT_EQ(hit(), 40.1f); // from 70 to 40, which is little enough
    bot.Get<HealthComponent>().health = 20;
    hit(); // nobody dies twice
    EXPECT_TRUE(contexts.events.GetGroup<AllOf<InstantKillComponent>>().IsEmpty());
}

TEST_F(CharacterBuffsTest, FillAndEnlargeClips) {
    const GameEntity weapon = Weapon(4, 10);
    hero.Add<WeaponSlotsComponent>().weaponSlots[0] = Id(weapon);
    auto& stock = hero.Add<AmmoStatesComponent>().ammoStates.Emplace(&ammo, 5, 30);
    auto& clip = weapon.Get<WeaponAmmoComponent>();
    Buff<AmmoChangeBuffComponent>(hero, 0.25f, 0, AmmoBuffType::StockAmmo) // 2.5 rounds
        .Add<TriggerParticipantsComponent>();
    Pass();
    EXPECT_TRUE(clip.ammo == 6 && stock.amount == 3);
    auto& two = Buff<AmmoChangeBuffComponent>(hero, 0.1f).Add<TriggerParticipantsComponent>().participants;
    for (int32_t i = 0; i < 2; i++) two.Emplace(Id(bot));
    Pass();
    EXPECT_EQ(std::exchange(clip.ammo, 6), 8);
    Buff<AutoReloadBuffComponent>(hero);
    Pass();
    EXPECT_TRUE(clip.ammo == 9 && stock.amount == 0);

    weapon.Set<WeaponJustReceivedComponent>(true);
    CreateEvent<WeaponCreatedEventComponent>(contexts.events, Id(weapon));
    const ModifiersEntity larger = Buff<ClipSizeChangeBuffComponent>(hero, 80 * 0.01f); // a little less than 0.8
    Pass();
    EXPECT_TRUE(clip.ammo == 18 && clip.clipSize == 18); // once
    larger.Set<ToDeleteComponent>(true);
    Pass();
    EXPECT_EQ(clip.ammo, 10);
    EXPECT_EQ(clip.clipSize, 10);
    EXPECT_EQ(stock.amount, 8);
}

TEST_F(CharacterBuffsTest, LastForTheRun) {
    Buff<ArmorPointsBuffComponent>(hero, 1);
    Buff<ArmorPointsByKillsBuffComponent>(hero, 1, 3, 2);
    for (int i = 0; i < 3; i++) {
        CreateEvent<KillEventComponent>(contexts.events, Id(hero), Id(bot));
        Pass();
    }
    EXPECT_EQ(run->armorPoints, 2);
    EXPECT_EQ(run->GetModifierData("ArmorPointsKillsCount", 0), 1); // for the next room

    ammo.maxAmount = 30;
    Buff<AmmoToBonusCurrencyBuffComponent>(hero, 10.f);
    AmmoRef endless;
    CreateEvent<GetExtraAmmoEventComponent>(contexts.events, 8, &ammo);
    CreateEvent<GetExtraAmmoEventComponent>(contexts.events, 8, &endless);
    Pass();
    EXPECT_EQ(run->bonusCurrency, 2);
    EXPECT_TRUE(match.Get<MiscParamsComponent>().ammoOvertake);
}

TEST_F(CharacterBuffsTest, GiveAbilities) {
    AbilityRef ability;
    ModifierRef modifiers[2];
    AbilityLevelRef levels[2];
    for (int i = 0; i < 2; i++) {
        modifiers[i].id.id = i ? "second" : "first";
        levels[i].ability = &ability;
        levels[i].order = i + 1;
        levels[i].modifiers = {&modifiers[i]};
    }
    Buff<AddAbilitiesInstantBuffComponent>(hero, List<Ref<AbilityLevelRef>>{&levels[0], &levels[1]});
    Buff<ShowAbilityDialogBuffComponent>(hero, 1);
    Pass();
    Pass();
    const ModifiersEntity modifier = contexts.modifiers.GetGroup<AllOf<ModifierComponent>>().Single();
    EXPECT_EQ(modifier.Get<ModifierComponent>().modifierRef->id.id, "second");
    EXPECT_EQ(run->ChosenAbilitiesLevels().Count(), 1);
    EXPECT_THROW(run->ReplaceAbilityLevel(&levels[1]), InvalidOperationException);
    EXPECT_EQ(contexts.events.GetGroup<AllOf<ShowSelectAbilityDialogEventComponent>>().Count(), 1);
}

TEST_F(CharacterBuffsTest, ChangeTheSpeed) {
    auto& speed = bot.Add<CharacterMoveSpeedComponent>(1.f).currentMoveSpeed;
    const auto move = [&] {
        Pass();
        return speed;
    };
    Buff<MoveSpeedFactorBuffComponent>(bot, 0.3f, "boots");
    Buff<MoveSpeedFactorBuffComponent>(bot, 0.5f, "boots");
    Buff<MoveSpeedFactorBuffComponent>(bot, 0.1f);
    EXPECT_NEAR(move(), 1.65, 0.001);
    Buff<MoveSpeedChangeBuffComponent>(bot, -0.6f);
    EXPECT_NEAR(move(), 0.66, 0.001);
    Buff<MoveSpeedChangeBuffComponent>(bot, -0.6f);
    EXPECT_EQ(move(), 0);
}

TEST_F(CharacterBuffsTest, TheLatestMaterialIsShown) {
    auto& hands = bodies[0]->AddComponent<TestHands>();
    hero.Add<FirstPersonViewComponent>(&hands);
    MaterialReplacementRef ice, fire;
    ice.materialName = "ice";
    fire.materialName = "fire";
    ModifierRef first, second;
    first.playerVFXMaterialRef = &ice;
    second.playerVFXMaterialRef = &fire;
    const ModifiersEntity buffs[] = {Buff<AllAbilitiesBuffComponent>(hero), Buff<AllAbilitiesBuffComponent>(hero)};
    buffs[0].Get<BuffComponent>().modifierRef = &first;
    buffs[1].Get<BuffComponent>().modifierRef = &second;
    Pass();
    EXPECT_EQ(hands.material, "fire");
    buffs[1].Destroy();
    Pass();
    EXPECT_EQ(hands.material, "ice");
    buffs[0].Destroy();
    Pass();
    EXPECT_TRUE(hands.material.IsNullOrEmpty());
}
