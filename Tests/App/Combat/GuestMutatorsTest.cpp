#include "App/Bots/BotsTest.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Singleton.h"

namespace {

struct GuestMutatorsTest : BotsTest {
    void SetUp() override {}

    void EnterWith(const String& mutator) {
        Enter("map=map_test,mutator=" + mutator);
        Match().Set<PreWanderingStateComponent>(false);
        Hero().Replace<HealthComponent>(HeroHealth, HeroHealth, HeroHealth);
        Room().game.CreateEntity().Set<FireDisabledComponent>(true);
        Play(0.2);
    }
    GameEntity SpawnGuest(Vector3 offset = {3, 0, 9}) { return Spawn("mob_joe", offset); }
};

} // namespace

TEST_F(GuestMutatorsTest, SomeGuestsComeBack) {
    EnterWith("mutator_return");
    const GameGroup returned = Room().game.GetGroup<AllOf<ResurrectedBotComponent>>();
    for (int32_t i = 0; i < 40 && returned.IsEmpty(); i++) {
        const GameEntity guest = SpawnGuest();
        Play(0.2);
        Kill(guest);
        Play(0.3);
    }
    EXPECT_FALSE(returned.IsEmpty());
}

TEST_F(GuestMutatorsTest, GuestsAreSmaller) {
    EnterWith("mutator_small");
    EXPECT_FLOAT_EQ(Match().Get<MiscParamsComponent>().botSizeScale, 0.75f);
}

TEST_F(GuestMutatorsTest, AFallenGuestBursts) {
    EnterWith("mutator_farewell");
    const GameEntity guest = SpawnGuest({0, 0, 1.5f});
    Play(0.2);
    ASSERT_EQ(HeroDamage(), 0);
    Kill(guest);
    EXPECT_TRUE(PlayUntil([] { return HeroDamage() > 0; }, 3));

    const GameEntity scorpion = Spawn("mob_scorp");
    Play(3);
    Kill(scorpion);
    EXPECT_TRUE(PlayUntil([] { return Bots().Count() == 3; }, 3)) << "her young are missing";
    EXPECT_TRUE(PlayUntil([&] { return scorpion.Has<DeathExplodingComponent>(); }, 1));
}

TEST_F(GuestMutatorsTest, AGuestSpitsAFan) {
    EnterWith("mutator_spitting");
    SpawnGuest();
    const GameGroup missiles = Room().game.GetGroup<AllOf<MissileComponent>>();
    ASSERT_TRUE(PlayUntil([&] { return !missiles.IsEmpty(); }, 9));
    EXPECT_EQ(missiles.Count(), 3);
}
