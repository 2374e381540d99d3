#include "App/RoomTest.h"
#include "Audio/AudioReverb.h"
#include "Audio/AudioSource.h"
#include "Core/Events/RoomEvents.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Settings/ICorePersistentSettings.h"
#include "SoundManager/ISoundManager.h"

namespace {

struct RoomSoundsTest : RoomTest {
    // Returns the volume of a sound, or 0 while it is silent.
    float VolumeOf(const String& id) {
        float volume = 0;
        for (const AudioSource* source : application.FindComponents<AudioSource>(true))
            if (const SceneObject* pool = source->Object().Parent(); pool && pool->name == id && source->IsPlaying())
                volume = std::max(volume, source->volume);
        return volume;
    }
};

TEST_F(RoomSoundsTest, ABossAndADyingHeroAreHeardForAsLongAsTheyAre) {
    Enter("map=map_test,testBot=mob_brute,testBots=1");
    auto& health = Hero().Get<HealthComponent>();
    health.health = health.maxHealth / 5;
    Play(5);
    EXPECT_GT(VolumeOf("BossMusic"), 0.9f);
    EXPECT_GT(VolumeOf("Heartbeat"), 0.9f);
    EXPECT_EQ(VolumeOf("Upstairs"), 0);
    const GameEntity cutscene = Room().game.CreateEntity();
    cutscene.Set<HideFpvRequestedComponent>(true);
    Play(0.5);
    EXPECT_EQ(VolumeOf("Heartbeat"), 0);
    cutscene.Destroy();
    Play(0.5);
    EXPECT_GT(VolumeOf("Heartbeat"), 0.9f);
    health.health = health.maxHealth;
    Play(0.5);
    EXPECT_EQ(VolumeOf("Heartbeat"), 0);

    Leave(); // the run's music ends unheard
    Play(0.1);
    EXPECT_EQ(VolumeOf("Upstairs"), 0);
    Enter();
    Play(5);
    EXPECT_EQ(VolumeOf("BossMusic"), 0);
    EXPECT_GT(VolumeOf("Upstairs"), 0.9f);
}

TEST_F(RoomSoundsTest, FlamesGoOutWithTheHandsThatHoldThem) {
    Enter("room=2,hero=cook");
    Tap(Letter('Q'));
    Play(1);
    const GameEntity cutscene = Room().game.CreateEntity();
    const GameGroup flames = Room().game.GetGroup<AllOf<FlameBallComponent>>();
    for (const bool areHidden : {false, true, false}) {
        cutscene.Set<HideFpvRequestedComponent>(areHidden);
        Play(0.7);
        EXPECT_EQ(VolumeOf("SteamJet") > 0, !areHidden);
        EXPECT_EQ(flames.IsEmpty(), areHidden);
    }
    Hero().Set<ReviveProhibitedComponent>(true);
    Hero().Get<HealthComponent>().health = 0;
    ASSERT_TRUE(PlayUntil([] { return Hero().Has<DeadComponent>(); }, 5));
    Play(0.5);
    EXPECT_EQ(VolumeOf("SteamJet"), 0);
}

TEST_F(RoomSoundsTest, TheCarouselHumsForAsLongAsItIsInHand) {
    Enter("map=map_test,weapon=carousel");
    Play(2);
    EXPECT_GT(VolumeOf("SpinUp"), 0);
}

TEST_F(RoomSoundsTest, AnEffectThatIsOverAtOnceIsHeardToItsEnd) {
    Enter();
    VfxEntityFactory(Room().vfx).Play("Effects/Arrival", HeroPosition(), nullptr);
    Play(0.3);
    EXPECT_GT(VolumeOf("Spawn"), 0.9f);
}

TEST_F(RoomSoundsTest, AVoiceLowersTheMusic) {
    Enter();
    EXPECT_GT(VolumeOf("Upstairs"), 0.9f); // from its first bar on
    game->GetRootScope().Resolve<Kvd::SoundManager::ISoundManager>()->GetEffect("AdaDeath")->Play({});
    Play(0.4);
    EXPECT_LT(VolumeOf("Upstairs"), 0.6f);
    Play(3);
    EXPECT_GT(VolumeOf("Upstairs"), 0.9f);
}

TEST_F(RoomSoundsTest, AVoiceThatIsTurnedOffLeavesTheMusicAsItIs) {
    game->GetRootScope().Resolve<Kvd::Ibo::UI::Root::ICorePersistentSettings>()->voiceover().value(0);
    Enter();
    Play(4);
    game->GetRootScope().Resolve<Kvd::SoundManager::ISoundManager>()->GetEffect("AdaDeath")->Play({});
    Play(0.4);
    EXPECT_GT(VolumeOf("Upstairs"), 0.9f);
}

TEST_F(RoomSoundsTest, TheWorldIsMuffledDuringAPause) {
    Enter("room=1");
    auto& mixer = application.GetAssets().Get<AudioMixer>("Sounds/Game");
    const float full = mixer.Get("World"), music = mixer.Get("Score");
    Tap(Key::Escape);
    Play(1);
    EXPECT_LT(mixer.Get("World"), full - 6);
    Tap(Key::Escape);
    Play(5);
    EXPECT_EQ(mixer.Get("World"), full);

    CreateShowSelectAbilityDialogEventEntity(Room().events);
    Play(2);
    EXPECT_LT(mixer.Get("World"), full - 6);
    EXPECT_EQ(mixer.Get("Score"), music);
}

TEST_F(RoomSoundsTest, AHallResoundsLongerThanACarpetedCorridor) {
    const auto decayIn = [this](const char* map) {
        Enter(String("scenario=scenario_quiet,map=") + map);
        return application.FindComponents<AudioReverbZone>().at(0)->reverb.decay;
    };
    EXPECT_GT(decayIn("map_ballroom_arena"), 4 * decayIn("map_laundry_corridor"));
}

TEST_F(RoomSoundsTest, AHeavyBlowDeafensTheHeroForAMoment) {
    Enter();
    Play(0.5);
    const auto& mixer = application.GetAssets().Get<AudioMixer>("Sounds/Game");
    const float clear = mixer.Get("HearingCutoff");
    Hero().Get<HealthComponent>().health *= 0.7f;
    Play(0.1);
    EXPECT_LT(mixer.Get("HearingCutoff"), 1000);
    Play(4);
    EXPECT_EQ(mixer.Get("HearingCutoff"), clear);
}

} // namespace
