#include "App/Bots/BotsTest.h"
#include "Combat/Buffs/Modifiers.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Views/ActionHands.h"
#include "Records/Abilities.h"
#include "Records/Challenges.h"
#include "Records/Damage.h"
#include "Records/Modifiers.h"
#include "Records/Projectiles.h"

namespace {

// Abilities against a real bot, which stands still in front of the hero.
struct AbilityEffectsTest : BotsTest {
    void Prepare(const String& ability, float ahead, const String& hero = "survivor") {
        frameTime = 0.05;
        Enter("map=map_test,weapon=mac10,hero=" + hero);
        Hero().Replace<HealthComponent>(HeroHealth, HeroHealth, HeroHealth);
        Learn(*reference->Get<AbilityRef>(EntityRefId("ability_" + ability)));
        SpawnTarget(ahead, HeroHealth);
    }
    static void Learn(const AbilityRef& ability) {
        for (const Ref<AbilityLevelRef> level : ability.levels) Gameplay::AddAbilityLevel(Room(), level);
    }
    void SpawnTarget(float ahead, float health, const char* kind = "mob_simpletank") {
        bot = Spawn(kind, {0, 0, ahead});
        bot.Set<BotMindDisabledComponent>(true);
        bot.Replace<HealthComponent>(health, health, health);
    }
    template<class Component> static int32_t Count() { return Room().game.GetGroup<AllOf<Component>>().Count(); }
    static int32_t CountBuffs() { return Room().modifiers.GetGroup<AllOf<BuffComponent>>().Count(); }
    bool IsStunnedWithin(double seconds) {
        return PlayUntil([&] { return bot.Has<StunnedComponent>(); }, seconds);
    }

