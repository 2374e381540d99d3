#include "Records/Placeholders.h"

#include "Types/Describe.h"

namespace Kvd::GameStateConversionSystem::Conversion {

DESCRIBE(EntityRefStub, BASE(EntityRef))
DESCRIBE(InventoryRefStub, BASE(InventoryRef))
DESCRIBE(StoreKeyRefStub, BASE(StoreKeyRef))
DESCRIBE(LockableFeatureConfigRefStub, BASE(LockableFeatureConfigRef))
DESCRIBE(TutorialStepBaseRefStub, BASE(TutorialStepBaseRef))
DESCRIBE(RegionConditionRefStub, BASE(RegionConditionRef))
DESCRIBE(BaseScenarioRefStub, BASE(BaseScenarioRef))

} // namespace Kvd::GameStateConversionSystem::Conversion
