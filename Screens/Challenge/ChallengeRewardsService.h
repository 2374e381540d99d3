/*
 * Runs as a meta service that settles expired challenges when the player is idle. Execute checks
 * the idle state and the rules, claims through the model, then hands the resulting report to the
 * reward window.
 */
#pragma once
#include "Challenge/ChallengeModel.h"
#include "Records/GameConfig.h"
#include "Rules/MetaServices.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Shell/Navigation/IdleCheck.h"

namespace Kvd::Challenge::Presentation {

// Pays and shows what the player left unclaimed in expired challenges.
class ChallengeRewardsService final : public IExecuteMetaService {
public:
    ChallengeRewardsService(std::shared_ptr<ChallengeModel> model, std::shared_ptr<Ibo::UI::Root::IRootViewModel> root,
        std::shared_ptr<MetaNavigator> navigator, ShowGenericReward showReward, Ref<GameConfigRef> config)
        : _model(std::move(model)), _idle(std::move(root), std::move(navigator)), _showReward(std::move(showReward)),
          _config(config->challengeFeatureConfigRef) {}

    void Execute() override {
        // Both tests come before the claim because claiming changes the model. A claim that is put
        // off here is left for a later Execute.
        if (!_idle.IsDue() || !_model->rules.HasExpiredChallenges()) return;
        const InventoryGiveReport report = _model->ClaimExpiredChallenges();
        // An empty report opens no window. Detach lets Execute return without waiting for the
        // player.
        if (!report.IsEmpty()) _showReward(_config->lidChallengeExpiredRewards, report).Detach();
    }

private:
    std::shared_ptr<ChallengeModel> _model;
    IdleCheck _idle;
    ShowGenericReward _showReward;
    Ref<ChallengeFeatureConfigRef> _config;
};

} // namespace Kvd::Challenge::Presentation
