#pragma once
#include "Composition/RootMain.h"
#include "Core/Components/Singleton.h"
#include "Files/Folders.h"
#include "Fonts/Font.h"
#include "Input/Input.h"
#include "Launcher/LaunchedRun.h"
#include "Launcher/LauncherLists.h"
#include "ReferenceFactory/IReferenceFactory.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"
#include "Ui/Ui.h"

namespace Bench {

// A run with the choices of --play, in the whole game but without drawing. It begins to load at once.
struct BenchRun {
    using Clock = std::chrono::steady_clock;

    explicit BenchRun(const String& choices, bool hasUi = false) {
        Folders::SetCurrent({folder.Path(), folder.Path(), folder.Path(), Folders::FindContent()});
        input.screen = {1280, 720, 160, {0, 0, 1280, 720}};
        application.emplace();
        if (hasUi) ui.emplace();
        Font::standard = &application->GetAssets().Get<Font>("Fonts/RobotoCondensed");
        game.emplace([] { return DateTime(2026, 3, 2, 12, 0, 0, DateTimeKind::Utc); });
        reference = Kvd::Features::ReferenceFactory::GetOfflineReference();
        run.emplace(game->GetRootScope(), reference, Roomfall::ParseLaunchChoices(choices, *reference));
        outcome.emplace(run->Play());
    }

    static double GetMillisecondsSince(Clock::time_point start) {
        return std::chrono::duration<double, std::milli>(Clock::now() - start).count();
    }
    // Runs a sixtieth of a second, and returns how many milliseconds that took.
    double RunFrame() {
        const auto start = Clock::now();
        application->RunFrame(1.0 / 60);
        return GetMillisecondsSince(start);
    }
    // Returns the entity of the match that is being played, or none between two rooms.
    static SingletonEntity GetStartedMatch() {
        auto* current = Gameplay::EcsGameplay::Current();
        const SingletonEntity match = current ? current->contexts.singleton.uniqueEntity() : nullptr;
        return match && match.Has<MatchStarted>() ? match : nullptr;
    }

    const Tests::TempFolder folder;
    Input input;
    std::optional<Application> application;
    std::optional<Ui> ui;
    std::optional<Kvd::Ibo::RootMain> game;
    std::shared_ptr<IReference> reference;
    std::optional<Roomfall::LaunchedRun> run;
    std::optional<Async<Gameplay::RegionGameplayOutcome>> outcome;
};

} // namespace Bench
