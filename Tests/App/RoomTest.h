#pragma once
#include "App/GameTest.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/CreateEvent.h"
#include "Core/Views/IFirstPersonView.h"
#include "Launcher/LaunchedRun.h"
#include "Launcher/LauncherLists.h"
#include "ReferenceFactory/IReferenceFactory.h"
#include "ScriptedPlayer/ScriptedPlayer.h"
#include "Tasks/Workers.h"

// Real rooms with the game's content, played without drawing and without the meta game. No error may come into the log.
//
//     Enter("room=2,weapon=shotgun");
//     AddScriptedPlayer();
//     EXPECT_TRUE(PlayUntil([&] { return Run().roomIndex == 2; }));
struct RoomTest : GameTest {
    RoomTest() {
        game.emplace([this] { return now; });
    }
    ~RoomTest() override { Leave(); }

    // Takes the choices of --play, with the seed 1 unless they have one. It only begins to load.
    void Launch(const String& choices) {
        Leave();
        run.emplace(game->GetRootScope(), reference, Roomfall::ParseLaunchChoices("seed=1," + choices, *reference));
        outcome.emplace(run->Play());
    }
    // Returns when the hero stands in the room. Throws when it fails to load.
    void Enter(const String& choices = "map=map_test") {
        Launch(choices);
        PlayUntil([&] { return IsInRoom() || outcome->IsCompleted(); });
        if (outcome->IsCompleted()) outcome->Result();
    }
    // Gives the run the highest mastery, so that no choice of an ability pauses a room that is cleared.
    void SkipLevelUps() { Run().totalMastery = 1'000'000; }

    void Leave() {
        run.reset();
        outcome.reset();
    }
    // The room is won in the next frame, whoever is left in it.
    static void WinFight() {
        Room().game.Get<CurrentScenarioComponent>().scenario = nullptr;
        Gameplay::CreateEvent(Room().events, EventLife::NextPass)
            .Add<ScenarioCompletedEventComponent>(Room().singleton.runData().scenarioRef);
    }
    Roomfall::ScriptedPlayer& AddScriptedPlayer() {
        return application.LastingScene().Add("ScriptedPlayer").AddComponent<Roomfall::ScriptedPlayer>();
    }

    void Step() {
        Workers::Finish();
        application.RunFrame(frameTime);
    }
    void Play(double seconds) {
        for (int64_t remaining = std::llround(seconds / frameTime); remaining > 0; remaining--) Step();
    }
    // Returns false when the time is over first.
    bool PlayUntil(const std::function<bool()>& isDone, double seconds = 120) {
        for (int64_t remaining = std::llround(seconds / frameTime); remaining > 0 && !isDone(); remaining--) Step();
        return isDone();
    }
    // Presses a key for one frame.
    void Tap(Key key) {
        input.KeyDown(key);
        Step();
        input.KeyUp(key);
        Step();
    }

    static bool IsInRoom() { return Gameplay::EcsGameplay::Current() && Match().Has<MatchStarted>(); }
    static Contexts& Room() { return Gameplay::EcsGameplay::Current()->contexts; }
    static SingletonEntity Match() { return Room().singleton.uniqueEntity(); }
    static GameEntity Hero() { return Gameplay::GetActiveCharacter(Room().game); }
    static Vector3 HeroPosition() { return Gameplay::GetPosition(Hero()); }
    // Yaw to the right and pitch upwards, in degrees.
    static Vector2 Look() {
        const Vector3 angles = Hero().Get<FirstPersonViewComponent>().firstPersonView->viewRotation().EulerAngles();
        return {std::remainder(angles.y, 360.f), -std::remainder(angles.x, 360.f)};
    }
    Gameplay::RunDataManager& Run() { return *run->scope().Resolve<Gameplay::RunDataManager>(); }

    double frameTime = 1.0 / 30;
    const std::shared_ptr<IReference> reference = Kvd::Features::ReferenceFactory::GetOfflineReference();
    std::optional<Roomfall::LaunchedRun> run;
    std::optional<Async<Gameplay::RegionGameplayOutcome>> outcome;
};
