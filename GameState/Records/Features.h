#pragma once
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Game.h"

namespace Kvd::FeaturesBlocker::Reference {

// A feature that is locked until its condition is met once.
struct LockableFeatureConfigRef : EntityRef {
    Ref<ConditionRef> unlockConditionRef;

protected:
    LockableFeatureConfigRef() = default;
};

struct FeaturesBlockerConfigRef : EntityRef {
    List<Ref<LockableFeatureConfigRef>> cheatUnlockable; // features that the developers' command unlocks
};

} // namespace Kvd::FeaturesBlocker::Reference
