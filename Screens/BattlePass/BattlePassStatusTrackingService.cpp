#include "Screens/BattlePass/BattlePassStatusTrackingService.h"

namespace Kvd::BattlePass::Presentation {

namespace {

// Nobody is invited to a season that ends sooner.
const TimeSpan WorthAnnouncing = 3 * TimeSpan::Day;

} // namespace

// A season that has ended comes before the next one. Later dialogs lie above earlier ones, so the player sees the
// rewards, then the farewell.
void BattlePassStatusTrackingService::Execute() {
    const BattlePassRules& rules = _model->rules;
    if (!_idle.IsDue(!rules.GetCompleteBattlePassIds().IsEmpty())) return;
    for (const BattlePassCompleteId id : rules.GetCompleteBattlePassIds()) {
        _idle.TakeVisit();
        if (!rules.GetReport(id).IsEmpty()) _showReward(_config->lidRewardsTitle, rules.GetReport(id)).Detach();
        _showExpired(rules.GetBattlePassRef(id), {}).Detach();
        return _model->ClaimBattlePassComplete(id);
    }
    for (const BattlePassId id : rules.GetActiveBattlePassIds()) {
        if (rules.IsStartupDialogShown(id)) continue;
        _model->SetStartupDialogIsShown(id);
        // The command also updates the rules, which may find that the season has ended.
        if (!rules.GetActiveBattlePassIds().Contains(id)) return;
        if (rules.GetTimeLeftUntilExpire(id) < WorthAnnouncing) continue;
        _idle.TakeVisit();
        return _showIntro(id, {}).Detach();
    }
}

} // namespace Kvd::BattlePass::Presentation
