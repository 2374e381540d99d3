#pragma once
#include "HordeEvent/HordeEventModel.h"
#include "Rules/MetaServices.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Screens/HordeEvent/ShowHordeEventDialogs.h"
#include "Server/ServerNotifications/ServerNotifications.h"
#include "Shell/Navigation/IdleCheck.h"
#include "Shell/Navigation/Invitations.h"

namespace Kvd::Features::HordeEvent::Presentation {

// Shows, one at a time, what ended events have paid, and then the start or the last call of each running event. What
// was shown is recorded only after its dialog has closed, so an interrupted dialog comes again.
class HordeEventService final : public IExecuteMetaService, public ITearDownMetaService {
public:
    using Notifications = Kvd::ServerNotifications::Model::ServerNotifications;

    HordeEventService(std::shared_ptr<HordeEventModel> model, std::shared_ptr<Ibo::UI::Root::IRootViewModel> root,
        std::shared_ptr<INavigationInteractor> navigation, std::shared_ptr<MetaNavigator> navigator,
        std::shared_ptr<Invitations> invitations, std::shared_ptr<Notifications> notifications,
        ShowHordeEventLastCall showLastCall, ShowHordeEventPointsExchangeResult showExchangeResult,
        ShowHordeEventRewardClaimed showRewardClaimed, ShowHordeEventStartPopup showStartPopup,
        ShowGenericReward showReward, Ref<HordeEventWindowConfigRef> config)
        : _model(std::move(model)), _idle(std::move(root), navigator), _navigation(std::move(navigation)),
          _navigator(std::move(navigator)), _invitations(std::move(invitations)),
          _notifications(std::move(notifications)), _showLastCall(std::move(showLastCall)),
          _showExchangeResult(std::move(showExchangeResult)), _showRewardClaimed(std::move(showRewardClaimed)),
          _showStartPopup(std::move(showStartPopup)), _showReward(std::move(showReward)), _config(config) {}

    void Execute() override {
        if (_idle.IsDue(!_isShowing && MayAnnounce(*_navigator, *_navigation))) ShowPending().Detach();
    }
    void TearDown() override { _tasks.End(); }
    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> ShowPending();
    // Shows all that an ended event has paid on one card.
    Async<> ShowReports();
    Async<> ShowReport(HordeEventCompleteReportId id);
    bool MayShowStatus(HordeEventId id) const;
    Async<> ShowStatus(HordeEventId id);

    std::shared_ptr<HordeEventModel> _model;
    IdleCheck _idle;
    std::shared_ptr<INavigationInteractor> _navigation;
    std::shared_ptr<MetaNavigator> _navigator;
    std::shared_ptr<Invitations> _invitations;
    std::shared_ptr<Notifications> _notifications;
    ShowHordeEventLastCall _showLastCall;
    ShowHordeEventPointsExchangeResult _showExchangeResult;
    ShowHordeEventRewardClaimed _showRewardClaimed;
    ShowHordeEventStartPopup _showStartPopup;
    ShowGenericReward _showReward;
    Ref<HordeEventWindowConfigRef> _config;
    bool _isShowing = false;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Features::HordeEvent::Presentation
