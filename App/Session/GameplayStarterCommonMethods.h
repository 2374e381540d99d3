#pragma once
#include "Rules/PlayRules.h"
#include "Rules/Runs/Loadout.h"
#include "Shell/BlendShapes/BlendShapesProvider.h"

// Turns the player's state into the options that every game mode fills in the same way.
namespace Kvd::Meta::GameplayStarterCommonMethods {

String GenerateRunId();
// Draws a map for each room, independently of the run's seed. A room without maps gets none.
List<Ref<MapRef>> GetMapRefs(Ref<RegionRef> region);
HeroInfo GetHeroInfo(PlayRules& rules);
PlayerInfo GetPlayerInfo(PlayRules& rules);
List<EquipmentInfo> GetEquipmentItemInfos(
    PlayRules& rules, const Features::Gameplay::BlendShapes::Runtime::BlendShapesProvider& blendShapes);
// Returns the first list followed by the second, which may be absent.
List<Ref<MutatorRef>> ConcatMutators(const List<Ref<MutatorRef>>& list, const List<Ref<MutatorRef>>& other);
// Replaces the sidearm by the weapon of the last mutator that has one.
void TryToOverrideWeaponsData(const List<Ref<MutatorRef>>& mutators, WeaponsData& weapons);
// Throws for a region that is locked by the player's gear score.
GameplayCoeffs CalculateGameplayCoeffs(Ref<RegionRef> region, PlayRules& rules);

} // namespace Kvd::Meta::GameplayStarterCommonMethods
