#include "App/RoomTest.h"
#include "Cameras/CameraBrain.h"
#include "Combat/WeaponDrops/WeaponDropUtils.h"
#include "Core/Components/Bots.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Weapons.h"
#include "Core/Events/RoomEvents.h"
#include "Core/MatchState.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/IThirdPersonView.h"
#include "Cutscenes/Tracks/CutsceneTracks.h"
#include "Cutscenes/Triggers/CutsceneTriggers.h"
#include "Graphics/WeaponRenderFeatureCameraData.h"
#include "Localization/Localization.h"
#include "Models/Figure.h"
#include "Records/Bots.h"
#include "Records/Campaign.h"
#include "Records/Maps.h"
#include "Records/Rooms.h"
#include "Records/Scenarios.h"
#include "Records/Voiceovers.h"
#include "Render/Camera.h"
#include "Rooms/Level/LevelExit.h"
#include "Scene/AssetReader.h"
#include "Types/Random.h"
#include "UiExt/ReadingTime.h"

namespace {

using namespace Kvd::Features::Gameplay::Cutscenes;
using Engine::Director;

struct CutscenesTest : RoomTest {
    CutscenesTest() { game->GetRootScope().Resolve<TutorialSwitches>()->repeatsCutscenes = true; }

    // Returns nullptr when none with this in its timeline's path is playing.
    Director* Playing(const char* timeline) const {
        for (Director* director : application.FindComponents<Director>())
            if (director->IsPlaying() && director->timeline.Contains(timeline)) return director;
        return nullptr;
    }
    static bool IsHudShown() {
        return Room().hUD.GetUniqueEntity<HUDComponent>().Get<GameObjectComponent>().go->IsActive();
    }
    void ExpectControlsBack() {
        const SceneObject& camera = Hero().Get<CameraComponent>().camera->Object();
        EXPECT_TRUE(IsHudShown());
        EXPECT_EQ(application.GetTime().scale, 1);
        EXPECT_FALSE(camera.GetComponent<CameraBrain>()->blend);
        EXPECT_TRUE(camera.GetComponent<Kvd::Qel::Graphics::WeaponRenderFeatureCameraData>()->enabled());
        EXPECT_TRUE(input.mouseCaptured());
        EXPECT_TRUE((Room().game.GetGroup<AnyOf<FireDisabledComponent, AimingDisabledComponent>>().IsEmpty()));
        EXPECT_TRUE(Room().game.GetGroup<AllOf<BotMindDisabledComponent>>().IsEmpty());
        EXPECT_FALSE(Shown().Contains("Cutscene") || Shown().Contains("Speech"));
    }
};

} // namespace

TEST_F(CutscenesTest, HoweverABossSceneEndsTheMatchGoesOnAlike) {
    const std::pair<const char*, std::function<void(Director&)>> endings[] = {{"full length", [](Director&) {}},
        {"back key", [&](Director&) { Tap(Key::Escape), Play(0.3), Tap(Key::Escape); }},
        {"stopped", [](Director& director) { director.Stop(); }}};
    for (const auto& [name, end] : endings) {
        SCOPED_TRACE(name);
        Enter("region=region_01,room=6");
        ASSERT_TRUE(PlayUntil([&] { return Playing("Manager") && Shown().Contains("SpeechBubble"); }, 10));
        Play(0.3);
        EXPECT_FALSE(IsHudShown());
        EXPECT_EQ(application.GetTime().scale, 0);
        EXPECT_EQ(Room().game.GetGroup<AllOf<BotMindDisabledComponent>>().Count(), 1);
        end(*Playing("Manager"));
        ASSERT_TRUE(PlayUntil([&] { return !Playing("Manager"); }, name == endings[0].first ? 10 : 0.2));
        Play(0.5);
        if (Shown().Contains("Pause")) Tap(Key::Escape), Play(0.5); // the second press came after the end
        ExpectControlsBack();
    }
}

