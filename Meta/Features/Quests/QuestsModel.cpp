#include "Quests/QuestsModel.h"

#include "Portable/LinqExtension.h"
#include "Records/Quests.h"

namespace Kvd::Quests::Model {

float QuestsModel::GetProgressRatio(QuestId id) const {
    const float target = GetProgressTargetValue(id);
    return target > 0 ? GetProgressCurrentValue(id) / target : 0;
}

bool QuestsModel::IsAnyQuestCompleted() const {
    return std::ranges::any_of(rules.GetQuests(), [this](QuestId id) { return rules.IsCompleted(id); });
}

bool QuestsModel::IsAnyQuestCompleted(Ref<QuestPoolRef> pool) const {
    return std::ranges::any_of(rules.GetQuestsOfPool(pool), [this](QuestId id) { return rules.IsCompleted(id); });
}

bool QuestsModel::HasAnyStartedQuest(Ref<QuestPoolRef> pool) const {
    return std::ranges::any_of(
        rules.GetQuestsOfPool(pool), [this](QuestId id) { return !rules.IsInPending(id) && !rules.IsExpired(id); });
}

bool QuestsModel::IsEverythingClaimedInPool(Ref<QuestPoolRef> pool) const {
    return std::ranges::all_of(rules.GetQuestsOfPool(pool), [this](QuestId id) { return rules.IsClaimed(id); });
}

bool QuestsModel::HasAnyStartedPool(Ref<QuestPoolsGroupRef> group) const {
    return std::ranges::any_of(group->pools, [this](auto pool) { return HasAnyStartedQuest(pool); });
}

bool QuestsModel::IsAnyPoolCompleted(Ref<QuestPoolsGroupRef> group) const {
    return std::ranges::any_of(group->pools, [this](auto pool) { return IsAnyQuestCompleted(pool); });
}

bool QuestsModel::IsEverythingClaimedInGroup(Ref<QuestPoolsGroupRef> group) const {
    return std::ranges::all_of(group->pools, [this](auto pool) { return IsEverythingClaimedInPool(pool); });
}

Ref<QuestPoolRef> QuestsModel::GetGroupNextPoolStartingPool(Ref<QuestPoolsGroupRef> group) const {
    const auto startOf = [this](Ref<QuestPoolRef> pool) { return rules.GetPoolStartTime(pool); };
    return MostSuitable(group->pools, startOf, startOf, std::ranges::less());
}

std::optional<TimeSpan> QuestsModel::GetTimeLeftUntilNextPoolInGroupStart(Ref<QuestPoolsGroupRef> group) const {
    const Ref<QuestPoolRef> pool = GetGroupNextPoolStartingPool(group);
    return pool ? rules.GetTimeLeftUntilPoolStart(pool) : std::nullopt;
}

} // namespace Kvd::Quests::Model
