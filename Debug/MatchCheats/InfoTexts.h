#pragma once
#include "Core/Contexts.h"

// The texts of the debug panels. Each describes the room as it is now, and is empty when there is nothing to say.
namespace Tools::DebugOverlay {

String LevelInfo(Contexts& contexts);
// How far the hero has come from the entrance to the exit.
String DebugScenarioInfo(Contexts& contexts);
String EnemyInfo(Contexts& contexts, GameEntity bot);
// The hero's weapon with his buffs.
String WeaponInfo(Contexts& contexts);
// The stock of each kind of ammunition but the sidearm's.
String AmmoInfo(Contexts& contexts);
String AbilitiesInfo(Contexts& contexts);
// The drop counters that can still activate: either those that unlock a weapon, or all others.
String DropCountersInfo(Contexts& contexts, bool weaponUnlocks);
// What has dropped in this run.
String SummaryDropInfo(Contexts& contexts);

} // namespace Tools::DebugOverlay
