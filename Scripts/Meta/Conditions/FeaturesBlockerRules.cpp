/*
 * Records which features are unlocked: Update adds a state for each lockable feature that has none
 * and whose condition is met. Nothing here removes a state, so a feature stays unlocked when its
 * condition fails later.
 */
#include "Meta/Conditions/FeaturesBlockerRules.h"

#include "Current/Features.h"
#include "Meta/MetaFeature.h"
#include "Records/Features.h"

namespace Kvd::FeaturesBlocker::Rules {

namespace {

const MetaFeature<FeaturesBlockerRules> feature;

} // namespace

bool FeaturesBlockerRules::IsUnlocked(Ref<LockableFeatureConfigRef> feature) const {
    return bool(_unlocked.Find(&FeatureUnlockState::configRef, feature));
}

void FeaturesBlockerRules::Update() {
    for (const Ref<LockableFeatureConfigRef> feature : _rules.reference->GetAll<LockableFeatureConfigRef>())
        if (!IsUnlocked(feature) && _rules.conditionRules.IsMet(feature->unlockConditionRef))
            _unlocked.Add().Set(&FeatureUnlockState::configRef, feature);
}

} // namespace Kvd::FeaturesBlocker::Rules
