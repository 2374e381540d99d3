#include "Quests/QuestRules.h"

#include "Quests/QuestsModel.h"
#include "Records/CounterTasks.h"
#include "Records/FeatureConditions.h"
#include "Records/GameConfig.h"
#include "Rules/Conditions/FeaturesBlockerRules.h"
#include "Rules/Drops/EvaluableRewardRules.h"
#include "Rules/MetaFeature.h"
#include "Text/AnyText.h"
#include "Text/Format.h"

namespace Kvd::Quests::Rules {

DESCRIBE(QuestClaimErrorCode, VALUES(None, NotCompleted))
DESCRIBE(ClaimResult, FIELDS(report))

static const MetaFeature<QuestRules, QuestsModel> questFeature;

QuestRules::QuestRules(PlayRules& rules) : _rules(rules), _quests(rules.state), _trackers(rules.state) {
    rules.conditionRules.Add<QuestFeatureUnlockedConditionRef>([this](const auto&) { return IsFeatureAvailable(); });
    rules.conditionRules.Add<QuestActiveConditionRef>([this](const auto& condition) {
        const std::optional<QuestId> id = GetQuestId(condition.questRef);
        return id && !IsInPending(*id);
    });
    rules.taskRules.Add<QuestRewardClaimedTaskRef>([this](const auto& task) { return GetTimesClaimed(task.questRef); });
    rules.taskRules.Add<CompleteQuestTaskRef>([this](const auto& task) {
        int64_t count = 0;
        for (const auto& tracker : _trackers.All())
            if (task.lookupPools.IsEmpty() || task.lookupPools.Contains(tracker->questRef->poolRef))
                count += tracker->timesCompleted;
        return count;
    });
}

bool QuestRules::IsFeatureAvailable() const {
    return _rules.Get<FeaturesBlockerRules>().IsUnlocked(_rules.configRef.questsConfigRef);
}

std::optional<QuestId> QuestRules::GetQuestId(Ref<QuestRef> quest) const {
    const Row row = _quests.Find(&QuestState::questRef, quest);
    return row ? std::optional(row.id()) : std::nullopt;
}

QuestProgress QuestRules::GetQuestProgress(QuestId id) const {
    const Row row = _quests.Get(id);
    const int32_t divider = row->questRef->uiProgressDivider;
    return divider ? QuestProgress{row->progressCurrentValue / divider, row->progressTargetValue / divider}
                   : QuestProgress();
}

InventoryRewards QuestRules::GetRewards(QuestId id) const {
    return _rules.Get<EvaluableRewardRules>().Evaluate(GetQuestRef(id)->rewards);
}

std::optional<DateTime> QuestRules::GetQuestStartTime(QuestId id) const {
    return IsInPending(id) ? _rules.taskRules.GetNextUpdateTime(_quests.Get(id)->startTask) : std::nullopt;
}

std::optional<DateTime> QuestRules::GetQuestExpireTime(QuestId id) const {
    return IsInPending(id) ? std::nullopt : _rules.taskRules.GetNextUpdateTime(_quests.Get(id)->expireTask);
}

std::optional<DateTime> QuestRules::GetQuestRemoveTime(QuestId id) const {
    return IsInPending(id) ? std::nullopt : _rules.taskRules.GetNextUpdateTime(_quests.Get(id)->removeTask);
}

List<QuestId> QuestRules::GetQuestsOfPool(Ref<QuestPoolRef> pool) const {
    return IdsOf(_quests.Where([=](const QuestState& row) { return row.questRef->poolRef == pool; }));
}

std::optional<DateTime> QuestRules::Earliest(
    Ref<QuestPoolRef> pool, std::optional<DateTime> (QuestRules::*timeOf)(QuestId) const) const {
    std::optional<DateTime> earliest;
    for (const QuestId id : GetQuestsOfPool(pool))
        if (const auto time = (this->*timeOf)(id); time && (!earliest || *time < *earliest)) earliest = time;
    return earliest;
}

ClaimResult QuestRules::Claim(QuestId id) {
    const Ref<QuestRef> quest = GetQuestRef(id);
    if (const auto error = CanClaim(id); error != QuestClaimErrorCode::None)
        throw InvalidOperationException(
            Format("Claim quest {0} with id {1} and status {2} failed with an error code '{3}'", quest->id, id.id,
                Any(GetStatus(id)), Any(error)));
    InventoryGiveReport report = _rules.inventory.Give(GetRewards(id));
    _quests.Get(id).Set(&QuestState::status, QuestStatus::Claimed);
    Increase(_trackers.GetOrAdd(&QuestTrackerState::questRef, quest), &QuestTrackerState::timesClaimed);
    _rules.analytics->LogQuestClaimed(report.ToInventoryRewards(), quest);
    return {std::move(report)};
}

void QuestRules::Update() {
    if (!IsFeatureAvailable()) {
        for (const Row& row : _quests.All()) _quests.Remove(row.id());
        return;
    }
    RemoveOldQuests();
    for (const Ref<QuestPoolRef> pool : GetQuestPools()) AddNewQuests(pool);
    for (Row row : _quests.Where(&QuestState::status, QuestStatus::Pending)) {
        if (!_rules.taskRules.IsCompleted(row->startTask)) continue;
        row.Set(&QuestState::status, QuestStatus::Started);
        row.Set(&QuestState::completeTask, _rules.taskRules.Start(row->questRef->completeTask));
    }
    for (const Row& row : _quests.Where(&QuestState::status, QuestStatus::Started)) ProcessStartedQuest(row);
    for (const Row& row : _quests.Where(&QuestState::status, QuestStatus::Completed))
        if (!row->questRef->stopProgressOnComplete) UpdateProgress(row);
}

void QuestRules::Settle(Ref<QuestPoolRef> pool) {
    for (const QuestId id : GetQuestsOfPool(pool)) {
        const Row row = _quests.Get(id);
        if (IsInProgress(id)) TryComplete(row);
        if (_rules.taskRules.IsCompleted(row->removeTask)) TryAutoclaim(row);
    }
}

void QuestRules::RemoveOldQuests() {
    for (const Row& row : _quests.All()) {
        if (!_rules.taskRules.IsCompleted(row->removeTask)) continue;
        TryAutoclaim(row);
        _quests.Remove(row.id());
    }
}

void QuestRules::TryAutoclaim(const Row& row) {
    if (row->questRef->autoclaimOnRemove && IsCompleted(row.id())) Claim(row.id());
}

void QuestRules::AddNewQuests(Ref<QuestPoolRef> pool) {
    int32_t room =
        pool->maxQuestsCount < 1 ? pool->quests.Count() : pool->maxQuestsCount - GetQuestsOfPool(pool).Count();
    for (const Ref<QuestRef> quest : pool->quests)
        if (room > 0) room -= TryAddQuest(quest);
}

bool QuestRules::TryAddQuest(Ref<QuestRef> quest) {
    if (GetQuestId(quest) || !_rules.conditionRules.IsMet(quest->activateCondition)) return false;
    const TaskRules& tasks = _rules.taskRules;
    std::shared_ptr<Task> removeTask = tasks.Start(quest->removeTask);
    // Such a quest would be removed and added again in every pass.
    if (tasks.IsCompleted(removeTask)) return false;
    Row row = _quests.GetOrAdd(&QuestState::questRef, quest);
    row.Set(&QuestState::status, QuestStatus::Pending);
    row.Set(&QuestState::progressTargetValue, TaskRules::GetRequiredDelta(quest->completeTask));
    row.Set(&QuestState::startTask, tasks.Start(quest->startTask));
    row.Set(&QuestState::expireTask, tasks.Start(quest->expireTask));
    row.Set(&QuestState::removeTask, std::move(removeTask));
    return true;
}

void QuestRules::ProcessStartedQuest(Row row) {
    if (_rules.taskRules.IsCompleted(row->expireTask)) return row.Set(&QuestState::status, QuestStatus::Expired);
    UpdateProgress(row);
    TryComplete(row);
}

void QuestRules::TryComplete(Row row) {
    if (!_rules.taskRules.IsCompleted(row->completeTask)) return;
    row.Set(&QuestState::status, QuestStatus::Completed);
    Increase(_trackers.GetOrAdd(&QuestTrackerState::questRef, row->questRef), &QuestTrackerState::timesCompleted);
    _rules.analytics->LogQuestCompleted(row->questRef);
}

void QuestRules::UpdateProgress(Row row) {
    if (!row->completeTask) return;
    const TaskProgress progress = _rules.taskRules.GetProgress(*row->completeTask);
    row.Set(&QuestState::progressCurrentValue, progress.currentValue);
    row.Set(&QuestState::progressTargetValue, progress.targetValue);
}

} // namespace Kvd::Quests::Rules
