#pragma once
#include "Rules/PlayRules.h"

namespace Kvd::Features::Offerwall::Rules {

// Turns the credits of the offerwall into pending rewards.
class OfferwallRules {
public:
    explicit OfferwallRules(PlayRules& rules) : _rules(rules) {}

    Ref<OfferwallConfigRef> configRef() const;
    // Books credits of the offerwall. Client and server both call it when they handle an offerwall notification.
    void ApplyTransaction(const String& transactionId, int32_t amount);

private:
    PlayRules& _rules;
};

} // namespace Kvd::Features::Offerwall::Rules

using Kvd::Features::Offerwall::Rules::OfferwallRules;
