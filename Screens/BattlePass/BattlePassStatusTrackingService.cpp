#include "Screens/BattlePass/BattlePassStatusTrackingService.h"

namespace Kvd::BattlePass::Presentation {

// Later dialogs lie above earlier ones, so the player sees the rewards, then the farewell, then the new season.
void BattlePassStatusTrackingService::Execute() {
    if (!_idle.IsDue()) return;
    const BattlePassRules& rules = _model->rules;
    for (const BattlePassId id : rules.GetActiveBattlePassIds()) {
        if (rules.IsStartupDialogShown(id)) continue;
        _model->SetStartupDialogIsShown(id);
        // The command also updates the rules, which may find that the season has ended.
        if (rules.GetActiveBattlePassIds().Contains(id)) _showIntro(id, {}).Detach();
    }
    for (const BattlePassCompleteId id : rules.GetCompleteBattlePassIds()) {
        if (!rules.GetReport(id).IsEmpty()) _showReward(_config->lidRewardsTitle, rules.GetReport(id)).Detach();
        _showExpired(rules.GetBattlePassRef(id), {}).Detach();
        _model->ClaimBattlePassComplete(id);
    }
}

} // namespace Kvd::BattlePass::Presentation
