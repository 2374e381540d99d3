#include "Talents/TalentsRules.h"

#include "Records/GameConfig.h"
#include "Rules/Conditions/FeaturesBlockerRules.h"

namespace Kvd::Talents::Rules {

bool AreTalentsUnlocked(PlayRules& rules) {
    return rules.Get<FeaturesBlockerRules>().IsUnlocked(rules.configRef.talentsConfigRef);
}

} // namespace Kvd::Talents::Rules
