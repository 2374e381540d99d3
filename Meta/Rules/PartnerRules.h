#pragma once
#include "Current/GameState.h"
#include "Records/Store.h"
#include "Rules/PlayRules.h"

namespace Kvd::Partners::Rules {

// The store that distributes this build. The client sends it when a session starts.
struct PartnerInfo {
    static constexpr Partner GetPartner() { return Partner::GooglePlay; }
};

class PartnerRules {
public:
    explicit PartnerRules(PlayRules& rules) : _rules(rules) {}

    // Returns the partner that the last session was started with.
    Partner GetCurrentPartner() const { return _rules.gameState->currentPartner; }

private:
    const PlayRules& _rules;
};

} // namespace Kvd::Partners::Rules

using Kvd::Partners::Rules::PartnerInfo;
using Kvd::Partners::Rules::PartnerRules;
