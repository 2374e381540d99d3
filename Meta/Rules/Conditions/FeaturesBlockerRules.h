#pragma once
#include "Rules/PlayRules.h"

namespace Kvd::FeaturesBlocker::Rules {

// Opens features once their condition is met; they stay open.
class FeaturesBlockerRules final : public IUpdateRules {
public:
    explicit FeaturesBlockerRules(PlayRules& rules) : _rules(rules), _unlocked(rules.state) {}

    bool IsUnlocked(Ref<LockableFeatureConfigRef> feature) const;
    // Opens a feature, whether or not its condition is met.
    void Unlock(Ref<LockableFeatureConfigRef> feature);

private:
    void Update() override;

    PlayRules& _rules;
    TrackedTable<FeatureUnlockState> _unlocked;
};

} // namespace Kvd::FeaturesBlocker::Rules

using Kvd::FeaturesBlocker::Rules::FeaturesBlockerRules;