// Something stands in front of him in this room, so the camera is on another side.
TEST_F(CutscenesTest, ABossSpeaksToTheCameraWhileHisCharacterWatchesTheHero) {
    Enter("region=region_05,room=8,seed=4");
    ASSERT_TRUE(PlayUntil([&] { return Playing("Exchange") && Shown().Contains("SpeechBubble"); }, 10));
    const GameEntity boss = Room().game.GetGroup<AllOf<BossCharacterComponent>>().Single();
    const SceneObject& figure = boss.Get<ThirdPersonViewComponent>().view->rootGameObject();
    const Transform &view = figure.transform,
                    &chest = figure.GetComponentsInChildren<Figure>()[0]->Find("chest")->transform,
                    &camera = Hero().Get<CameraComponent>().camera->Object().transform;
    Vector3 eye; // in the chest's space, as a gait may turn the body against the view
    const Disposable drawing = application.Frames(Phase::Draw).Subscribe([&] {
        eye = chest.rotation().Inverse() * (camera.position() - chest.position());
    });
    Step();
    EXPECT_GT(eye.z, 5 * std::abs(eye.x));
    const Vector3 hero = view.rotation().Inverse() * (HeroPosition() - view.position());
    EXPECT_GT(hero.z, 5 * std::abs(hero.x));
}

TEST_F(CutscenesTest, AKeyThatSkipsAMomentTooLateNeitherPausesNorDashes) {
    Enter("region=region_01,room=6");
    ASSERT_TRUE(PlayUntil([&] { return Playing("Manager") && Shown().Contains("Cutscene"); }, 10));
    ASSERT_TRUE(PlayUntil([&] { return !Playing("Manager"); }, 20));
    for (int32_t i = 0; i < 3; i++) {
        Tap(Key::Escape);
        Tap(Key::Space);
        EXPECT_FALSE(Shown().Contains("Pause") || Hero().Has<DashComponent>()) << i;
    }
    Play(1);
    Tap(Key::Space);
    EXPECT_TRUE(Hero().Has<DashComponent>());
    Tap(Key::Escape);
    EXPECT_TRUE(Shown().Contains("Pause"));
}

TEST_F(CutscenesTest, ASkippedConversationFlashesNoOtherShot) {
    for (const bool isByKey : {true, false}) {
        Enter("region=region_01");
        ASSERT_TRUE(PlayUntil([&] { return Playing("LobbyBelow/Start") && Shown().Contains("SpeechBubble"); }, 10));
        Play(0.5);
        isByKey ? Tap(Key::Escape) : ClickOn("Skip");
        EXPECT_FALSE(Playing("LobbyBelow/Start")) << isByKey;
    }
}

TEST_F(CutscenesTest, ASceneStandsStillInAPause) {
    Enter("region=region_01");
    Play(2);
    const Director* arrival = Playing("LobbyBelow/Start");
    ASSERT_TRUE(arrival);
    application.focused.value(false);
    Step();
    const double time = arrival->time();
    Play(12);
    EXPECT_EQ(arrival->time(), time);
    application.focused.value(true);
    Tap(Key::Escape);
    ASSERT_TRUE(PlayUntil([&] { return !arrival->IsPlaying(); }, 10));
    Play(0.5);
    ExpectControlsBack();
}

TEST_F(CutscenesTest, TheLastRoomEndsWithTheRegionsFarewell) {
    Enter("region=region_01,room=6");
    Match().Set<ScenarioCompletedComponent>(true);
    Step();
    EXPECT_TRUE(Playing("LobbyBelow/Cleared"));
    EXPECT_FALSE(Playing("LobbyBelow/Start"));
}

