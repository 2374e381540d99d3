#include "Bench/Match/SpawnCrowd.h"
#include "Bench/Support/Compare.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Player.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Weapons.h"
#include "Tasks/Workers.h"

namespace {

// Returns the sorted lengths in milliseconds of the frames of ten seconds, in which bots close in on a hero who
// neither shoots nor dies, and attack him.
std::vector<double> MeasureFight(int32_t botsCount) {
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
    std::vector<double> frames(600);
    for (double& frame : frames) frame = game.RunFrame();
    std::ranges::sort(frames);
    return frames;
}

} // namespace

// Rules, physics and animators, without drawing.
BENCH(match, SixtyFightingBots) {
    const std::vector<double> sixty = MeasureFight(60), twice = MeasureFight(120);
    const auto mean = [](const std::vector<double>& frames) {
        return std::accumulate(frames.begin(), frames.end(), 0.0) / frames.size();
    };
    Bench::Count("A fight with 60 bots, mean frame in milliseconds", mean(sixty), 3);
    Bench::Count("A fight with 60 bots, 99th percentile in milliseconds", sixty[sixty.size() * 99 / 100], 6);
    Bench::Count("A fight with 120 bots, times as long", mean(twice) / mean(sixty), 2.5);
}
