/*
 * Claims the rewards of all expired trials chapters in one go and shows them in a single reward
 * window. Execute tests the conditions first, then claims on the model, and opens the window only
 * for a report that has something in it.
 */
#pragma once
#include "Records/GameConfig.h"
#include "Rules/MetaServices.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Shell/Navigation/IdleCheck.h"
#include "Trials/TrialsModel.h"

namespace Kvd::Features::Trials::Presentation {

// Pays and shows what the player left unclaimed in the chapters of past periods.
class TrialsStatusTrackingService final : public IExecuteMetaService {
public:
    TrialsStatusTrackingService(std::shared_ptr<MetaNavigator> navigator,
        std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, std::shared_ptr<TrialsModel> model,
        ShowGenericReward showReward, Ref<GameConfigRef> config)
        : _idle(std::move(root), std::move(navigator)), _model(std::move(model)), _showReward(std::move(showReward)),
          _config(config->trialsFeatureConfig) {}

    void Execute() override {
        // When one of these tests stops the call, nothing has been claimed yet, so the expired
        // chapters stay as they are for a later call.
        if (!_idle.IsDue() || !_model->rules.IsFeatureAvailable() || !_model->rules.HasExpiredChapters()) return;
        const InventoryGiveReport report = _model->ClaimExpiredChapters();
        // The claim is already made here; the window only shows it and is not waited for.
        if (!report.IsEmpty()) _showReward(_config->lidAutoClaimExpired, report).Detach();
    }

private:
    IdleCheck _idle;
    std::shared_ptr<TrialsModel> _model;
    ShowGenericReward _showReward;
    Ref<TrialsFeatureConfigRef> _config;
};

} // namespace Kvd::Features::Trials::Presentation
