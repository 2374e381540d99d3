#pragma once
#include "Current/ExchangeEvents.h"
#include "Records/ExchangeEvents.h"
#include "Records/FeatureConditions.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"

namespace Kvd::ExchangeEvents::Rules {

// Events whose quests earn a currency for a store of their own. After the active phase comes a last call; the end
// converts the leftover currency and pays the completed chests.
class ExchangeEventsRules final : public IUpdateRules {
public:
    explicit ExchangeEventsRules(PlayRules& rules);

    List<ExchangeEventId> GetAllEvents() const { return IdsOf(_events.All()); }
    std::optional<ExchangeEventId> GetExchangeEventId(Ref<ExchangeEventRef> event) const;
    // Returns whether any event, running or not, uses the pool.
    bool IsExchangeEventQuestPool(Ref<QuestPoolRef> pool) const;

    // Returns the event's status. The id may be that of an event that has ended, which counts as inactive.
    ExchangeEventStatus GetStatus(ExchangeEventId id) const {
        return _events.Find(id) ? _events.Get(id)->status : ExchangeEventStatus::Inactive;
    }
    ExchangeEventStatus GetStatus(Ref<ExchangeEventRef> event) const {
        return _events.GetOrDefault(&ExchangeEventState::eventRef, event).status;
    }
    bool IsActive(ExchangeEventId id) const { return GetStatus(id) == ExchangeEventStatus::Active; }
    bool IsLastCall(ExchangeEventId id) const { return GetStatus(id) == ExchangeEventStatus::LastCall; }
    bool IsInactive(ExchangeEventId id) const { return GetStatus(id) == ExchangeEventStatus::Inactive; }
    bool CanShowPopup(ExchangeEventId id) const;
    // The progress of the active phase and of the last call; none outside that phase.
    std::optional<TaskProgress> GetCompleteStatusTaskProgress(ExchangeEventId id) const {
        return GetPhaseProgress(id, ExchangeEventStatus::Active);
    }
    std::optional<TaskProgress> GetLastCallStatusTaskProgress(ExchangeEventId id) const {
        return GetPhaseProgress(id, ExchangeEventStatus::LastCall);
    }

    // Returns properties of a running event; throws for one that has ended.
    Ref<ExchangeEventRef> GetExchangeEventRef(ExchangeEventId id) const { return _events.Get(id)->eventRef; }
    bool IsStatusShown(ExchangeEventId id) const { return _events.Get(id)->isStatusClaimed; }
    int64_t GetExchangeCurrencyCount(ExchangeEventId id) const;
    const List<Ref<QuestPoolRef>>& GetQuestPools(ExchangeEventId id) const {
        return GetExchangeEventRef(id)->questPoolRefs;
    }
    Ref<QuestPoolRef> GetChestsQuestPool(ExchangeEventId id) const {
        return GetExchangeEventRef(id)->chestsQuestPoolRef;
    }

    // What the end of an event paid, kept until it was shown.
    List<ExchangeEventCompleteReportId> GetCompleteReportIds() const { return IdsOf(_reports.All()); }
    const InventoryGiveReport& GetCompleteReport(ExchangeEventCompleteReportId id) const {
        return *_reports.Get(id)->report;
    }

    // The commands throw when they come out of turn.
    void OnPopupShown(ExchangeEventId id);
    void MarkStatusAsShown(ExchangeEventId id);
    void ClaimCompleteRewardsReport(ExchangeEventCompleteReportId id);

private:
    using Row = Tracked<ExchangeEventState>;

    void Update() override;

    std::optional<TaskProgress> GetPhaseProgress(ExchangeEventId id, ExchangeEventStatus phase) const;
    void TryStartEvent(Ref<ExchangeEventRef> event);
    void ProcessEvent(Row row);
    void DeactivateEvent(const Row& row);

    PlayRules& _rules;
    TrackedTable<ExchangeEventState> _events;
    TrackedTable<ExchangeEventCompleteReportState> _reports;
};

} // namespace Kvd::ExchangeEvents::Rules

using Kvd::ExchangeEvents::Rules::ExchangeEventsRules;
