/*
 * Joins two sources for the landing button: ChallengeModel tells availability and the active
 * challenge, while ChallengeUIModel tells the badge and records visits. The getters keep no copies
 * of these answers, so each read gives the current state.
 */
#pragma once
#include "Screens/Challenge/ChallengeUIModel.h"
#include "Screens/Challenge/ChallengeWindowViewModel.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Shell/Common/Hints.h"

namespace Kvd::Challenge::Presentation {

// The landing screen's button that opens the active challenge.
class ChallengeSingleButtonViewModel final : public Mvvm::IVersioned {
public:
    ChallengeSingleButtonViewModel(ShowChallengeWindow show, std::shared_ptr<ChallengeModel> model,
        std::shared_ptr<ChallengeUIModel> uiModel, const DlcGateViewModelFactory& makeGate, Ref<GameConfigRef> config,
        ChallengeViewModelFactory makeChallenge, ShowLocalizedTextHint showHint);

    // The model's version stands for the whole button, since this class has no counter of its own.
    int32_t version() const override { return _model->version(); }

    bool isFeatureAvailable() const { return _model->rules.IsFeatureAvailable(); }
    bool badgeVisible() const { return _uiModel->isBadgeVisible(); }
    std::shared_ptr<ChallengeViewModel> activeChallenge() const { return _activeChallenge.value(); }

    const std::shared_ptr<IDlcGateViewModel> gateViewModel;
    // Opens the challenge's window, or shows a hint when no challenge is active.
    const std::shared_ptr<Mvvm::ICommand> showWindow;

private:
    std::shared_ptr<ChallengeModel> _model;
    std::shared_ptr<ChallengeUIModel> _uiModel;
    // Must stay declared after _model: members are initialized in declaration order, and the
    // constructor builds this query from _model.
    const ActiveChallengeQuery _activeChallenge;
};
DESCRIBED(ChallengeSingleButtonViewModel)

} // namespace Kvd::Challenge::Presentation
