/*
 * Builds the landing button's command, which decides at each press between opening the window and
 * showing the locked hint. The lambda reads members that are initialized after it, which works
 * because it runs only when the command is executed.
 */
#include "Screens/Challenge/ChallengeSingleButtonViewModel.h"

#include "Records/GameConfig.h"

namespace Kvd::Challenge::Presentation {

DESCRIBE(ChallengeSingleButtonViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(isFeatureAvailable, badgeVisible, activeChallenge, gateViewModel, showWindow))

ChallengeSingleButtonViewModel::ChallengeSingleButtonViewModel(ShowChallengeWindow show,
    std::shared_ptr<ChallengeModel> model, std::shared_ptr<ChallengeUIModel> uiModel,
    const DlcGateViewModelFactory& makeGate, Ref<GameConfigRef> config, ChallengeViewModelFactory makeChallenge,
    ShowLocalizedTextHint showHint)
    : gateViewModel(makeGate(config->challengeFeatureConfigRef->dlcGate)),
      showWindow(std::make_shared<Mvvm::Command>([this, config, show = std::move(show), hint = std::move(showHint)] {
          const std::shared_ptr<ChallengeViewModel> challenge = activeChallenge();
          if (!challenge) return hint(config->challengeFeatureConfigRef->lidFeatureLocked);
          show({}).Detach();
          // This does not wait for the window, so the challenge counts as visited even if the
          // window's preparation stops early.
          _uiModel->Visit(challenge->challengeId);
      })),
      _model(std::move(model)), _uiModel(std::move(uiModel)), _activeChallenge(_model, std::move(makeChallenge)) {}

} // namespace Kvd::Challenge::Presentation
