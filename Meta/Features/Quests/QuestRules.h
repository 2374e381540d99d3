#pragma once
#include "Current/Quests.h"
#include "Records/Quests.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"

namespace Kvd::Quests::Rules {

enum class QuestClaimErrorCode : int32_t { None, NotCompleted };
DESCRIBED(QuestClaimErrorCode)

// Progress of a quest, already divided for display.
struct QuestProgress {
    int64_t currentValue = 0, targetValue = 0;
};

struct ClaimResult {
    InventoryGiveReport report;
};
DESCRIBED(ClaimResult)

// The life cycle of quests: added by their pool, started, completed or expired, claimed, and removed, after which they
// may be added again.
class QuestRules final : public IUpdateRules {
public:
    explicit QuestRules(PlayRules& rules);

    bool IsFeatureAvailable() const;
    List<QuestId> GetQuests() const { return IdsOf(_quests.All()); }
    std::optional<QuestId> GetQuestId(Ref<QuestRef> quest) const;
    bool Exists(QuestId id) const { return bool(_quests.Find(id)); }
    Ref<QuestRef> GetQuestRef(QuestId id) const { return _quests.Get(id)->questRef; }
    Ref<CallToActionRef> GetCallToActionRef(QuestId id) const { return GetQuestRef(id)->actionRef; }
    QuestProgress GetQuestProgress(QuestId id) const;
    InventoryRewards GetRewards(QuestId id) const;
    QuestClaimErrorCode CanClaim(QuestId id) const {
        return IsCompleted(id) ? QuestClaimErrorCode::None : QuestClaimErrorCode::NotCompleted;
    }

    QuestStatus GetStatus(QuestId id) const { return _quests.Get(id)->status; }
    bool IsInPending(QuestId id) const { return GetStatus(id) == QuestStatus::Pending; }
    bool IsInProgress(QuestId id) const { return GetStatus(id) == QuestStatus::Started; }
    bool IsCompleted(QuestId id) const { return GetStatus(id) == QuestStatus::Completed; }
    bool IsClaimed(QuestId id) const { return GetStatus(id) == QuestStatus::Claimed; }
    bool IsExpired(QuestId id) const { return GetStatus(id) == QuestStatus::Expired; }
    // Returns how often the quest was completed or claimed. The counts outlive the quest's row.
    int32_t GetTimesCompleted(Ref<QuestRef> quest) const {
        return _trackers.GetOrDefault(&QuestTrackerState::questRef, quest).timesCompleted;
    }
    int32_t GetTimesClaimed(Ref<QuestRef> quest) const {
        return _trackers.GetOrDefault(&QuestTrackerState::questRef, quest).timesClaimed;
    }

    // Only pending quests have a start time, and only the others an expire and a remove time.
    std::optional<DateTime> GetQuestStartTime(QuestId id) const;
    std::optional<DateTime> GetQuestExpireTime(QuestId id) const;
    std::optional<DateTime> GetQuestRemoveTime(QuestId id) const;

    const List<Ref<QuestPoolRef>>& GetQuestPools() const { return _rules.reference->GetAll<QuestPoolRef>(); }
    const List<Ref<QuestPoolsGroupRef>>& GetPoolGroups() const {
        return _rules.reference->GetAll<QuestPoolsGroupRef>();
    }
    static const List<Ref<QuestPoolRef>>& GetPoolsOfGroup(Ref<QuestPoolsGroupRef> group) { return group->pools; }
    List<QuestId> GetQuestsOfPool(Ref<QuestPoolRef> pool) const;
    // The earliest time among the pool's quests.
    std::optional<DateTime> GetPoolStartTime(Ref<QuestPoolRef> pool) const {
        return Earliest(pool, &QuestRules::GetQuestStartTime);
    }
    std::optional<DateTime> GetPoolExpireTime(Ref<QuestPoolRef> pool) const {
        return Earliest(pool, &QuestRules::GetQuestExpireTime);
    }
    std::optional<DateTime> GetPoolRemoveTime(Ref<QuestPoolRef> pool) const {
        return Earliest(pool, &QuestRules::GetQuestRemoveTime);
    }
    // Returns the time until the pool starts, which is negative once that time has passed.
    std::optional<TimeSpan> GetTimeLeftUntilPoolStart(Ref<QuestPoolRef> pool) const {
        return Until(GetPoolStartTime(pool));
    }
    std::optional<TimeSpan> GetTimeLeftUntilPoolExpire(Ref<QuestPoolRef> pool) const {
        return Until(GetPoolExpireTime(pool));
    }
    std::optional<TimeSpan> GetTimeLeftUntilPoolRemove(Ref<QuestPoolRef> pool) const {
        return Until(GetPoolRemoveTime(pool));
    }

    // Throws unless the quest is completed.
    ClaimResult Claim(QuestId id);
    // Completes the quests of a pool that are done, and claims those that are due to be removed and claimed by then.
    // The next update would do so after the end of the event that the pool belongs to.
    void Settle(Ref<QuestPoolRef> pool);

private:
    using Row = Tracked<QuestState>;

    void Update() override;

    std::optional<DateTime> Earliest(
        Ref<QuestPoolRef> pool, std::optional<DateTime> (QuestRules::*timeOf)(QuestId) const) const;
    std::optional<TimeSpan> Until(std::optional<DateTime> time) const {
        return time ? std::optional(*time - _rules.utcTime()) : std::nullopt;
    }
    void RemoveOldQuests();
    void TryAutoclaim(const Row& row);
    void AddNewQuests(Ref<QuestPoolRef> pool);
    bool TryAddQuest(Ref<QuestRef> quest);
    void ProcessStartedQuest(Row row);
    void TryComplete(Row row);
    void UpdateProgress(Row row);

    PlayRules& _rules;
    TrackedTable<QuestState> _quests;
    TrackedTable<QuestTrackerState> _trackers;
};

} // namespace Kvd::Quests::Rules

using Kvd::Quests::Rules::ClaimResult;
using Kvd::Quests::Rules::QuestClaimErrorCode;
using Kvd::Quests::Rules::QuestProgress;
using Kvd::Quests::Rules::QuestRules;
using Kvd::Quests::Rules::QuestStatus;
