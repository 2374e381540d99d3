/*
 * Puts the button for the gathered rewards on the landing screen, a badge on the home page, and
 * two reward dialogs into the scope. Static objects at the end make these registrations during
 * program start, so no other code has to call in here. The button keeps no state of its own: its
 * properties are read from the model and the navigator.
 */
#include "Mvvm/Command.h"
#include "Rules/MetaScopeEntry.h"
#include "Screens/AfkRewards/AfkRewardsDialogViewModel.h"
#include "Screens/Campaign/ShowCampaigns.h"
#include "Shell/Common/Hints.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Navigation/NavigationInteractor.h"
#include "Shell/Navigation/PageEntries.h"

namespace Kvd::AfkRewards::Presentation {

// The button on the landing screen that opens what has gathered while the player was away.
class AfkRewardHomeButton final : public Mvvm::IVersioned {
public:
    AfkRewardHomeButton(std::shared_ptr<AfkRewardsModel> model, std::shared_ptr<MetaNavigator> uiModel,
        std::shared_ptr<ShowLocalizedTextHint> showHint, std::shared_ptr<ShowAfkRewards> show)
        : showAfkRewards(std::make_shared<Mvvm::Command>([this, showHint, show] {
              // A locked feature still answers the press, with a hint in place of the dialog. The
              // lambda reaches _model through this, and _model is initialised after the command,
              // so the command must not run during construction.
              if (isLocked()) return (*showHint)(_model->rules.afkRewardConfigRef()->lidFeatureLockedHint);
              (*show)({}).Detach();
          })),
          _model(std::move(model)), _uiModel(std::move(uiModel)) {}

    // The sum moves when either part does, provided that versions only grow: 5 and 7 give 12, and
    // one change in the model gives 13.
    int32_t version() const override { return _model->version() + _uiModel->version(); }

    bool badgeVisible() const { return _model->isBadgeVisible(); }
    bool isLocked() const { return !_model->rules.IsFeatureAvailable(); }
    bool isHighlighted() const {
        return _uiModel->IsElementHighlighted(UIElementIdFactory::LandingScreenButtonAfkRewards());
    }
    const std::shared_ptr<Mvvm::ICommand> showAfkRewards;

private:
    const std::shared_ptr<AfkRewardsModel> _model;
    const std::shared_ptr<MetaNavigator> _uiModel;
};
DESCRIBED(AfkRewardHomeButton)
DESCRIBE(AfkRewardHomeButton, BASE(Mvvm::IVersioned) PROPERTIES(badgeVisible, isLocked, isHighlighted, showAfkRewards))

static const ShowsOnLanding<AfkRewardHomeButton> afkButton(LandingPlace::Left, 30);
// The badge exists apart from the button, so it resolves the model from the scope it is handed.
static const PageBadge afkBadge(
    MainPages::Home, [](Jub::DI::IScope& scope) { return scope.Resolve<AfkRewardsModel>()->isBadgeVisible(); });

static const MetaScopeEntry afkRewardsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindWindow<ShowAfkRewards, AfkRewardsDialogViewModel>(scope, Ibo::UI::Root::Background::Blurred);
    BindWindow<ShowBoostAfkRewards, AfkRewardsBoostDialogViewModel>(scope, Ibo::UI::Root::Background::Blurred);
});

} // namespace Kvd::AfkRewards::Presentation