TEST_F(CutscenesTest, WhoWaitsAtTheExitSeesTheFarewellToo) {
    Enter("region=region_01,room=6,scenario=scenario_quiet");
    const SceneObject& exit = *Match().Get<LevelDataComponent>().levelExit->exitPointTransform();
    Hero().Get<TransformComponent>().transform->transform.position(exit.transform.position());
    ASSERT_TRUE(PlayUntil([&] { return Playing("LobbyBelow/Cleared"); }, 10));
    Play(1);
    EXPECT_TRUE(Playing("LobbyBelow/Cleared"));
    EXPECT_FALSE(outcome->IsCompleted());
    Tap(Key::Escape);
    EXPECT_TRUE(PlayUntil([&] { return outcome->IsCompleted(); }, 3));
}

// A wall behind the hero would push the palm into him, so it is hidden there.
TEST_F(CutscenesTest, AFarewellsPropNeverHidesTheHero) {
    for (const auto& [seconds, isShown] : {std::pair(0, true), {4, false}}) {
        Enter("region=region_cards,room=9");
        Room().game.Get<CurrentScenarioComponent>().scenario = nullptr;
        input.KeyDown(Letter('D'));
        Play(seconds);
        input.KeyUp(Letter('D'));
        Match().Set<ScenarioCompletedComponent>(true);
        ASSERT_TRUE(PlayUntil([&] { return Playing("CardRoom/Cleared"); }, 10));
        Play(1);
        const auto figures = application.FindComponents<Figure>();
        EXPECT_EQ(std::ranges::any_of(
                      figures, [](const Figure* figure) { return figure->Object().Path().Contains("/Prop/"); }),
            isShown);
    }
}

// The wall beside him would push a camera on that side into his head.
TEST_F(CutscenesTest, AFarewellShowsAHeroWhoStandsAtAWall) {
    Enter("region=region_01,room=6");
    Hero().Get<TransformComponent>().transform->transform.position({12, 0, -0.9f});
    Match().Set<ScenarioCompletedComponent>(true);
    Step();
    ASSERT_TRUE(Playing("LobbyBelow/Cleared"));
    Playing("LobbyBelow/Cleared")->time(7); // he answers
    Step();
    EXPECT_GT(Distance(Hero().Get<CameraComponent>().camera->Object().transform.position(), HeroPosition()), 2);
}

TEST_F(CutscenesTest, ALostMatchWaitsForTheSceneOfTheDeath) {
    Enter("region=region_01,room=2");
    Hero().Set<ReviveProhibitedComponent>(true);
    Hero().Get<HealthComponent>().health = 0;
    ASSERT_TRUE(PlayUntil([&] { return Playing("Death"); }, 10));
    Play(2);
    EXPECT_FALSE(outcome->IsCompleted());
    ASSERT_TRUE(PlayUntil([&] { return outcome->IsCompleted(); }, 1));
    EXPECT_EQ(outcome->Result().reason, Gameplay::RoomEndReasonTypes::Lose);
}

TEST_F(CutscenesTest, NobodyStandsInTheFallenHero) {
    Enter("region=region_01,room=3");
    const GameGroup guests = Room().game.GetGroup<AllOf<BotComponent, TransformComponent>, NoneOf<DeadComponent>>();
    const auto nearest = [&](Vector3 place) {
        float distance = 100;
        for (const GameEntity guest : guests) {
            const Vector3 apart = Gameplay::GetPosition(guest) - place;
            distance = std::min(distance, std::hypot(apart.x, apart.z));
        }
        return distance;
    };
    const auto surround = [&] {
        const Transform& hero = Hero().Get<TransformComponent>().transform->transform;
        auto guest = guests.begin();
        for (const float yaw : {-20, -130}) { // one stands in front of him, one at his left
            const Vector3 offset = hero.rotation() * Quaternion::Euler({0, yaw, 0}) * Vector3{0, 0, 0.8f};
            (*guest).Get<TransformComponent>().transform->transform.position(hero.position() + offset);
            ++guest;
        }
    };
    ASSERT_TRUE(PlayUntil([&] { return guests.Count() >= 2; }, 30));
    Play(2); // until they have risen
    Hero().Set<ReviveProhibitedComponent>(true);
    Hero().Get<HealthComponent>().health = 0;
    ASSERT_TRUE(PlayUntil([&] { return surround(), Playing("Death"); }, 10));
    const SceneObject& head = *Hero().Get<TransformComponent>().transform->FindChild("PlayerDoll/root/hips/chest/head");
    for (int32_t i = 0; i < 20; i++) {
        Play(0.1);
        EXPECT_GT(nearest(head.transform.position()), 0.5f) << i;
        EXPECT_GT(nearest(HeroPosition()), 0.5f) << i;
    }
}

