#pragma once
#include "Composition/RootMain.h"
#include "Files/Folders.h"
#include "Fonts/Font.h"
#include "Input/Input.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"
#include "Ui/Ui.h"

namespace Bench {

// The whole game without drawing. It has not started yet.
struct BenchGame {
    using Clock = std::chrono::steady_clock;

    explicit BenchGame(bool hasUi) {
        Folders::SetCurrent({folder.Path(), folder.Path(), folder.Path(), Folders::FindContent()});
        input.screen = {1280, 720, 160, {0, 0, 1280, 720}};
        application.emplace();
        if (hasUi) ui.emplace();
        Font::standard = &application->GetAssets().Get<Font>("Fonts/RobotoCondensed");
        CreateGame();
    }

    // Ends the game that there is.
    void CreateGame() {
        game.emplace([] { return DateTime(2026, 3, 2, 12, 0, 0, DateTimeKind::Utc); });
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

    const Tests::TempFolder folder;
    Input input;
    std::optional<Application> application;
    std::optional<Ui> ui;
    std::optional<Kvd::Ibo::RootMain> game;
};

} // namespace Bench
