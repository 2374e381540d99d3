#pragma once
#include "Benchmarks/Match/BenchRun.h"
#include "Bots/Spawning/SpawnBot.h"
#include "Core/Characters.h"
#include "Core/NavMeshInfo.h"
#include "Navigation/Navigation.h"
#include "Records/Bots.h"

namespace Bench {

// Adds a fighting bot of one of ten kinds, in its place of the rows in front of the hero.
inline void SpawnInCrowd(const BenchRun& game, int32_t index) {
    constexpr const char* kinds[] = {"mob_joe", "mob_runner", "mob_acidspitter", "mob_joe", "mob_pouncer", "mob_dodger",
        "mob_rat", "mob_sniper", "mob_enragedtank", "mob_puker"};
    Contexts& contexts = Gameplay::EcsGameplay::Current()->contexts;
    const Vector3 hero = Gameplay::GetPosition(Gameplay::GetActiveCharacter(contexts.game));
    const Vector3 wanted = hero + Vector3{(index % 12 - 5.5f) * 1.3f, 0, 6 + index % 120 / 12 * 1.3f};
    Gameplay::SpawnBot(contexts,
        {.botAssemblyRef = game.reference->Get<BotAssemblyRef>(EntityRefId(kinds[index % std::size(kinds)])),
            .spawnPosition =
                Navigation::Sample(wanted, 40, Common::NavMeshInfo::AreaMasks[0]).value_or(hero) + Vector3{0, 0.2f, 0},
            .spawnScale = 1});
}

} // namespace Bench