    GameEntity bot;
};

TEST_F(AbilityEffectsTest, ShotsStunBurnAndChill) {
    Prepare("please_hold", 4);
    EXPECT_TRUE(IsStunnedWithin(6));
    Prepare("candlelight", 4);
    EXPECT_TRUE(PlayUntil([&] { return bot.Has<EffectOverTimeComponent>(); }, 6));
    Prepare("cold_buffet", 4);
    EXPECT_TRUE(PlayUntil([&] { return bot.Has<SlowdownComponent>(); }, 6));
}

TEST_F(AbilityEffectsTest, ShotgunsChillAsOftenAsOtherWeapons) {
    frameTime = 0.05;
    for (const String weapon : {"chef", "classic_shotgun"}) {
        Enter("map=map_test,weapon=" + weapon);
        Gameplay::AddAbilityLevel(Room(), reference->Get<AbilityRef>(EntityRefId("ability_cold_buffet"))->levels[0]);
        SpawnTarget(4, HeroHealth);
        int32_t count = 0;
        EXPECT_TRUE(PlayUntil(
            [&] {
            auto& clip = Gameplay::GetCurrentWeapon(Room().game, Hero()).Get<WeaponAmmoComponent>();
            clip.ammo = clip.clipSize;
            count += bot.Has<SlowdownComponent>();
            RemoveIfPresent<SlowdownComponent>(bot);
            return count == 8;
        }, 40))
            << weapon.View();
    }
}

TEST_F(AbilityEffectsTest, NoDraughtAndNoFireTakeATray) {
    Prepare("silver_tray", 22);
    Room().singleton.runData().armorPoints = 1;
    Play(0.2);
    Gameplay::CreateEffectOverTimeAddEventEntity(Room().events,
        reference->Get<EffectOverTimeRef>(EntityRefId("effect_burning")), bot.Get<EntityIdComponent>().id,
        Hero().Get<EntityIdComponent>().id, EventLife::NextPass);
    Play(4);
    EXPECT_EQ(HeroDamage(), 0);
    Gameplay::CreateModifierEntity(
        Room().modifiers, reference->Get<MutatorRef>(EntityRefId("mutator_draught"))->modifiers[0], Hero());
    Play(10);
    EXPECT_EQ(Room().singleton.runData().armorPoints, 1);
}

TEST_F(AbilityEffectsTest, PaddedWallsSpareTheTrays) {
    Prepare("silver_tray", 22);
    Learn(*reference->Get<AbilityRef>(EntityRefId("ability_do_not_disturb")));
    Room().singleton.runData().armorPoints = 2;
    Play(0.2);
    const Ref<DamageRef> damage = bot.Get<BotComponent>().config->botPrototypeRef->attacks[0]->attackDamageRef;
    for (int32_t hits = 0; hits < 3; hits++) {
        Gameplay::CreateDamageEventEntity(
            Room(), bot.Get<EntityIdComponent>().id, Hero().Get<EntityIdComponent>().id, damage->tags, nullptr, damage);
        Play(0.4);
        EXPECT_EQ(Room().singleton.runData().armorPoints, 1) << hits;
    }
}

TEST_F(AbilityEffectsTest, SkillsStunAndSplit) {
    for (const char* kind : {"mob_simpletank", "mob_summoner"}) {
        Prepare("coming_through", 22);
        SpawnTarget(2.5f, HeroHealth, kind);
        Play(1.5);
        input.KeyDown(Letter('W'));
        Tap(Key::Space);
        EXPECT_TRUE(IsStunnedWithin(1)) << kind;
        input.KeyUp(Letter('W'));
    }

    Prepare("late_checkout", 3, "detective");
    Tap(Key::MouseRight);
    EXPECT_TRUE(IsStunnedWithin(14));

    Prepare("side_dishes", 8);
    Tap(Key::MouseRight);
    EXPECT_TRUE(PlayUntil([] { return Count<ProjectileComponent>() > 1; }, 5));
}

TEST_F(AbilityEffectsTest, AKatanaWaveKeepsTheHandsOfADyingHero) {
    Prepare("paper_cut", 22, "secretary");
    Tap(Key::MouseRight);
    Hero().Get<HealthComponent>().health = 0;
    Play(0.5);
    const Component* hands = Hero().Get<FirstPersonViewComponent>().firstPersonView->GetCurrentActionHands();
    EXPECT_TRUE(hands && hands->As<Gameplay::IDeathHands>());
}

TEST_F(AbilityEffectsTest, KillsAndStepsLeaveExplosives) {
    Prepare("parting_gift", 12);
    Kill(bot);
    bool isLeft = false; // it may go off at once
    for (int32_t kills = 0; kills < 20 && !isLeft; kills++) {
        SpawnTarget(4, 1);
        isLeft = PlayUntil([] { return Count<ProjectileComponent>() > 0; }, 2);
    }
    EXPECT_TRUE(isLeft);

    Prepare("wet_floor", 22);
    input.KeyDown(Letter('W'));
    EXPECT_TRUE(PlayUntil([] { return Count<MineComponent>() > 0; }, 6));
}

TEST_F(AbilityEffectsTest, LastOrdersHoldsForAsLongAsHealthIsLow) {
    Prepare("last_orders", 22);
    const int32_t before = CountBuffs();
    Hero().Get<HealthComponent>().health = 100;
    Play(55);
    EXPECT_EQ(CountBuffs(), before + 1);
}

TEST_F(AbilityEffectsTest, TheTastingMenuOffersTwoAbilities) {
    Enter("room=1,scenario=scenario_quiet");
    SkipLevelUps();
    Learn(*reference->Get<AbilityRef>(EntityRefId("ability_tasting_menu")));
    AddScriptedPlayer().entersExit = false;
    const auto countChoices = [&] { // the second may be the next level of the first
        int32_t choices = 0;
        for (const Ref<AbilityLevelRef> level : Run().ChosenAbilitiesLevels()) choices += level->order;
        return choices;
    };
    EXPECT_TRUE(PlayUntil([&] { return countChoices() == 2; }, 10));
    EXPECT_FALSE(Run().modifiersUsage.IsEmpty()) << "It would be offered again and again.";
}

TEST_F(AbilityEffectsTest, BuffsThatEndLeaveTheHeroAsHeWas) {
    const auto describe = [] {
        const auto& skill = Room().game.GetGroup<AllOf<ChargerComponent>>().begin();
        const GameEntity weapon = Gameplay::GetCurrentWeapon(Room().game, Hero());
        return std::vector<float>{Hero().Get<HealthComponent>().maxHealth,
            Hero().Get<CharacterMoveSpeedComponent>().currentMoveSpeed,
            float(weapon.Get<WeaponAmmoComponent>().clipSize), float((*skill).Get<ChargerComponent>().maxCharges),
            float(CountBuffs())};
    };
    const std::vector<float> before = describe();
    const ModifiersGroup modifiers = Room().modifiers.GetGroup<AllOf<ModifierComponent>>();
    std::vector<ModifiersEntity> own;
    for (const ModifiersEntity modifier : modifiers) own.push_back(modifier);
    for (const Ref<AbilityRef> ability : reference->GetAll<AbilityRef>())
        if (!ability->oneOff) Learn(*ability);
    Tap(Key::Space);
    Play(0.1);
    EXPECT_NE(describe(), before);
    for (const ModifiersEntity modifier : modifiers)
        if (!std::ranges::count(own, modifier)) Gameplay::RemoveModifier(modifier);
    Play(2);
    for (size_t i = 0; i < before.size(); i++) EXPECT_NEAR(describe()[i], before[i], 0.02f) << i;
}

struct FaultyModifiersTest : AbilityEffectsTest {
    void Handle(const Diagnostics::LogRecord& record) override {
        if (record.level >= Diagnostics::LogLevel::Error)
            EXPECT_TRUE(record.message.Contains("The modifier ")) << record.message.View();
    }
};

TEST_F(FaultyModifiersTest, ZeroAndNegativeValuesNeverStopTheMatch) {
    for (const float value : {0.f, -3.f}) {
        for (const Ref<ModifierRef> each : reference->GetAll<ModifierRef>()) {
            auto& record = const_cast<ModifierRef&>(*each);
            record.buffParam1 = record.buffParam2 = record.buffParam3 = record.buffParam4 = record.buffParam5 = value;
        }
        Prepare("vigour", 4);
        for (const Ref<AbilityRef> ability : reference->GetAll<AbilityRef>())
            if (!ability->oneOff && ability->id.id != "ability_vigour") Learn(*ability);
        Tap(Key::MouseRight);
        Play(5);
        EXPECT_FALSE(game->HasFailed());
        EXPECT_LT(bot.Get<HealthComponent>().health, HeroHealth);
    }
}

} // namespace
