#include "Current/Drops.h"
#include "Records/Rewards.h"
#include "Rules/MetaFeature.h"

namespace Kvd::Features::ConditionRewards::Rules {

namespace {

// Gives rewards each time their condition comes to be met.
class ConditionRewardsRules final : public IUpdateRules {
public:
    explicit ConditionRewardsRules(PlayRules& rules) : _rules(rules), _states(rules.state) {}

private:
    void Update() override {
        for (const Ref<ConditionRewardsRef> rewards : _rules.reference->GetAll<ConditionRewardsRef>()) Check(rewards);
    }

    void Check(Ref<ConditionRewardsRef> rewards) {
        const bool wasMet = _states.GetOrDefault(&ConditionRewardsState::conditionRewardsRef, rewards).lastConditionMet;
        if (wasMet && rewards->isOneTime) return;
        const bool isMet = _rules.conditionRules.IsMet(rewards->conditionRef);
        if (isMet == wasMet) return;
        _states.GetOrAdd(&ConditionRewardsState::conditionRewardsRef, rewards)
            .Set(&ConditionRewardsState::lastConditionMet, isMet);
        if (!isMet) return;
        _rules.inventory.Give(rewards->rewards);
        _rules.analytics->StartEcoTransaction(rewards->analyticsEcoSource)
            ->LogItemsReceived(rewards->rewards.AsDictionary(), rewards->analyticsSourceRef);
    }

    PlayRules& _rules;
    TrackedTable<ConditionRewardsState> _states;
};

const MetaFeature<ConditionRewardsRules> conditionRewardsFeature;

} // namespace

} // namespace Kvd::Features::ConditionRewards::Rules
