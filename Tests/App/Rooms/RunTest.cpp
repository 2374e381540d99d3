#include "App/RoomTest.h"
#include "Audio/AudioSource.h"
#include "Combat/Buffs/Modifiers.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Weapons.h"
#include "Core/MatchState.h"
#include "Core/RunData/GameplayOptions.h"
#include "Records/Abilities.h"
#include "Records/Weapons.h"
#include "Session/GameplayStarterCommonMethods.h"
#include "Text/Format.h"

namespace {

struct RunTest : RoomTest {
    static float& Health() { return Hero().Get<HealthComponent>().health; }
    // The positions and health of all characters.
    static std::vector<float> Describe() {
        std::vector<float> numbers;
        for (const GameEntity each : Room().game.GetGroup<AllOf<HealthComponent, TransformComponent>>()) {
            const Vector3 position = Gameplay::GetPosition(each);
            numbers.insert(numbers.end(), {position.x, position.y, position.z, each.Get<HealthComponent>().health});
        }
        return numbers;
    }
    static bool HasBots() { return !Room().game.GetGroup<AllOf<BotComponent>>().IsEmpty(); }
    const GameResultForPlayerPayload& Result() const { return outcome->Result().result.resultRecords[0]; }
};

} // namespace

TEST_F(RunTest, TheScriptedPlayerFindsTheExitAndTheHeroKeepsHisHealthAndReloads) {
    Enter("room=1,scenario=scenario_quiet");
    const auto clip = []() -> WeaponAmmoComponent& {
        return Gameplay::GetCurrentWeapon(Room().game, Hero()).Get<WeaponAmmoComponent>();
    };
    Health() = 77;
    clip().ammo = 3;
    AddScriptedPlayer();
    ASSERT_TRUE(PlayUntil([&] { return Run().roomIndex == 1 && IsInRoom(); }));
    EXPECT_EQ(Health(), 77);
    Play(0.1);
    EXPECT_EQ(clip().ammo, clip().clipSize);

    Gameplay::RequestMatchEnd(Room().singleton, RoomEndReasonTypes::UserExit);
    Play(0.1);
    EXPECT_EQ(Result().status, GameResultStatus::Abandoned);
    EXPECT_EQ(Result().lastPassedRoomIndex, 1);
    EXPECT_EQ(Result().hash, CalculateGameplayResultHash(Result()));
}

TEST_F(RunTest, BehindADoorEachMagazineIsFullAlsoALargerOneAndThatOfALentWeapon) {
    for (const char* rule : {"-- None --", "mutator_doorman_only", "mutator_chef_only"}) {
        SCOPED_TRACE(rule);
        auto choices = Roomfall::ParseLaunchChoices(Format("seed=1,scenario=quiet,mutator={0}", rule), *reference);
        Gameplay::GameplayOptions options = Roomfall::GetGamePlayOptions(choices, *reference);
        Kvd::Meta::GameplayStarterCommonMethods::TryToOverrideWeaponsData(options.mutators, options.weaponsData);
        const Ref<WeaponRef> sidearm = options.weaponsData.sidearmRef;
        options.weaponStates = {{sidearm}, {reference->Get<WeaponRef>(EntityRefId("wpn_m_carousel_r01"))}};
        Leave();
        run.emplace(game->GetRootScope(), reference, std::move(options), true);
        outcome.emplace(run->Play());
        ASSERT_TRUE(PlayUntil([] { return IsInRoom(); }));
        SkipLevelUps();
        AddAbilityLevel(Room(), reference->Get<AbilityRef>(EntityRefId("ability_deep_pockets"))->levels[0]);
        const auto clips = [] {
            std::vector<WeaponAmmoComponent*> found;
            for (const WeaponSlot slot : {WeaponSlot::Slot1, WeaponSlot::Slot2})
                found.push_back(&GetWeaponInSlot(Room().game, Hero(), slot).Get<WeaponAmmoComponent>());
            return found;
        };
        for (WeaponAmmoComponent* clip : clips()) clip->ammo = 1;
        Gameplay::RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Passed);
        ASSERT_TRUE(PlayUntil([&] { return Run().roomIndex == 1 && IsInRoom(); }));
        Play(0.1);
        for (const WeaponAmmoComponent* clip : clips()) {
            EXPECT_GT(clip->clipSize, clip->clipSizeBase);
            EXPECT_EQ(clip->ammo, clip->clipSize);
        }
    }
}

