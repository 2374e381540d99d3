#pragma once
#include "ExchangeEvents/ExchangeEventsModel.h"
#include "Records/GameConfig.h"
#include "Rules/MetaServices.h"
#include "Screens/ExchangeEvents/ShowExchangeEventDialogs.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Shell/Navigation/IdleCheck.h"
#include "Shell/Navigation/Invitations.h"

namespace Kvd::ExchangeEvents::Presentation {

// Shows, one at a time, what ended events have paid, and then the last call or the popup of each running event.
class ExchangeEventsService final : public IExecuteMetaService, public ITearDownMetaService {
public:
    ExchangeEventsService(Ref<GameConfigRef> config, std::shared_ptr<ExchangeEventsModel> model,
        std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, std::shared_ptr<MetaNavigator> navigator,
        std::shared_ptr<INavigationInteractor> navigation, std::shared_ptr<Invitations> invitations,
        ShowExchangeEventLastCall showLastCall, ShowExchangeEventPopup showPopup, ShowExchangeEventEnd showEnd,
        ShowGenericReward showReward, ShowExchangeEvent showWindow)
        : _config(config->exchangeEventsCommonConfigRef), _model(std::move(model)), _idle(std::move(root), navigator),
          _navigator(std::move(navigator)), _navigation(std::move(navigation)), _invitations(std::move(invitations)),
          _showLastCall(std::move(showLastCall)), _showPopup(std::move(showPopup)), _showEnd(std::move(showEnd)),
          _showReward(std::move(showReward)), _showWindow(std::move(showWindow)) {}

    void Execute() override {
        if (_idle.IsDue(!_isShowing && MayAnnounce(*_navigator, *_navigation))) ShowPending().Detach();
    }
    // Ends a running sequence without recording anything further, and closes its dialog.
    void TearDown() override {
        _tasks.End();
        _lifetime.Cancel();
    }
    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> ShowPending();
    Async<> ShowEnd(ExchangeEventCompleteReportId id) const;
    Async<> ShowLastCall(ExchangeEventId id) const;

    Ref<ExchangeEventsCommonConfigRef> _config;
    std::shared_ptr<ExchangeEventsModel> _model;
    IdleCheck _idle;
    std::shared_ptr<MetaNavigator> _navigator;
    std::shared_ptr<INavigationInteractor> _navigation;
    std::shared_ptr<Invitations> _invitations;
    ShowExchangeEventLastCall _showLastCall;
    ShowExchangeEventPopup _showPopup;
    ShowExchangeEventEnd _showEnd;
    ShowGenericReward _showReward;
    ShowExchangeEvent _showWindow;
    CancellationSource _lifetime;
    bool _isShowing = false;
    mutable TaskScope _tasks;
};

} // namespace Kvd::ExchangeEvents::Presentation
