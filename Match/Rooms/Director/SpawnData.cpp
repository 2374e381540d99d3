#include "Rooms/Director/SpawnData.h"

#include "Core/NavMeshInfo.h"
#include "Diagnostics/Log.h"
#include "Records/Bots.h"
#include "Rooms/Director/ScenarioRefExtensions.h"

namespace Gameplay {

SpawnData::SpawnData(Ref<BaseScenarioRef> scenario, Ref<::SpawnRef> spawn, int32_t botsToSpawn, int32_t waveId,
    int32_t spawnId, bool repeatable)
    : SpawnRef(spawn), BotRef(GetScenarioBot(scenario, spawn->bot)), BotsToSpawn(botsToSpawn), WaveId(waveId),
      SpawnId(spawnId), Repeatable(repeatable) {
    if (BotRef->generic)
        throw Exception(Format("ScenarioRef = \"{0}\", SpawnRef = \"{1}\" - trying to spawn generic bot \"{2}\"",
            scenario->id, spawn->id, BotRef->id));
    const String& agentName = BotRef->prototype->navMeshAgentName;
    if (agentName.IsNullOrEmpty()) return;
    if (const auto index = Common::NavMeshInfo::GetNavMeshAgentIndex(agentName))
        AgentIndex = *index;
    else
        LOG(Error, "wrong navmesh agent name {0}", agentName);
}

String ToText(const SpawnData& request) {
    return Format("ref = {0}, count = {1}, type = {2}, waveId = {3}", request.SpawnRef->id, request.BotsToSpawn,
        TypeOf<SpawnType>().NameOf(static_cast<int64_t>(request.SpawnRef->spawnType)), request.WaveId);
}

} // namespace Gameplay
