#pragma once
#include "Benchmarks/Support/BenchGame.h"
#include "Tasks/Workers.h"
#include "Ui/ScreenPainter.h"

namespace Bench {

// A game that is drawn in memory at 1280 by 720 pixels, with the preset that it chooses itself.
template<class Game> struct Drawn {
    template<class... Arguments> explicit Drawn(Arguments&&... arguments) : game(arguments...) {}

    // Opens a surface without a cache of earlier runs, as on the player's first day: a shader that is not compiled
    // while the room loads costs a long frame.
    static std::unique_ptr<Surface> OpenSurface() {
        constexpr const char* name = "MESA_SHADER_CACHE_DISABLE";
        setenv(name, "true", true);
        auto surface = Surface::OpenInMemory(1280, 720);
        unsetenv(name);
        return surface;
    }

    // Runs and draws a frame, and returns how many milliseconds that took.
    double RunFrame() {
        const auto start = BenchGame::Clock::now();
        Workers::Finish(); // so that each run is the same
        game.RunFrame();
        painter.Draw(*game.ui);
        surface->WaitUntilDrawn();
        return BenchGame::GetMillisecondsSince(start);
    }

    const std::unique_ptr<Surface> surface = OpenSurface();
    const std::unique_ptr<RenderDevice> device = RenderDevice::Open(*surface);
    Game game;
    ScreenPainter painter{*device};
};

} // namespace Bench
