#pragma once
#include "Current/AfkRewards.h"
#include "Records/AfkRewards.h"
#include "Rules/PlayRules.h"
#include "Store/StoreCatalogRules.h"

namespace Kvd::AfkRewards::Rules {

// Rewards that build up in steps of time, up to a limit, whether or not the player is there.
class AfkRewardRules final : public IStartupRules, public IUpdateRules {
public:
    explicit AfkRewardRules(PlayRules& rules);

    Ref<AfkRewardConfigRef> afkRewardConfigRef() const;
    bool IsFeatureAvailable() const;
    // Returns how long the rewards have been building up, at most until their limits.
    TimeSpan clampedAfkTime() const;
    // Returns what `Consume` would give now.
    InventoryRewards CalculateRewards() const;
    // Returns what the active rewards produce in the whole steps of `span`.
    InventoryRewards GetRewardsPerInterval(TimeSpan span) const;
    bool CanConsume() const { return IsFeatureAvailable() && CalculateRewards().Count() > 0; }

    // Returns the boost products that are on offer.
    List<StoreProductId> GetBoostItems() const;
    // Throws when the first boost product is not in the catalogue.
    const InventoryRewards& GetBoostRewards() const;
    bool IsFreeBoostAvailable() const;

    // Throws unless `CanConsume`.
    InventoryGiveReport Consume();

private:
    void Start() override;
    void Update() override;

    int64_t GetSecondsPassed(const AfkRewardState& row) const;
    void Produce(Tracked<AfkRewardState> row);

    PlayRules& _rules;
    const StoreCatalogRules& _catalog;
    TrackedTable<AfkRewardState> _rewards;
};

} // namespace Kvd::AfkRewards::Rules

using Kvd::AfkRewards::Rules::AfkRewardRules;
