#include "Feedback/NetPromoterScoreModel.h"
#include "Rules/ClientGameAnalytics.h"
#include "Rules/MetaScopeEntry.h"
#include "Rules/MetaServices.h"
#include "Shell/Navigation/IdleCheck.h"
#include "Shell/Navigation/Invitations.h"
#include "Shell/Navigation/NavigationInteractor.h"

namespace Kvd::NetPromoterScore {

// Asks how likely the player is to recommend the game.
class NetPromoterScoreWindowViewModel final : public Ibo::UI::RootDialog<>, public Ibo::UI::ICustomBackButtonHandler {
public:
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }
    bool OnBackButtonPressed() override {
        OnCloseRequest();
        return true;
    }

    int32_t ratingResult() const { return static_cast<int32_t>(std::lrint(userRating)); }
    bool isActiveRateButton() const { return ratingResult() > 0; }
    void OnRateRequest() {
        isSucceeded = true;
        OnCloseRequest();
    }
    void OnCloseRequest() {
        closedByUser = true;
        Close();
    }

    float userRating = 0;
    bool closedByUser = false, isSucceeded = false;
};
DESCRIBED(NetPromoterScoreWindowViewModel)
DESCRIBE(NetPromoterScoreWindowViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(userRating, ratingResult, isActiveRateButton)
        ACTIONS(OnRateRequest, OnCloseRequest) VOLATILE(userRating, ratingResult, isActiveRateButton))

// Opens that window on the Home page when it is due. The rating only goes to analytics.
class NetPromoterScoreService final : public IExecuteMetaService, public ITearDownMetaService {
public:
    NetPromoterScoreService(std::shared_ptr<NetPromoterScoreModel> model,
        std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, std::shared_ptr<MetaNavigator> navigator,
        std::shared_ptr<INavigationInteractor> navigation, std::shared_ptr<Invitations> invitations,
        std::shared_ptr<IClientGameAnalytics> analytics)
        : _model(std::move(model)), _idle(root, std::move(navigator)), _root(std::move(root)),
          _navigation(std::move(navigation)), _invitations(std::move(invitations)), _analytics(std::move(analytics)) {}

    void Execute() override {
        if (_idle.IsDue(_navigation->activeCommonPage() == MainPages::Home) && IsDue() && _invitations->TryOpen())
            ShowWindow().Detach();
    }
    void TearDown() override { _tasks.Cancel(); }
    TaskScope& GetTaskScope() const { return _tasks; }

private:
    bool IsDue() const { return _model->rules.CanShowPromoter() == ShowPromoterErrorCode::None; }

    Async<> ShowWindow() {
        const auto window = std::make_shared<NetPromoterScoreWindowViewModel>();
        co_await _root->ShowDialog(window, true);
        if (!window->closedByUser || !IsDue()) co_return;
        _model->SetPromoterShowed();
        _analytics->LogNetPromoterScoreResult(window->isSucceeded ? window->ratingResult() : 0);
    }

    const std::shared_ptr<NetPromoterScoreModel> _model;
    IdleCheck _idle;
    const std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    const std::shared_ptr<INavigationInteractor> _navigation;
    const std::shared_ptr<Invitations> _invitations;
    const std::shared_ptr<IClientGameAnalytics> _analytics;
    mutable TaskScope _tasks;
};

static const MetaScopeEntry netPromoterScoreRegistration(BindMetaService<NetPromoterScoreService>);

} // namespace Kvd::NetPromoterScore
