#pragma once
#include "Records/Conditions.h"
#include "Records/Features.h"
#include "Records/Inventory.h"
#include "Records/Scenarios.h"
#include "Records/Store.h"
#include "Records/Tutorials.h"

// Stand-ins for records of classes that have no objects, for the conversion of old saved states. Not used by the game.
namespace Kvd::GameStateConversionSystem::Conversion {

struct EntityRefStub : EntityRef {};

struct InventoryRefStub : InventoryRef {};

struct StoreKeyRefStub : StoreKeyRef {};

struct LockableFeatureConfigRefStub : LockableFeatureConfigRef {};

struct TutorialStepBaseRefStub : TutorialStepBaseRef {};

struct RegionConditionRefStub : RegionConditionRef {};

struct BaseScenarioRefStub : BaseScenarioRef {};

} // namespace Kvd::GameStateConversionSystem::Conversion
