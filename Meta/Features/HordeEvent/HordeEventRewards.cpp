#include "Current/HordeEvents.h"
#include "Diagnostics/Log.h"
#include "HordeEvent/HordeEventRules.h"
#include "Records/HordeEvents.h"
#include "Text/AnyText.h"
#include "Text/Format.h"

namespace Kvd::Features::HordeEvent::Rules {

HordeEventMilestoneRefId HordeEventRules::GetCurrentMilestone(HordeEventId id) const {
    const auto& milestones = GetEventRef(id)->milestones;
    const int32_t total = GetTotalProgress(id);
    if (milestones.IsEmpty())
        throw InvalidOperationException(Format(
            "No suitable milestone found for event {0} {1} at {2} points", id.id, ToText(*GetEventRef(id)), total));
    int32_t index = 0;
    while (index + 1 < milestones.Count() && milestones[index]->targetProgress < total) index++;
    return {id, index};
}

int32_t HordeEventRules::GetPreviousMilestoneTargetProgress(HordeEventMilestoneRefId id) const {
    return id.index == 0 ? 0 : GetMilestoneTargetProgress({id.eventId, id.index - 1});
}

int32_t HordeEventRules::GetNextMilestoneTargetProgress(HordeEventMilestoneRefId id) const {
    return id.index + 1 < GetEventRef(id.eventId)->milestones.Count()
               ? GetMilestoneTargetProgress({id.eventId, id.index + 1})
               : 0;
}

const InventoryRewards& HordeEventRules::GetInventoryRewards(HordeEventRewardId id) const {
    const HordeEventMilestoneRef& milestone = *GetMilestoneRef(id.milestoneId);
    return id.isPremium ? milestone.premiumRewards : milestone.commonRewards;
}

Tracked<HordeEventMilestoneState> HordeEventRules::FindClaims(HordeEventMilestoneRefId id) const {
    const Ref<HordeEventMilestoneRef> milestone = GetMilestoneRef(id);
    return _claims.Find([=](const HordeEventMilestoneState& row) {
        return row.milestoneRef == milestone && row.eventId == id.eventId;
    });
}

bool HordeEventRules::IsMilestoneRewardClaimed(HordeEventRewardId id) const {
    const auto claims = FindClaims(id.milestoneId);
    return claims && (id.isPremium ? claims->premiumRewardClaimed : claims->commonRewardClaimed);
}

ClaimMilestoneRewardErrorCode HordeEventRules::GetClaimMilestoneRewardError(HordeEventRewardId id) const {
    using enum ClaimMilestoneRewardErrorCode;
    if (id.isPremium && !IsPremiumPurchased(id.milestoneId)) return PremiumNotPurchased;
    if (IsMilestoneRewardClaimed(id)) return AlreadyClaimed;
    return IsMilestoneReached(id.milestoneId) ? Ok : NotEnoughPoints;
}

List<HordeEventRewardId> HordeEventRules::GetAllClaimableMilestoneRewards(HordeEventId id) const {
    List<HordeEventRewardId> rewards;
    for (const HordeEventMilestoneRefId milestone : GetMilestones(id))
        for (const bool isPremium : {false, true})
            if (CanClaimMilestoneReward({milestone, isPremium})) rewards.Add({milestone, isPremium});
    return rewards;
}

void HordeEventRules::SetClaimed(HordeEventRewardId id) {
    Tracked<HordeEventMilestoneState> claims = FindClaims(id.milestoneId);
    if (!claims) {
        claims = _claims.Add();
        claims.Set(&HordeEventMilestoneState::milestoneRef, GetMilestoneRef(id.milestoneId));
        claims.Set(&HordeEventMilestoneState::eventId, id.milestoneId.eventId);
    }
    claims.Set(
        id.isPremium ? &HordeEventMilestoneState::premiumRewardClaimed : &HordeEventMilestoneState::commonRewardClaimed,
        true);
}

InventoryGiveReport HordeEventRules::ClaimMilestoneReward(HordeEventRewardId id) {
    const auto [eventId, index] = id.milestoneId;
    const Ref<HordeEventMilestoneRef> milestone = GetMilestoneRef(id.milestoneId);
    if (const auto error = GetClaimMilestoneRewardError(id); error != ClaimMilestoneRewardErrorCode::Ok)
        throw InvalidOperationException(Format(
            "Failed to claim milestone {0} {1} reward with error code {2}", index, ToText(*milestone), Any(error)));

    if (!FindClaims(id.milestoneId)) _rules.analytics->LogHordeMilestone(GetEventRef(eventId), milestone, index);
    SetClaimed(id);
    InventoryGiveReport report = _rules.inventory.Give(GetInventoryRewards(id));
    const EcoSource source = id.isPremium ? EcoSource::PremiumBattlepassReward : EcoSource::BattlepassReward;
    _rules.analytics->StartEcoTransaction(source)->LogEventItemsReceived(
        report.ToInventoryRewards(), index, id.isPremium);
    return report;
}

InventoryGiveReport HordeEventRules::ClaimAllMilestoneRewards(HordeEventId id) {
    InventoryGiveReport report;
    for (const HordeEventRewardId reward : GetAllClaimableMilestoneRewards(id))
        report.Add(ClaimMilestoneReward(reward));
    return report;
}

Ref<HordeEventRewardRef> HordeEventRules::GetHordeEventRewardRef(HordeEventId id, int64_t rank) const {
    for (const Ref<HordeEventRewardRef> band : GetEventRef(id)->eventRewards)
        if (band->startRank <= rank && rank <= band->endRank) return band;
    return nullptr;
}

const InventoryRewards& HordeEventRules::GetRewardForEvent(HordeEventId id, int64_t rank) const {
    const Ref<HordeEventRewardRef> band = GetHordeEventRewardRef(id, rank);
    return band ? band->rewards : InventoryRewards::Empty;
}

const InventoryRewards& HordeEventRules::GetFinalRewardForEvent(HordeEventId id) const {
    const std::optional<int64_t> rank = GetFinalRank(id);
    return rank ? GetRewardForEvent(id, *rank) : InventoryRewards::Empty;
}

CanClaimHordeEventRewardErrorCode HordeEventRules::CanClaimHordeEventReward(HordeEventId id) const {
    using enum CanClaimHordeEventRewardErrorCode;
    const Row row = _events.Find(id);
    if (!row) return EventNotActive;
    if (!IsInLastCallState(id)) return EventNotInLastCallState;
    if (row->isRewardForEventClaimed) return AlreadyClaimed;
    return row->finalRankInLeaderboard ? None : RewardNotCalculatedYet;
}

InventoryGiveReport HordeEventRules::ClaimRewardForEvent(HordeEventId id) {
    const Ref<HordeEventRef> event = GetEventRef(id);
    if (const auto error = CanClaimHordeEventReward(id); error != CanClaimHordeEventRewardErrorCode::None)
        throw InvalidOperationException(
            Format("Can't claim reward for event {0}, errorCode = '{1}'", event->id, Any(error)));
    InventoryGiveReport report = _rules.inventory.Give(GetFinalRewardForEvent(id));
    _events.Get(id).Set(&HordeEventState::isRewardForEventClaimed, true);
    _rules.analytics->StartEcoTransaction(EcoSource::Horde_Event)
        ->LogItemsReceived(report.ToInventoryRewards().AsDictionary(), event);
    _rules.analytics->LogEventLeaderboard(event, _leaderboards.GetSegmentationForLeaderboard(event->leaderboardRef), id,
        GetTotalProgress(id), GetFinalRank(id).value_or(0));
    return report;
}

void HordeEventRules::AccumulateRewardForEvent(HordeEventId id, int64_t rank) {
    if (Row row = _events.Find(id)) row.Set(&HordeEventState::finalRankInLeaderboard, rank);
}

// A purchase may be confirmed after the event has ended; the rest of its reward must still be given.
void HordeEventRules::GivePremium(const HordeEventPremiumRef& premium, int64_t count, InventoryGiveReporter& reporter) {
    Row row = _events.Find(&HordeEventState::eventRef, premium.eventRef);
    if (!row) return LOG(Error, "{0} gives nothing: its event is over", premium.id);
    row.Set(&HordeEventState::premiumPurchased, true);
    reporter.WillGive(&premium, count);
}

} // namespace Kvd::Features::HordeEvent::Rules
