#include "App/Bots/BotsTest.h"

namespace {

// What a kind must achieve against a hero who stands still.
enum class Job { Hit, Summon, Buff };

struct BotKind {
    const char* assemblyId;
    Job job = Job::Hit;
};

struct BotKindsTest : BotsTest, testing::WithParamInterface<BotKind> {
    // Returns an offset from the hero at which a pillar hides him.
    static Vector3 FindCover() {
        for (float x = 0; x < 10; x += 0.25f)
            if (!Gameplay::IsVisibilityOK(HeroPosition() + Vector3{x, 0, 12}, HeroPosition())) return {x + 0.5f, 0, 12};
        throw InvalidOperationException("The hall has no cover.");
    }
    static bool IsDone(Job job) {
        if (job == Job::Buff) return !Room().game.GetGroup<AllOf<BuffedBotComponent>>().IsEmpty();
        return job == Job::Hit ? HeroDamage() > 0 : Bots().Count() > 1;
    }
};

TEST_P(BotKindsTest, DoesItsJobAndDiesWithoutLeavingAnything) {
    const GameEntity bot = Spawn(GetParam().assemblyId, FindCover());
    ASSERT_TRUE(bot);
    if (GetParam().job == Job::Buff) Spawn("mob_summoner", {5, 0, 9});
    EXPECT_TRUE(PlayUntil([&] { return IsDone(GetParam().job); }, 25)) << Describe(bot);
    // A task that nothing ends would be its last.
    const auto isGone = [&] { return !bot || bot.Has<DeadComponent>(); };
    const auto isAttacking = [&] { return bot.Has<BotAttackTimer>() || bot.Has<BotSpecialActionComponent>(); };
    for (int32_t i = 0; i < 4 && GetParam().job == Job::Hit && !isGone(); i++) {
        EXPECT_TRUE(PlayUntil([&] { return isGone() || !isAttacking(); }, 15)) << Describe(bot);
        EXPECT_TRUE(PlayUntil([&] { return isGone() || isAttacking(); }, 15)) << Describe(bot);
    }

    // Some kinds let others out when they die.
    for (int32_t round = 0; round < 4 && !Bots().IsEmpty(); round++) {
        for (const GameEntity each : Bots())
            if (!each.Has<DeadComponent>()) Kill(each);
        PlayUntil([&] { return Bots().IsEmpty(); }, 4);
    }
    EXPECT_TRUE(Bots().IsEmpty());
    Play(0.2);
    EXPECT_TRUE(Room().game.GetGroup<AllOf<TimerComponent>>().IsEmpty());
    EXPECT_TRUE(NavMeshObstacle::All().empty());
}

TEST_P(BotKindsTest, LeavesAnInvisibleHeroAlone) {
    const GameEntity bot = Spawn(GetParam().assemblyId, {1.5f, 0, 3});
    Play(3);
    Hero().Set<InvisibleComponent>(true);
    Play(10); // what it has begun comes to its end
    const float before = HeroDamage();
    Play(12);
    EXPECT_EQ(HeroDamage(), before) << Describe(bot);
    if (GetParam().job != Job::Hit || !bot || bot.Has<DeadComponent>()) return;
    Hero().Set<InvisibleComponent>(false);
    EXPECT_TRUE(PlayUntil([&] { return HeroDamage() > before; }, 25)) << Describe(bot);
}

TEST_F(BotsTest, EveryKindCanStandAsATargetAndDie) {
    for (const Ref<BotAssemblyRef> kind : reference->GetAll<BotAssemblyRef>())
        if (!kind->generic)
            EXPECT_TRUE(Gameplay::SpawnStaticBot(Room(), kind, HeroPosition() + Vector3{0, 0, 9}, {}, false))
                << kind->id.id.View();
    Play(2);
    EXPECT_EQ(HeroDamage(), 0);
    for (const GameEntity bot : Bots()) Kill(bot);
    EXPECT_TRUE(PlayUntil([] { return Bots().IsEmpty(); }, 8));
}

INSTANTIATE_TEST_SUITE_P(, BotKindsTest,
    testing::Values(BotKind{"mob_joe"}, BotKind{"mob_buffer", Job::Buff}, BotKind{"mob_sniper"},
        BotKind{"mob_simpletank"}, BotKind{"mob_boomer"}, BotKind{"mob_corker"}, BotKind{"mob_masseur"},
        BotKind{"mob_dealer"}, BotKind{"mob_soldier"}, BotKind{"mob_suitcase"}, BotKind{"mob_conductor"},
        BotKind{"mob_exploderfm"}, BotKind{"mob_puker"}, BotKind{"mob_rat"}, BotKind{"mob_clown"},
        BotKind{"mob_gluespitter"}, BotKind{"mob_zyborg"}, BotKind{"mob_thething"}, BotKind{"mob_scorp"},
        BotKind{"mob_scorpy1"}, BotKind{"mob_scorpy2"}, BotKind{"mob_runner"}, BotKind{"mob_acidspitter"},
        BotKind{"mob_exploder"}, BotKind{"mob_enragedtank"}, BotKind{"mob_summoner", Job::Summon},
        BotKind{"mob_dodger"}, BotKind{"mob_pouncer"}, BotKind{"mob_brute"}, BotKind{"mob_lady"},
        BotKind{"mob_towershield"}, BotKind{"mob_firespitter"}, BotKind{"mob_superzyborg"}, BotKind{"mob_zyborgtg"},
        BotKind{"mob_burstshooter"}, BotKind{"mob_rocket"}, BotKind{"mob_flyingmenace"}, BotKind{"mob_flyerranged"},
        BotKind{"boss_mother_cat"}, BotKind{"boss_prima_donna"}, BotKind{"boss_cold_store"}, BotKind{"boss_exchange"},
        BotKind{"boss_number_one"}, BotKind{"boss_geyser"}, BotKind{"boss_bandit"}, BotKind{"boss_grand_cuvee"},
        BotKind{"boss_jack"}, BotKind{"boss_night_mail"}),
    [](const testing::TestParamInfo<BotKind>& info) { return info.param.assemblyId; });

} // namespace
