#include "Screens/BattlePass/BattlePassStatusTrackingService.h"

namespace Kvd::BattlePass::Presentation {

// A season that has ended comes before the next one.
void BattlePassStatusTrackingService::Execute() {
    if (!_idle.IsDue()) return;
    const BattlePassRules& rules = _model->rules;
    if (const auto ended = rules.GetCompleteBattlePassIds(); !ended.IsEmpty()) return ShowEnd(ended[0]).Detach();
    for (const BattlePassId id : rules.GetActiveBattlePassIds()) {
        if (rules.IsStartupDialogShown(id) || !_invitations->TryOpen()) continue;
        _model->SetStartupDialogIsShown(id);
        // The command also updates the rules, which may find that the season has ended.
        if (rules.GetActiveBattlePassIds().Contains(id)) _showIntro(id, {}).Detach();
    }
}

Async<> BattlePassStatusTrackingService::ShowEnd(BattlePassCompleteId id) const {
    const Ref<BattlePassRef> season = _model->rules.GetBattlePassRef(id);
    const auto report = _model->rules.GetReport(id);
    _model->ClaimBattlePassComplete(id);
    co_await _showExpired(season, {});
    if (!report->IsEmpty()) co_await _showReward(_config->lidRewardsTitle, *report);
}

} // namespace Kvd::BattlePass::Presentation
