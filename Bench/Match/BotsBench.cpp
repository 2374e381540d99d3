#include "Bench/Match/BenchRun.h"
#include "Bench/Support/Compare.h"
#include "Bots/Spawning/SpawnBot.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Player.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Weapons.h"
#include "Core/NavMeshInfo.h"
#include "Navigation/Navigation.h"
#include "Records/Bots.h"
#include "Tasks/Workers.h"

namespace {

// Returns the sorted lengths in milliseconds of the frames of ten seconds, in which bots close in on a hero who
// neither shoots nor dies, and attack him.
std::vector<double> MeasureFight(int32_t botsCount) {
    constexpr const char* kinds[] = {"mob_joe", "mob_runner", "mob_acidspitter", "mob_joe", "mob_pouncer", "mob_dodger",
        "mob_rat", "mob_sniper", "mob_enragedtank", "mob_puker"};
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
    for (int32_t i = 0; i < botsCount; i++) {
        const Vector3 wanted = Gameplay::GetPosition(hero) + Vector3{(i % 12 - 5.5f) * 1.3f, 0, 6 + i / 12 * 1.3f};
        Gameplay::SpawnBot(contexts,
            {.botAssemblyRef = game.reference->Get<BotAssemblyRef>(EntityRefId(kinds[i % std::size(kinds)])),
                .spawnPosition =
                    Navigation::Sample(wanted, 10, Common::NavMeshInfo::AreaMasks[0]).value() + Vector3{0, 0.2f, 0},
                .spawnScale = 1});
    }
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
