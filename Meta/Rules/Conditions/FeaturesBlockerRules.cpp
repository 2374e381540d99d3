#include "Rules/Conditions/FeaturesBlockerRules.h"

#include "Current/Features.h"
#include "Records/Features.h"
#include "Rules/MetaFeature.h"

namespace Kvd::FeaturesBlocker::Rules {

namespace {

const MetaFeature<FeaturesBlockerRules> featuresBlockerFeature;

} // namespace

bool FeaturesBlockerRules::IsUnlocked(Ref<LockableFeatureConfigRef> feature) const {
    return bool(_unlocked.Find(&FeatureUnlockState::configRef, feature));
}

void FeaturesBlockerRules::Unlock(Ref<LockableFeatureConfigRef> feature) {
    _unlocked.GetOrAdd(&FeatureUnlockState::configRef, feature);
}

void FeaturesBlockerRules::Update() {
    for (const Ref<LockableFeatureConfigRef> feature : _rules.reference->GetAll<LockableFeatureConfigRef>())
        if (!IsUnlocked(feature) && _rules.conditionRules.IsMet(feature->unlockConditionRef)) Unlock(feature);
}

} // namespace Kvd::FeaturesBlocker::Rules