// Furniture that hangs over him there must not press the camera into him.
TEST_F(CutscenesTest, TheFallenHeroIsSeenFromAboveAlsoInACorner) {
    for (const auto& [choices, keys] :
        {std::pair("region=region_04,room=2", "SD"), {"region=region_nursery,room=2", "WA"}}) {
        Enter(choices);
        SkipLevelUps();
        for (const char* key = keys; *key; key++) {
            input.KeyDown(Letter(*key));
            for (int32_t i = 0; i < 75; i++) Hero().Get<HealthComponent>().health = 200, Step();
            input.KeyUp(Letter(*key));
        }
        Hero().Set<ReviveProhibitedComponent>(true);
        Hero().Get<HealthComponent>().health = 0;
        ASSERT_TRUE(PlayUntil([&] { return Playing("Death"); }, 10));
        Play(1);
        const Vector3 eye = Hero().Get<CameraComponent>().camera->Object().transform.position();
        EXPECT_GT(Distance(eye, HeroPosition()), 2.5f) << choices;
    }
}

TEST_F(CutscenesTest, TheShieldLessonGivesTheWeaponThatBreaksTheShield) {
    using enum Gameplay::GameplayTutorialElementalStep;
    game->GetRootScope().Resolve<TutorialSwitches>()->repeatsCutscenes = false;
    Random::Seed(1);
    auto options = Roomfall::GetGamePlayOptions(
        Roomfall::ParseLaunchChoices("region=region_02,hero=survivor,seed=1", *reference), *reference);
    options.scenarioRefs[0] = options.roomRefs[0]->tutorialScenario;
    run.emplace(game->GetRootScope(), reference, std::move(options), false);
    outcome.emplace(run->Play());
    ASSERT_TRUE(PlayUntil(IsInRoom));
    std::vector<Gameplay::GameplayTutorialElementalStep> steps;
    Room().singleton.services().events.onGameplayTutorialElementalStepStarted = [&](auto step) {
        steps.push_back(step);
    };

    const GameGroup drops = Room().game.GetGroup<AllOf<WeaponDropComponent, GameplayTutorialElementalDropComponent>>();
    ASSERT_TRUE(PlayUntil([&] { return !drops.IsEmpty(); }, 30));
    Play(1);
    EXPECT_EQ(Hero().Get<HealthComponent>().health, Hero().Get<HealthComponent>().maxHealth);
    Gameplay::TryToTakeWeaponDrop(Room(), drops.Single());
    Play(1); // until the new weapon is in his hands
    auto& player = AddScriptedPlayer();
    player.dashes = player.usesSkill = false; // only the weapon counts
    PlayUntil([&] { return steps.size() == 6; }, 30);
    EXPECT_EQ(steps, (std::vector{EDGameplayTutorialStart, EDGameplayWaitComplete, EDGameplayDrop, EDGameplayPick,
                         EDGameplayKill, EDGameplayTutorialFinish}));
}

