#include "Audio/AudioOutput.h"
#include "Benchmarks/Fight/DrawnFight.h"
#include "Benchmarks/Match/SpawnCrowd.h"
#include "Benchmarks/Support/Compare.h"
#include "Core/RunData/RunDataManager.h"
#include "Rooms/Level/LevelExit.h"
#include "ScriptedPlayer/ScriptedPlayer.h"

#include <fstream>

namespace {

// What the system says of the program's memory, in megabytes: "VmRSS:" is now, "VmHWM:" the most so far.
double ReadMemory(std::string_view name) {
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with(name)) return std::stod(line.substr(name.size())) / 1024;
    throw Exception("The system doesn't tell the memory.");
}

// The scripted player shoots at bots of ten kinds, and new ones replace the dead. The sound is mixed to memory.
struct RealFight : Bench::DrawnFight {
    RealFight() : DrawnFight("region=region_04,map=map_kitchens_arena,scenario=scenario_quiet,seed=1") {
        game.run->scope().Resolve<Gameplay::RunDataManager>()->totalMastery = 1'000'000; // no choices of abilities
        game.application->LastingScene().Add("ScriptedPlayer").AddComponent<Roomfall::ScriptedPlayer>();
        // The exit is open from the start, and the player must not leave by chance.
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
    double memory = 0;
    const std::vector<Bench::Time> frames = Bench::MeasureThrice([&] {
        RealFight fight;
        const GameEntity peace = fight.HoldFire();
        for (int32_t i = 0; i < 60; i++) fight.RunFrame(); // the bots emerge
        peace.Destroy();
        const double withoutPicture = ReadMemory("VmRSS:");
        Bench::BarePicture picture;
        const double ofPicture = ReadMemory("VmRSS:") - withoutPicture;
        std::vector<Bench::Time> times;
        for (int32_t i = 0; i < 910; i++) { // from the first shot on
            if (i % 13 == 0) {
                fight.surface->WaitUntilDrawn();
                picture.Measure();
                fight.RunFrame(); // has no former frame to wait for
            } else {
                times.push_back(picture.Judge(fight.RunFrame()));
            }
        }
        if (memory == 0) memory = ReadMemory("VmHWM:") - ofPicture;
        return times;
    });
    Bench::Count("A fight of 60 bots, megabytes of memory", memory, 300);
    // One core hands the triangles to the software renderer, while the yardstick keeps all cores busy. So the figure
    // also depends on how fast one core is beside the others.
    // Each change of a rule leads to another fight. With other seeds the 99th percentile is up to a third higher, so
    // two versions are better compared over several of them.
    Bench::Count("A fight of 60 bots, median frame", frames[frames.size() / 2], 2.4);
    Bench::Count("A fight of 60 bots, 99th percentile", frames[frames.size() * 99 / 100], 3.2);
    Bench::Count("A fight of 60 bots, longest frame", frames.back(), 4.5);
}
