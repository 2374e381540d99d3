#include "Screens/BattlePass/BattlePassStatusTrackingService.h"

namespace Kvd::BattlePass::Presentation {

namespace {

// Nobody is invited to a season that ends sooner.
const TimeSpan WorthAnnouncing = 3 * TimeSpan::Day;

} // namespace

// A season that has ended comes before the next one. Later dialogs lie above earlier ones, so the player sees the
// rewards, then the farewell.
void BattlePassStatusTrackingService::Execute() {
    const bool hasPaid = !_model->rules.GetCompleteBattlePassIds().IsEmpty();
    _idle.TryOpen(hasPaid ? VisitTurn::Payment : VisitTurn::Announcement, [this] { return OpenNext(); });
}

bool BattlePassStatusTrackingService::OpenNext() {
    const BattlePassRules& rules = _model->rules;
    for (const BattlePassCompleteId id : rules.GetCompleteBattlePassIds()) {
        if (!rules.GetReport(id).IsEmpty()) _showReward(_config->lidRewardsTitle, rules.GetReport(id)).Detach();
        _showExpired(rules.GetBattlePassRef(id), {}).Detach();
        _model->ClaimBattlePassComplete(id);
        return true;
    }
    for (const BattlePassId id : rules.GetActiveBattlePassIds()) {
        if (rules.IsStartupDialogShown(id)) continue;
        _model->SetStartupDialogIsShown(id);
        // The command also updates the rules, which may find that the season has ended.
        if (!rules.GetActiveBattlePassIds().Contains(id)) return false;
        if (rules.GetTimeLeftUntilExpire(id) < WorthAnnouncing) continue;
        _showIntro(id, {}).Detach();
        return true;
    }
    return false;
}

} // namespace Kvd::BattlePass::Presentation
