#pragma once
#include "Records/Scenarios.h"

// Queries that treat a template scenario like the scenario it is based on. All throw for a missing record or base.
namespace Gameplay {

const List<Ref<WaveRef>>& GetWaves(Ref<BaseScenarioRef> scenario);
int32_t GetAreaMin(Ref<BaseScenarioRef> scenario);
int32_t GetAreaMax(Ref<BaseScenarioRef> scenario);
bool GetPreWandering(Ref<BaseScenarioRef> scenario);
// A template has a tag of its own.
const String& GetTag(Ref<BaseScenarioRef> scenario);
// Returns the bot that comes in place of `bot`.
Ref<BotAssemblyRef> GetScenarioBot(Ref<BaseScenarioRef> scenario, Ref<BotAssemblyRef> bot);

} // namespace Gameplay
