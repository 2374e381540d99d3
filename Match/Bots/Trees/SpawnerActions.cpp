#include "Bots/Spawning/Spawner.h"
#include "Bots/Trees/BotTasks.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Events/CreateEvent.h"

namespace Gameplay::AI::BehaviorTreeScripts {

// A task that gives the bot a spawner for as long as it runs. It fails when the bot has one already.
struct BtSpawnerTask : BotTask<ActionTask> {
    String spawnParams; // the id of a SpawnParamsRef

    void AddSpawner(float cooldown, int32_t botsPerSpawn) {
        const Ref<SpawnParamsRef> record = GetEntityRef<SpawnParamsRef>(spawnParams);
        if (mc().Has<SpawnerComponent>()) return EndAction(false);
        auto& spawner = mc().botEntity.Add<SpawnerComponent>(record, cooldown);
        spawner.botsPerSpawn = botsPerSpawn;
        for (const auto& [bot, weight] : record->spawnId) spawner.fullSpawnWeight += weight;
        _hasAddedSpawner = true;
    }
    void OnStop(bool) final {
        if (std::exchange(_hasAddedSpawner, false) && HasBot()) RemoveIfPresent<SpawnerComponent>(mc().botEntity);
    }

    bool _hasAddedSpawner = false;
};
DESCRIBE(BtSpawnerTask, BASE(ActionTask) FIELDS(spawnParams))

struct BtAction_SpawnImmediate final : BtSpawnerTask {
    int32_t spawnCount = 0;

    void OnStart() override { AddSpawner(0, spawnCount); }
    void OnUpdate() override {
        if (RemoveSpawnerIfDone(mc().botEntity, 1)) EndAction(true);
    }
};
DESCRIBE(BtAction_SpawnImmediate, BASE(BtSpawnerTask) FIELDS(spawnCount))

// Spawns for as long as the bot has a shoot delay.
struct BtAction_SpawnProcess final : BtSpawnerTask {
    float spawnCoooldown = 0;
    int32_t botsPerSpawn = 0;

    void OnStart() override { AddSpawner(spawnCoooldown, botsPerSpawn); }
    void OnUpdate() override {
        if (agent().isDead() || !mc().Has<BotShootDelayTimer>()) EndAction(!agent().isDead());
    }
};
DESCRIBE(BtAction_SpawnProcess, BASE(BtSpawnerTask) FIELDS(spawnCoooldown, botsPerSpawn))

struct BtAction_ShowSpawnVfx final : BtSpawnerTask {
    void OnStart() override {
        const Ref<SpawnParamsRef> record = GetEntityRef<SpawnParamsRef>(spawnParams);
        if (!record->spawnVfxPrefab.IsNullOrEmpty())
            CreateEvent<ShowVfxEventComponent>(
                mc().contexts.events, record->spawnVfxPrefab, mc().position(), 2.0f * record->spawnMaxRadius);
        EndAction(true);
    }
};
DESCRIBE(BtAction_ShowSpawnVfx, BASE(BtSpawnerTask))

// Starts the bot's spawn sequence, usually in the tick after its death. It runs until the tree leaves it.
struct BtAction_ScorpySpawn final : BotTask<ActionTask> {
    String attackId;

    void OnStart() override {
        const Ref<SpawnParamsRef> record = With(attackId).mc.attacks().GetAdditionalRef<SpawnParamsRef>();
        if (record && !mc().Has<SpawnSequenceComponent>())
            mc().botEntity.Add<SpawnSequenceComponent>(0, record, mc().position(), mc().ownTran().rotation());
    }
};
DESCRIBE(BtAction_ScorpySpawn, BASE(ActionTask) FIELDS(attackId))

} // namespace Gameplay::AI::BehaviorTreeScripts
