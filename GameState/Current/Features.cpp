#include "Current/Features.h"

#include "Types/Describe.h"

namespace Kvd::FeaturesBlocker::Rules {

DESCRIBE(FeatureUnlockState, FIELDS(configRef) UNIQUE(configRef))

} // namespace Kvd::FeaturesBlocker::Rules
