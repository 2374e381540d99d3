#pragma once
#include "Current/Feedback.h"
#include "Rules/PlayRules.h"

namespace Kvd::Inquirer::Rules {

enum class InquirerRewardsCanClaimError : int32_t {
    None,
    ConfigMissing,
    DisabledByConfig,
    ConditionNotMet,
    AlreadyClaimed
};
DESCRIBED(InquirerRewardsCanClaimError)

// Links to questionnaires and communities, each rewarded once.
class InquirerRules final : public IStartupRules {
public:
    explicit InquirerRules(PlayRules& rules) : _rules(rules), _links(rules.state) {}

    // Returns none for a tag that is not configured.
    Ref<InquirerConfigRef> GetConfigRef(InquirerTags tag) const;
    InquirerRewardsCanClaimError CanClaim(InquirerTags tag) const;
    bool IsBannerVisible(InquirerTags tag) const;
    bool IsNewBadgeVisible(InquirerTags tag) const;
    bool IsAnyBannerVisible() const;
    bool IsAnyNewBadgeVisible() const;
    // Returns the reward for answering; empty once it is claimed.
    const InventoryRewards& GetRewards(InquirerTags tag) const;

    // Throws unless `CanClaim` is None.
    InventoryGiveReport Claim(InquirerTags tag);

private:
    void Start() override;

    PlayRules& _rules;
    TrackedTable<InquirerState> _links;
};

} // namespace Kvd::Inquirer::Rules

using Kvd::Inquirer::Rules::InquirerRewardsCanClaimError;
using Kvd::Inquirer::Rules::InquirerRules;