TEST_F(CutscenesTest, TheHeroKeepsHisPeriodOfSilenceUnlessALineIsInstant) {
    Enter("map=map_test,hero=survivor");
    const auto voice = Room().game.Get<HeroVoiceoverComponent>().heroVoiceoverRef;
    const auto isSpoken = [&](Ref<VoiceoverRef> line) {
        const float before = Run().lastPlayingVoiceoverTime;
        Gameplay::CreateDelayedEvent<VoiceoverEventComponent>(Room().events, 0, line);
        Play(0.1);
        return Run().lastPlayingVoiceoverTime != before;
    };
    Play(3);
    EXPECT_GT(Run().lastPlayingVoiceoverTime, 0); // his greeting
    EXPECT_FALSE(isSpoken(voice->voLevelUp));
    EXPECT_TRUE(isSpoken(voice->voDeath));
    Play(voice->minPeriodBetweenVOSec);
    EXPECT_TRUE(isSpoken(voice->voLevelUp));
}

// Loads the scene of every map: a broken timeline is an error in the log.
TEST_F(CutscenesTest, TheContentUsesEveryKindAndCanAlwaysBeSkipped) {
    const auto texts = game->GetRootScope().Resolve<ILocalization>();
    Set<String> kinds;
    for (const String& path : ContentFilesBelow("Maps")) {
        if (ReadContent(path).Root().kind != AuthoredValue::Kind::List) continue;
        Scene& scene = application.LoadScene(path, SceneMode::Additive);
        for (auto* trigger : application.FindComponents<CutsceneTrigger>()) kinds.Add(ExactOf(*trigger).type->name);
        for (const Director* director : application.FindComponents<Director>()) {
            bool isSkippable = false, speaks = false;
            for (const auto& track : director->Tracks()) {
                kinds.Add(ExactOf(*track).type->name);
                if (const auto* hud = dynamic_cast<const Timeline::HudControlTrack*>(track.get()))
                    EXPECT_TRUE(isSkippable = std::ranges::all_of(hud->clips, &Timeline::HudControlClip::skippable));
                const auto* speech = dynamic_cast<const Timeline::SpeechBubbleTrack*>(track.get());
                if (!speech) continue;
                speaks = true;
                for (const auto& clip : speech->clips) {
                    const String text = texts->GetStringOrEmpty(clip.lidSpeech);
                    EXPECT_NE(text, "") << director->timeline.View();
                    EXPECT_GE(clip.duration, Kvd::UiExt::ReadingTime(text)) << text.View();
                }
            }
            EXPECT_TRUE(isSkippable || !speaks) << director->timeline.View();
        }
        application.CloseScene(scene);
    }
    for (const char* kind : {"ActivationTrack", "AnimationClipTrack", "CameraTrack", "SignalTrack",
             "AnimatorParametersTrack", "HideFpvTrack", "HudControlTrack", "TimeDilationTrack", "SpeechBubbleTrack",
             "CutsceneBotSpawnTrigger", "CutsceneDeathTrigger", "CutscenePhysicalTrigger", "CutsceneRegionTrigger",
             "CutsceneTutorialBotDeathTrigger", "CutsceneTutorialBotShootCountTrigger"})
        EXPECT_TRUE(kinds.Contains(kind)) << kind;
}

TEST_F(CutscenesTest, EveryBossOfTheCampaignIsIntroduced) {
    int32_t bosses = 0;
    for (const Ref<RoomRef> room : reference->GetAll<RoomRef>()) {
        if (!room->region || room->region->gameplayType != GameplayType::Campaign) continue;
        for (const Ref<BaseScenarioRef> scenario : room->scenarioIds) {
            if (!scenario.As<TemplateScenarioRef>()) continue;
            for (const auto& [role, bot] : scenario.As<TemplateScenarioRef>()->replacements) {
                if (!bot->isBoss) continue;
                bosses++;
                Scene& scene = application.LoadScene(room->mapRefs[0]->sceneName, SceneMode::Additive);
                EXPECT_EQ(std::ranges::count(application.FindComponents<CutsceneBotSpawnTrigger>(),
                              bot->prototype->pveBotType, &CutsceneBotSpawnTrigger::botType),
                    1)
                    << bot->id.id.View();
                application.CloseScene(scene);
            }
        }
    }
    EXPECT_GT(bosses, 0);
}
