#pragma once
#include "Benchmarks/Match/BenchRun.h"
#include "Benchmarks/Support/Drawn.h"
#include "Benchmarks/Support/Yardstick.h"
#include "Bots/Spawning/SpawnBot.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Weapons.h"
#include "Records/Bots.h"

namespace Bench {

// A room with its HUD. The hero never dies.
struct DrawnFight : Drawn<BenchRun> {
    explicit DrawnFight(const String& choices = "map=map_test,seed=1") : Drawn(choices, true) {
        game.run->ShowLoading().Detach();
        while (!game.GetStartedMatch()) {
            RunFrame();
            if (game.outcome->IsCompleted()) game.outcome->Result(); // throws what went wrong
        }
        hero().Replace<HealthComponent>(1e6f, 1e6f, 1e6f);
        for (int32_t i = 0; i < 60; i++) RunFrame(); // the loading screen goes
    }

    static Contexts& contexts() { return Gameplay::EcsGameplay::Current()->contexts; }
    static GameEntity hero() { return Gameplay::GetActiveCharacter(contexts().game); }

    // Keeps all characters from shooting while this entity exists.
    static GameEntity HoldFire() {
        const GameEntity peace = contexts().game.CreateEntity();
        peace.Set<FireDisabledComponent>(true);
        return peace;
    }

    // Adds a bot that stands still, at this place of a crowd in front of the hero.
    GameEntity AddBot(const String& kind, int32_t index) const {
        const Vector3 offset{(index % 10 - 4.5f) * 0.9f, 0, 8 + index / 10 * 1.5f};
        return Gameplay::SpawnStaticBot(contexts(), game.reference->Get<BotAssemblyRef>(EntityRefId(kind)),
            Gameplay::GetPosition(hero()) + offset, Quaternion::Euler({0, 180, 0}), false);
    }
};

} // namespace Bench
