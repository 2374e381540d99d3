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
        _idle.TryOpen(VisitTurn::Payment, [this] {
            if (!_model->rules.HasExpiredChallenges()) return false;
            const InventoryGiveReport report = _model->ClaimExpiredChallenges();
            if (report.IsEmpty()) return false;
            _showReward(_config->lidChallengeExpiredRewards, report).Detach();
            return true;
        });
    }

private:
    std::shared_ptr<ChallengeModel> _model;
    IdleCheck _idle;
    ShowGenericReward _showReward;
    Ref<ChallengeFeatureConfigRef> _config;
};

} // namespace Kvd::Challenge::Presentation
