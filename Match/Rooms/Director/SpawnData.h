#pragma once
#include "Records/Scenarios.h"

namespace Gameplay {

// A request to place bots of one spawn.
struct SpawnData {
    // Throws when the scenario leaves the spawn's bot generic.
    SpawnData(Ref<BaseScenarioRef> scenario, Ref<::SpawnRef> spawn, int32_t botsToSpawn, int32_t waveId,
        int32_t spawnId, bool repeatable);

    Ref<::SpawnRef> SpawnRef;
    Ref<BotAssemblyRef> BotRef; // after the template's replacements
    int32_t BotsToSpawn, WaveId, SpawnId;
    bool Repeatable;
    int32_t AgentIndex = 0; // the bot's navigation agent type
};

String ToText(const SpawnData& request);

} // namespace Gameplay
