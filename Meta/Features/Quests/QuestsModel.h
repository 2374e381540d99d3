#pragma once
#include "Quests/QuestRules.h"
#include "Rules/Command.h"

namespace Kvd::Quests::Model {

class QuestsModel final : public FeatureModel<QuestRules, "quests"> {
public:
    using FeatureModel::FeatureModel;

    float GetProgressTargetValue(QuestId id) const { return rules.GetQuestProgress(id).targetValue; }
    float GetProgressCurrentValue(QuestId id) const { return rules.GetQuestProgress(id).currentValue; }
    // May exceed 1.
    float GetProgressRatio(QuestId id) const;

    bool IsAnyQuestCompleted() const;
    bool IsAnyQuestCompleted(Ref<QuestPoolRef> pool) const;
    // Completed and claimed quests count as started.
    bool HasAnyStartedQuest(Ref<QuestPoolRef> pool) const;
    bool IsEverythingClaimedInPool(Ref<QuestPoolRef> pool) const;

    bool HasAnyStartedPool(Ref<QuestPoolsGroupRef> group) const;
    bool IsAnyPoolCompleted(Ref<QuestPoolsGroupRef> group) const;
    bool IsEverythingClaimedInGroup(Ref<QuestPoolsGroupRef> group) const;
    // Returns the pool whose pending quests start first, or none.
    Ref<QuestPoolRef> GetGroupNextPoolStartingPool(Ref<QuestPoolsGroupRef> group) const;
    std::optional<TimeSpan> GetTimeLeftUntilNextPoolInGroupStart(Ref<QuestPoolsGroupRef> group) const;

    COMMAND(Claim, questId);
};

} // namespace Kvd::Quests::Model

using Kvd::Quests::Model::QuestsModel;
