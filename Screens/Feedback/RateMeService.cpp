#include "DI/OwnScope.h"
#include "Environment/SystemCalls.h"
#include "Feedback/RateMeModel.h"
#include "Partners/TarnlineSupport.h"
#include "Records/Feedback.h"
#include "Rules/ClientGameAnalytics.h"
#include "Rules/MetaScopeEntry.h"
#include "Rules/MetaServices.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Shell/Navigation/IdleCheck.h"
#include "Shell/Navigation/Invitations.h"

namespace Kvd::Features::RateMe {

enum class RateMeScreenResult { None, Confirm, Deny };

// A question with a picture and two answers. The back key declines.
class RateMeQuestionViewModel : public Ibo::UI::RootDialog<>, public Ibo::UI::ICustomBackButtonHandler {
public:
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::rateme; }
    bool OnBackButtonPressed() override {
        Deny();
        return true;
    }
    void Confirm() { Answer(RateMeScreenResult::Confirm); }
    void Deny() { Answer(RateMeScreenResult::Deny); }

    String backgroundImage;
    LocalizedStringId lidTitle, lidDescription;
    RateMeScreenResult result = RateMeScreenResult::None;

private:
    void Answer(RateMeScreenResult answer) {
        if (!closeRequested()) result = answer;
        Close();
    }
};
DESCRIBED(RateMeQuestionViewModel)

struct RateMeScreenViewModel final : RateMeQuestionViewModel {
    void ConfirmRate() { Confirm(); }
    void DenyRate() { Deny(); }

    bool haveReward = false;
    std::shared_ptr<InventoryRewardsViewModel> reward;
};
DESCRIBED(RateMeScreenViewModel)

struct RateMeFeedbackScreenViewModel final : RateMeQuestionViewModel {
    void ConfirmFeedback() { Confirm(); }
    void DenyFeedback() { Deny(); }
};
DESCRIBED(RateMeFeedbackScreenViewModel)

DESCRIBE(RateMeQuestionViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(backgroundImage, lidTitle, lidDescription))
DESCRIBE(
    RateMeScreenViewModel, BASE(RateMeQuestionViewModel) PROPERTIES(haveReward, reward) ACTIONS(ConfirmRate, DenyRate))
DESCRIBE(RateMeFeedbackScreenViewModel, BASE(RateMeQuestionViewModel) ACTIONS(ConfirmFeedback, DenyFeedback))

// Asks the player to rate the game when the rules allow it and he is in the lobby. One who declines is asked why,
// where there is a support that he can write to.
class RateMeService final : public IExecuteMetaService, public ITearDownMetaService {
public:
    RateMeService(std::shared_ptr<RateMeModel> model, std::shared_ptr<Ibo::UI::Root::IRootViewModel> root,
        std::shared_ptr<MetaNavigator> navigator, OwnScope scope)
        : _model(std::move(model)), _idle(root, navigator), _root(std::move(root)), _navigator(std::move(navigator)),
          _scope(scope) {}

    void Execute() override {
        if (!_idle.IsDue(!_isShowing && !_navigator->isSubscriptionPopupShown())) return;
        if (_model->rules.CanShow() && !_scope->Resolve<Invitations>()->areWaiting())
            Show().Detach();
        else
            GivePendingReward();
    }
    void TearDown() override { _tasks.Cancel(); }
    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> Show() {
        _isShowing = true;
        const Disposable showing([this] { _isShowing = false; });
        const Ref<RateMePlatformConfigRef> config = _model->rules.GetPlatformConfigRef();
        const auto question = MakeQuestion(*config);
        co_await _root->ShowDialog(question, true);
        if (question->result == RateMeScreenResult::None) co_return;
        _scope->Resolve<IClientGameAnalytics>()->LogRateMeClose(question->result == RateMeScreenResult::Confirm);
        if (!_model->rules.CanShow()) co_return; // the condition has lapsed while the question was open
        _model->OnShowComplete();
        if (question->result == RateMeScreenResult::Confirm) {
            _model->OnRated();
            (*_scope->Resolve<OpenUrl>())(config->rateUrl);
        }
        GivePendingReward();
        if (question->result == RateMeScreenResult::Deny && _scope->Resolve<ITarnlineSupport>()->isAvailable())
            co_await AskForFeedback(config);
    }

    std::shared_ptr<RateMeScreenViewModel> MakeQuestion(const RateMePlatformConfigRef& config) const {
        const auto question = std::make_shared<RateMeScreenViewModel>();
        const bool pays = question->haveReward = _model->rules.CanGiveReward();
        question->reward = (*_scope->Resolve<InventoryRewardsViewModelFactory>())(_model->rules.GetRewards());
        question->backgroundImage = pays ? config.rateMeBackgroundWithRewardImage : config.rateMeBackgroundImage;
        question->lidTitle = LocalizedStringId(pays ? config.rateMeDialogWithRewardTitle : config.rateMeDialogTitle);
        question->lidDescription =
            LocalizedStringId(pays ? config.rateMeDialogWithRewardDescription : config.rateMeDialogDescription);
        return question;
    }

    Async<> AskForFeedback(Ref<RateMePlatformConfigRef> config) {
        const auto question = std::make_shared<RateMeFeedbackScreenViewModel>();
        question->backgroundImage = config->feedbackBackgroundImage;
        question->lidTitle = LocalizedStringId(config->feedbackDialogTitle);
        question->lidDescription = LocalizedStringId(config->feedbackDialogDescription);
        co_await _root->ShowDialog(question, true);
        if (question->result == RateMeScreenResult::None) co_return;
        _scope->Resolve<IClientGameAnalytics>()->LogRateMeFeedbackClose(
            question->result == RateMeScreenResult::Confirm);
        if (question->result == RateMeScreenResult::Confirm)
            _scope->Resolve<ITarnlineSupport>()->Show(Support::WidgetPage::Feedback);
    }

    void GivePendingReward() {
        if (!_model->rules.IsRewardPending()) return;
        const LocalizedStringId title(_model->rules.GetPlatformConfigRef()->rewardDialogTitle);
        (*_scope->Resolve<ShowGenericReward>())(title, _model->GivePendingReward()).Detach();
    }

    const std::shared_ptr<RateMeModel> _model;
    IdleCheck _idle;
    const std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    const std::shared_ptr<MetaNavigator> _navigator;
    const OwnScope _scope;
    bool _isShowing = false;
    mutable TaskScope _tasks;
};

static const MetaScopeEntry rateMeRegistration(BindMetaService<RateMeService>);

} // namespace Kvd::Features::RateMe
