#include "Bench/Support/Compare.h"
#include "Composition/RootMain.h"
#include "Core/Components/Singleton.h"
#include "Core/MatchState.h"
#include "Files/Folders.h"
#include "Fonts/Font.h"
#include "Input/Input.h"
#include "Launcher/LaunchedRun.h"
#include "Launcher/LauncherLists.h"
#include "Records/Campaign.h"
#include "ReferenceFactory/IReferenceFactory.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"

#include <thread>

namespace {

using LoadClock = std::chrono::steady_clock;

double GetMillisecondsSince(LoadClock::time_point start) {
    return std::chrono::duration<double, std::milli>(LoadClock::now() - start).count();
}

// Returns the entity of the match that is being played, or none between two rooms.
SingletonEntity GetStartedMatch() {
    auto* current = Gameplay::EcsGameplay::Current();
    const SingletonEntity match = current ? current->contexts.singleton.uniqueEntity() : nullptr;
    return match && match.Has<MatchStarted>() ? match : nullptr;
}

} // namespace

// Passes every room of the last region, at 60 frames a second and without drawing.
BENCH(match, NextRoom) {
    const Tests::TempFolder folder;
    Folders::SetCurrent({folder.Path(), folder.Path(), folder.Path(), Folders::FindContent()});
    Input input;
    input.screen = {1280, 720, 160, {0, 0, 1280, 720}};
    Application application;
    Font::standard = &application.GetAssets().Get<Font>("Fonts/RobotoCondensed");
    Kvd::Ibo::RootMain game([] { return DateTime(2026, 3, 2, 12, 0, 0, DateTimeKind::Utc); });
    const auto reference = Kvd::Features::ReferenceFactory::GetOfflineReference();
    Roomfall::LaunchedRun run(
        game.GetRootScope(), reference, Roomfall::ParseLaunchChoices("region=region_06,seed=1", *reference));
    const auto outcome = run.Play();

    double longestLoad = 0, longestFrame = 0;
    const auto playUntilRoomAfter = [&](SingletonEntity left) {
        while (!outcome.IsCompleted() && (left || !GetStartedMatch())) {
            const auto start = LoadClock::now();
            application.RunFrame(1.0 / 60);
            longestFrame = std::max(longestFrame, GetMillisecondsSince(start));
            std::this_thread::sleep_until(start + std::chrono::microseconds(16667));
        }
    };
    playUntilRoomAfter(nullptr);
    longestFrame = 0; // the first room also reads the models and templates
    while (!outcome.IsCompleted()) {
        const auto start = LoadClock::now();
        const SingletonEntity match = GetStartedMatch();
        Gameplay::RequestMatchEnd(Gameplay::EcsGameplay::Current()->contexts.singleton, RoomEndReasonTypes::Passed);
        playUntilRoomAfter(match);
        longestLoad = std::max(longestLoad, GetMillisecondsSince(start));
    }
    outcome.Result();
    Bench::Count("From the exit to play in the next room, longest in milliseconds", longestLoad, 1500);
    Bench::Count("Longest frame between two rooms in milliseconds", longestFrame, 100);
}
