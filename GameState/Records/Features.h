#pragma once
#include "Records/Forward.h"

namespace Kvd::FeaturesBlocker::Reference {

struct LockableFeatureConfigRef : EntityRef {
    Ref<ConditionRef> unlockConditionRef;

protected:
    LockableFeatureConfigRef() = default;
};

struct FeaturesBlockerConfigRef : EntityRef {
    List<Ref<LockableFeatureConfigRef>> cheatUnlockable;
};

} // namespace Kvd::FeaturesBlocker::Reference
