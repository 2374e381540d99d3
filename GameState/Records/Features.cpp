#include "Records/Features.h"

#include "Types/Describe.h"

namespace Kvd::FeaturesBlocker::Reference {

DESCRIBE(LockableFeatureConfigRef, BASE(EntityRef) FIELDS(unlockConditionRef))
DESCRIBE(FeaturesBlockerConfigRef, BASE(EntityRef) FIELDS(cheatUnlockable))

} // namespace Kvd::FeaturesBlocker::Reference
