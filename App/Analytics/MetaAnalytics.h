#pragma once
#include "Core/RunData/GameplayState.h"
#include "Rules/ClientGameAnalytics.h"
#include "Rules/PlayRules.h"
#include "Rules/Runs/ILevelAnalytics.h"

namespace Kvd::Fyr::Meta::MetaAnalytics {

// Returns what a run's saved record says about it.
AnalyticsLevelData Snapshot(const ::Gameplay::GameplayState& state);
// Returns the number of an ability's level, from 1.
int32_t LevelNumber(Ref<AbilityLevelRef> level);

// Reports the end of a saved run that is not played on.
void GameFinished(const ::Gameplay::GameplayState& state, PlayRules& rules, IClientGameAnalytics& analytics);

} // namespace Kvd::Fyr::Meta::MetaAnalytics
