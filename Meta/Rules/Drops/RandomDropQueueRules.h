#pragma once
#include "Records/RandomDrops.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::Drop::Rules {

// An item of a queue, by its place there.
struct RandomDropQueueRewardId {
    RandomDropQueueId dropId;
    int32_t rewardIndex = 0;

    friend bool operator==(const RandomDropQueueRewardId&, const RandomDropQueueRewardId&) = default;
};

// Boxes that give each of their items once before any comes again.
class RandomDropQueueRules final : public IStartupRules, public IUpdateRules {
public:
    explicit RandomDropQueueRules(PlayRules& rules);

    RandomDropQueueId GetRandomDropQueueId(Ref<RandomDropQueueRef> queue) const;
    // All items, drawn or not.
    List<RandomDropQueueRewardId> GetRewards(RandomDropQueueId queueId) const;
    InventoryItemCountPair GetReward(const RandomDropQueueRewardId& reward) const;
    // Is the reward still to be drawn?
    bool IsRewardAwailable(const RandomDropQueueRewardId& reward) const;
    // Is the reward the one that was drawn last?
    bool IsRewardJustDropped(const RandomDropQueueRewardId& reward) const;
    int32_t GetTotalItemsCount(RandomDropQueueId queueId) const;
    int32_t GetExistsItemsCount(RandomDropQueueId queueId) const;

private:
    void Start() override;
    void Update() override;

    void Give(const RandomDropQueueRef& queue, int64_t count, InventoryGiveReporter& reporter);
    int32_t Draw(Tracked<RandomDropQueueState> queue);
    void Refill(Tracked<RandomDropQueueState> queue);

    PlayRules& _rules;
    TrackedTable<RandomDropQueueState> _queues;
    TrackedTable<RandomDropElementState> _drawn;
};

} // namespace Kvd::Features::Drop::Rules

using Kvd::Features::Drop::Rules::RandomDropQueueRewardId;
using Kvd::Features::Drop::Rules::RandomDropQueueRules;
