#pragma once
#include "Records/Conditions.h"
#include "Records/Features.h"
#include "Records/Inventory.h"
#include "Records/Scenarios.h"
#include "Records/Store.h"
#include "Records/Tutorials.h"

// They stand for records of classes that have no objects, while an old saved state is read. Not used by the game.
namespace Kvd::GameStateConversionSystem::Conversion {

struct EntityRefStub : EntityRef {};

struct InventoryRefStub : InventoryRef {};

struct StoreKeyRefStub : StoreKeyRef {};

struct LockableFeatureConfigRefStub : LockableFeatureConfigRef {};

struct TutorialStepBaseRefStub : TutorialStepBaseRef {};

struct RegionConditionRefStub : RegionConditionRef {};

struct BaseScenarioRefStub : BaseScenarioRef {};

} // namespace Kvd::GameStateConversionSystem::Conversion
