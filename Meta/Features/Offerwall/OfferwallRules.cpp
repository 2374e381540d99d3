#include "Offerwall/OfferwallRules.h"

#include "Current/Store.h"
#include "Records/Advertising.h"
#include "Records/GameConfig.h"
#include "Store/StorePendingRewardsRules.h"

namespace Kvd::Features::Offerwall::Rules {

Ref<OfferwallConfigRef> OfferwallRules::configRef() const { return _rules.configRef.offerwallConfigRef; }

void OfferwallRules::ApplyTransaction(const String& transactionId, int32_t amount) {
    const OfferwallConfigRef& config = *configRef();
    _rules.Get<StorePendingRewardsRules>().AddPendingReward(config.rewards.Multiply(amount),
        {.transactionId = transactionId,
            .ecoSource = EcoSource::Offerwall,
            .source = StorePendingRewardSource::Offerwall,
            .distributionTag = config.distributionTag,
            .contentTag = config.contentTag},
        StorePendingRewardStatus::Validated);
}

} // namespace Kvd::Features::Offerwall::Rules
