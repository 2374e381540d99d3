#include "Benchmarks/Match/SpawnCrowd.h"
#include "Benchmarks/Support/Compare.h"
#include "Benchmarks/Support/Yardstick.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Player.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Weapons.h"
#include "Tasks/Workers.h"

namespace {

// Returns the lengths of the frames of ten seconds, in which bots close in on a hero who
// neither shoots nor dies, and attack him.
std::vector<Bench::Time> MeasureFight(int32_t botsCount) {
    Bench::BenchRun game("map=map_test,seed=1");
    while (!game.GetStartedMatch()) {
        Workers::Finish();
        game.RunFrame();
    }
    Contexts& contexts = Gameplay::EcsGameplay::Current()->contexts;
    const GameEntity hero = Gameplay::GetActiveCharacter(contexts.game);
    hero.Replace<HealthComponent>(1e6f, 1e6f, 1e6f);
    contexts.game.CreateEntity().Set<FireDisabledComponent>(true);
    game.GetStartedMatch().Set<PreWanderingStateComponent>(false);
    for (int32_t i = 0; i < botsCount; i++) Bench::SpawnInCrowd(game, i);
    for (int32_t i = 0; i < 60; i++) game.RunFrame(); // they emerge
    std::vector<Bench::Time> frames;
    Bench::MemoryWalk walk;
    for (int32_t i = 0; i < 600; i++) {
        if (i % 10 == 0) walk.Measure();
        frames.push_back(walk.Judge(game.RunFrame()));
    }
    return frames;
}

} // namespace

// Rules, physics and animators, without drawing.
BENCH(match, SixtyFightingBots) {
    const auto sixty = Bench::MeasureThrice([] { return MeasureFight(60); });
    const auto twice = Bench::MeasureThrice([] { return MeasureFight(120); });
    const auto mean = [](const std::vector<Bench::Time>& frames) {
        Bench::Time sum;
        for (const auto& [milliseconds, figure] : frames) sum = {sum.milliseconds + milliseconds, sum.figure + figure};
        return Bench::Time{sum.milliseconds / frames.size(), sum.figure / frames.size()};
    };
    // How the bots happen to stand changes it by a quarter, and any change of the rules makes them stand otherwise.
    Bench::Count("A fight with 60 bots, mean frame", mean(sixty), 3.2);
    Bench::Count("A fight with 60 bots, 99th percentile", sixty[sixty.size() * 99 / 100], 9);
    Bench::Count("A fight with 120 bots, mean frame", mean(twice), 7);
}
