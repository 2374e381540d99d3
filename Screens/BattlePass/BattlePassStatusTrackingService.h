/*
 * Runs as a service that waits for an idle moment, then either settles an ended season or
 * introduces active ones. Execute starts the windows detached and returns, so ShowEnd goes on by
 * itself across its awaits.
 */
#pragma once
#include "Records/GameConfig.h"
#include "Rules/MetaServices.h"
#include "Screens/BattlePass/BattlePassAnnouncements.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Shell/Navigation/IdleCheck.h"
#include "Shell/Navigation/Invitations.h"

namespace Kvd::BattlePass::Presentation {

// Shows the end of a season with what that has paid, and announces each new season once.
class BattlePassStatusTrackingService final : public IExecuteMetaService {
public:
    BattlePassStatusTrackingService(std::shared_ptr<BattlePassModel> model,
        std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, std::shared_ptr<MetaNavigator> navigator,
        std::shared_ptr<Invitations> invitations, ShowGenericReward showReward, ShowBattlePassIntroWindow showIntro,
        ShowBattlePassExpiredWindow showExpired, Ref<GameConfigRef> config)
        : _model(std::move(model)), _idle(std::move(root), std::move(navigator)), _invitations(std::move(invitations)),
          _showReward(std::move(showReward)), _showIntro(std::move(showIntro)), _showExpired(std::move(showExpired)),
          _config(config->battlePassFeatureConfig) {}

    // Does nothing until _idle is due, and returns after starting on the first ended season, so
    // introductions wait for a later call.
    void Execute() override;
    TaskScope& GetTaskScope() const { return _tasks; }

private:
    // Reads the record and the report, then claims before the first await, so the claim does not
    // depend on the player closing a window.
    Async<> ShowEnd(BattlePassCompleteId id) const;

    std::shared_ptr<BattlePassModel> _model;
    IdleCheck _idle;
    std::shared_ptr<Invitations> _invitations;
    ShowGenericReward _showReward;
    ShowBattlePassIntroWindow _showIntro;
    ShowBattlePassExpiredWindow _showExpired;
    Ref<BattlePassFeatureConfigRef> _config;
    // Mutable because the const GetTaskScope hands out a non-const reference.
    mutable TaskScope _tasks;
};

} // namespace Kvd::BattlePass::Presentation
