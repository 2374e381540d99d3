#include "Rules/Drops/RandomDropQueueRules.h"

#include "Current/Drops.h"
#include "Records/FeatureConditions.h"
#include "Rules/Drops/RandomizerRules.h"
#include "Rules/MetaFeature.h"

namespace Kvd::Features::Drop::Rules {

namespace {

const MetaFeature<RandomDropQueueRules> randomDropQueueFeature;

} // namespace

RandomDropQueueRules::RandomDropQueueRules(PlayRules& rules)
    : _rules(rules), _queues(rules.state), _drawn(rules.state) {
    rules.inventory.Add<RandomDropQueueRef>(std::bind_front(&RandomDropQueueRules::Give, this));
    rules.conditionRules.Add<RandomDropQueueEmptyConditionRef>([this](const auto& condition) {
        return GetExistsItemsCount(GetRandomDropQueueId(condition.randomDropQueueRef)) == 0;
    });
}

RandomDropQueueId RandomDropQueueRules::GetRandomDropQueueId(Ref<RandomDropQueueRef> queue) const {
    return _queues.Get(&RandomDropQueueState::queueRef, queue).id();
}

List<RandomDropQueueRewardId> RandomDropQueueRules::GetRewards(RandomDropQueueId queueId) const {
    List<RandomDropQueueRewardId> rewards;
    for (int32_t i = 0; i < GetTotalItemsCount(queueId); i++) rewards.Add({queueId, i});
    return rewards;
}

InventoryItemCountPair RandomDropQueueRules::GetReward(const RandomDropQueueRewardId& reward) const {
    const Ref<RandomDropQueueRef> queue = _queues.Get(reward.dropId)->queueRef;
    return {queue->dropItems[reward.rewardIndex], queue->dropCount[reward.rewardIndex]};
}

bool RandomDropQueueRules::IsRewardAwailable(const RandomDropQueueRewardId& reward) const {
    return !_drawn.Find([&](const RandomDropElementState& drawn) {
        return drawn.queueId == reward.dropId && drawn.index == reward.rewardIndex;
    });
}

bool RandomDropQueueRules::IsRewardJustDropped(const RandomDropQueueRewardId& reward) const {
    return !IsRewardAwailable(reward) && _queues.Get(reward.dropId)->lastOutIndex == reward.rewardIndex;
}

int32_t RandomDropQueueRules::GetTotalItemsCount(RandomDropQueueId queueId) const {
    return _queues.Get(queueId)->queueRef->dropItems.Count();
}

int32_t RandomDropQueueRules::GetExistsItemsCount(RandomDropQueueId queueId) const {
    return GetTotalItemsCount(queueId) - _drawn.Where(&RandomDropElementState::queueId, queueId).Count();
}

void RandomDropQueueRules::Start() {
    for (const Ref<RandomDropQueueRef> queue : _rules.reference->GetAll<RandomDropQueueRef>())
        _queues.GetOrAdd(&RandomDropQueueState::queueRef, queue);
}

void RandomDropQueueRules::Update() {
    for (const Tracked<RandomDropQueueState> queue : _queues.All())
        if (_rules.taskRules.IsCompleted(queue->resetTask)) Refill(queue);
}

void RandomDropQueueRules::Give(const RandomDropQueueRef& record, int64_t count, InventoryGiveReporter& reporter) {
    const Tracked<RandomDropQueueState> queue = _queues.Get(&RandomDropQueueState::queueRef, &record);
    for (int64_t i = 0; i < count; i++) {
        const int32_t index = Draw(queue);
        _rules.inventory.Give({record.dropItems[index], record.dropCount[index]}, reporter);
    }
}

int32_t RandomDropQueueRules::Draw(Tracked<RandomDropQueueState> queue) {
    if (GetExistsItemsCount(queue.id()) <= 0) Refill(queue);

    const List<int32_t>& weights = queue->queueRef->dropWeights;
    List<int32_t> left;
    int64_t leftWeight = 0, drawnWeight = 0;
    for (int32_t i = 0; i < queue->queueRef->dropItems.Count(); i++) {
        const bool isLeft = IsRewardAwailable({queue.id(), i});
        (isLeft ? leftWeight : drawnWeight) += weights[i];
        if (isLeft) left.Add(i);
    }
    // The weight of what was drawn goes over to the others.
    const int32_t* drawn = _rules.Get<RandomizerRules>().RollItem(left, [&](int32_t index) -> int64_t {
        const int64_t weight = weights[index];
        return leftWeight == 0 ? 1 : std::max<int64_t>(1, weight + drawnWeight * weight / leftWeight);
    });
    if (!drawn) throw InvalidDataException(queue->queueRef->id.id + " has no items.");

    Tracked<RandomDropElementState> element = _drawn.Add();
    element.Set(&RandomDropElementState::queueId, queue.id());
    element.Set(&RandomDropElementState::index, *drawn);
    queue.Set(&RandomDropQueueState::lastOutIndex, *drawn);
    if (!queue->resetTask && queue->queueRef->resetTaskRef)
        queue.Set(&RandomDropQueueState::resetTask, _rules.taskRules.Start(queue->queueRef->resetTaskRef));
    return *drawn;
}

void RandomDropQueueRules::Refill(Tracked<RandomDropQueueState> queue) {
    for (const auto& element : _drawn.Where(&RandomDropElementState::queueId, queue.id())) _drawn.Remove(element.id());
    queue.Set(&RandomDropQueueState::resetTask, nullptr);
}

} // namespace Kvd::Features::Drop::Rules