TEST_F(RunTest, TheScriptedPlayerWinsTheFirstRoomWithoutARevive) {
    Enter("room=1");
    AddScriptedPlayer();
    ASSERT_TRUE(PlayUntil(HasBots, 10));
    ASSERT_TRUE(PlayUntil([&] { return Run().roomIndex == 1; }, 120));
    EXPECT_EQ(Run().revivesUsed.Count(), 0);
}

TEST_F(RunTest, TheHeroIsRevivedOrTheRunIsLost) {
    Enter();
    auto& player = AddScriptedPlayer();
    Health() = 0;
    ASSERT_TRUE(PlayUntil([] { return Health() > 0 && !Hero().Has<PlayerDeathReviveProcessComponent>(); }, 10));
    EXPECT_EQ(Run().revivesUsed.Count(), 1);
    Play(0.1);
    EXPECT_TRUE(input.mouseCaptured());

    player.answers = {"End the run"};
    Health() = 0;
    ASSERT_TRUE(PlayUntil([&] { return outcome->IsCompleted(); }, 10));
    EXPECT_EQ(Result().status, GameResultStatus::Loose);
    Play(1);
    EXPECT_EQ(Shown(), "");
}

TEST(Determinism, TheSameSeedGivesTheSameFrames) {
    // Each has an application of its own, whose clocks start at 0.
    struct Recorder final : RunTest {
        void TestBody() override {}
        auto Record() {
            Enter("room=1,seed=5");
            AddScriptedPlayer();
            std::vector<std::vector<float>> frames;
            for (; IsInRoom() && frames.size() < 600; Step()) frames.push_back(Describe());
            return frames;
        }
    };
    const auto first = Recorder().Record();
    const auto second = Recorder().Record();
    ASSERT_GT(first.size(), 100);
    const auto [difference, other] = std::ranges::mismatch(first, second);
    EXPECT_EQ(difference - first.begin(), std::ssize(first));
}

TEST_F(RunTest, PauseStopsEverything) {
    Enter("room=1");
    input.KeyDown(Letter('W'));
    Play(3);
    Tap(Key::Space);
    Tap(Letter('P'));
    const std::vector<float> paused = Describe();
    ASSERT_TRUE(HasBots()) << "There are no bots to stop.";
    const Decimal time = Run().timeInRoomSeconds;
    input.MouseMoveBy({100, 0});
    Play(5);
    EXPECT_EQ(Describe(), paused);
    EXPECT_EQ(Run().timeInRoomSeconds, time);

    // The dash goes on where it stopped.
    input.KeyUp(Letter('W'));
    const Vector3 position = HeroPosition();
    Tap(Key::Escape);
    Play(1.5);
    EXPECT_GT(Distance(HeroPosition(), position), 1.5);
}

TEST_F(RunTest, FiftyRoomsLeaveNothingBehind) {
    const auto count = [&] {
        Leave();
        Play(3); // the ambience fades out
        size_t objects = 0;
        for (const auto& scene : application.Scenes())
            for (const auto& root : scene->Roots()) objects += !root->GetComponent<AudioSource>();
        const auto sounds = application.FindComponents<AudioSource>();
        return std::tuple(application.Scenes().size(), objects, std::ranges::count_if(sounds, &AudioSource::IsPlaying));
    };
    Enter();
    const auto before = count();
    for (int32_t i = 0; i < 50; i++) {
        Launch(i % 5 ? "map=map_test_fight" : "room=1");
        for (int32_t frame = 0; frame < (i % 5 ? i % 9 : i); frame++) Step(); // often still loading
        ASSERT_EQ(count(), before) << i;
        ASSERT_FALSE(Gameplay::EcsGameplay::Current());
        ASSERT_FALSE(input.mouseCaptured());
    }
}
