#include "Audio/AudioOutput.h"
#include "Bench/Fight/DrawnFight.h"
#include "Bench/Match/SpawnCrowd.h"
#include "Bench/Support/Compare.h"
#include "Core/RunData/RunDataManager.h"
#include "Rooms/Level/LevelExit.h"
#include "ScriptedPlayer/ScriptedPlayer.h"

#include <malloc.h>

#include <fstream>

namespace {

// The most memory that the program has used since the last call, in megabytes.
double TakePeakMemory() {
    std::ifstream status("/proc/self/status");
    double kilobytes = 0;
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmHWM:")) kilobytes = std::stod(line.substr(6));
    std::ofstream("/proc/self/clear_refs") << 5;
    return kilobytes / 1024;
}

// The scripted player shoots at bots of ten kinds, and new ones replace the dead. The sound is mixed to memory.
struct RealFight : Bench::DrawnFight {
    RealFight() : DrawnFight("region=region_04,map=map_kitchens_arena,scenario=scenario_quiet,seed=1") {
        game.run->scope().Resolve<Gameplay::RunDataManager>()->totalMastery = 1'000'000; // no choices of abilities
        game.application->LastingScene().Add("ScriptedPlayer").AddComponent<Roomfall::ScriptedPlayer>();
        // It is open from the start, and nobody shall leave by chance.
        contexts().singleton.uniqueEntity().Get<LevelDataComponent>().levelExit->Object().activeSelf(false);
    }

    void FillCrowd() {
        const auto enemies =
            contexts()
                .game.GetGroup<AllOf<EnemyComponent, TransformComponent>, NoneOf<DeadComponent, ToDeleteComponent>>();
        for (int32_t i = enemies.Count(); i < 60; i++) Bench::SpawnInCrowd(game, spawned++);
    }

    // As in the game, a frame is simulated while the renderer still fills the pixels of the one before. Returns the
    // time from picture to picture.
    double RunFrame() {
        FillCrowd();
        const auto start = Bench::BenchRun::Clock::now();
        game.input.Update(1.f / 60);
        Engine::AudioOutput::Render(sound);
        Workers::Finish(); // so that each run is the same
        game.RunFrame();
        surface->WaitUntilDrawn();
        painter.Draw(*game.ui);
        return Bench::BenchRun::GetMillisecondsSince(start);
    }

    int32_t spawned = 0;
    std::array<float, 2 * AudioOutput::Rate / 60> sound;
};

} // namespace

BENCH(fight, SixtyBots) {
    // A machine stalls now and then, even in a loop of constant work. The game is late at the same frame of each fight,
    // as all three are the same.
    std::array<std::vector<double>, 3> fights;
    for (std::vector<double>& frames : fights) {
        malloc_trim(0); // what earlier benchmarks have used
        TakePeakMemory();
        RealFight fight;
        const GameEntity peace = fight.HoldFire();
        for (int32_t i = 0; i < 60; i++) fight.RunFrame(); // the bots emerge
        peace.Destroy();
        frames.resize(1200); // from the first shot on
        for (double& frame : frames) frame = fight.RunFrame();
        if (&frames == &fights[0]) Bench::Count("A fight of 60 bots, megabytes of memory", TakePeakMemory(), 300);
    }
    std::vector<double> frames(fights[0].size());
    for (size_t i = 0; i < frames.size(); i++) {
        const auto& [a, b, c] = fights;
        frames[i] = std::max(std::min(a[i], b[i]), std::min(std::max(a[i], b[i]), c[i])); // the median
    }
    std::ranges::sort(frames);
    Bench::Count("A fight of 60 bots, median frame in milliseconds", frames[frames.size() / 2], 16.7);
    Bench::Count("A fight of 60 bots, 99th percentile in milliseconds", frames[frames.size() * 99 / 100], 16.7);
    Bench::Count("A fight of 60 bots, longest frame in milliseconds", frames.back(), 25);
}
