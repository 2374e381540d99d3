#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Game.h"

namespace Kvd::FeaturesBlocker::Rules {

// A feature that is open.
struct FeatureUnlockState {
    Ref<LockableFeatureConfigRef> configRef;
};

} // namespace Kvd::FeaturesBlocker::Rules
