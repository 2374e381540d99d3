#include "Benchmarks/Support/Compare.h"
#include "Benchmarks/Support/Yardstick.h"
#include "Support/TempFolder.h"
#include "Text/Format.h"

#include <filesystem>

using namespace Engine;

// As the player starts it: from the call of the program to its end, a few frames after the first screen is there.
BENCH(screen, Start) {
    const Tests::TempFolder user;
    const String program = String(std::filesystem::read_symlink("/proc/self/exe").parent_path().string()) + "/roomfall";
    // Without a window and a sound device, whose time isn't the game's, it starts the same way on each machine.
    const String command = Format("SDL_VIDEODRIVER=none SDL_AUDIODRIVER=none XDG_DATA_HOME={0} XDG_CONFIG_HOME={0} "
                                  "XDG_CACHE_HOME={0} {1} --no-tutorial --frames 10 >/dev/null",
        user.Path(), program);
    Bench::MemoryWalk walk;
    double milliseconds = 0;
    // The first one begins a new game. Without a window, the driver finds all its shaders only after some more.
    for (int run = 0; run < 7; run++) {
        for (int i = 0; i < 3; i++) walk.Measure(); // this process has just slept
        const auto start = std::chrono::steady_clock::now();
        if (system(command.CString()) != 0) throw Exception("The game does not start.");
        const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
        milliseconds = run <= 1 ? took.count() : std::min(milliseconds, took.count());
    }
    Bench::Count("From the start to the landing screen", walk.Judge(milliseconds), 860);
}
