#pragma once
#include "Bots/Mind/Executor.h"

// How minds make their bots summon others. UpdateSpawnerSystem does the summoning.
namespace Gameplay::AI {

// Adds a spawner for the current attack, whose first call comes after the attack's wind-up. Throws when the attack has
// no SpawnParamsRef.
SpawnerComponent& ArmSpawner(const MindContext& mc, int32_t botsPerSpawn);
// Arms a spawner as ArmSpawner does, and starts the animation and a shoot delay of one whole cycle.
void StartSpawnAttack(const MindContext& mc, int32_t botsPerSpawn);
// Removes the spawner when it has called so many bots or can call none. Returns whether the bot now has no spawner.
bool RemoveSpawnerIfDone(GameEntity bot, int32_t spawnsCount);

// Summons one batch of bots, and then waits.
class SpawnExecutor final : public Executor {
public:
    using Executor::Executor;

    void SetParams(int32_t spawnCount, float cooldownAfterAttack);
    void OnStarted() override;
    void Execute() override;
    void OnStopped() override { RemoveIfPresent<SpawnerComponent>(_mc.botEntity); }
    String GetDbgStr() const override { return "SpawnExecutor: " + StateName() + "; "; }

private:
    EXECUTOR_STATES(Spawn, AfterSpawnCooldown)

    int32_t _spawnCount = 0;
    float _delayTimer = 0;
};

// A scorpion's young crawls out, and steps aside for the next one.
class ScorpyEmergeExecutor final : public Executor {
public:
    using Executor::Executor;

    void OnStarted() override;
    void Execute() override;
    void OnChildCompleted(ExecutorResult) override { Finish(ExecutorResult::TaskComplete); }
    String GetDbgStr() const override { return "ScorpyEmergeExecutor: " + StateName() + "; "; }

private:
    EXECUTOR_STATES(Emerge, MoveAway)

    float _delayTimer = 0;
};

} // namespace Gameplay::AI
