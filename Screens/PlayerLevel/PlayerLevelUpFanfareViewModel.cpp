#include "Screens/PlayerLevel/PlayerLevelUpFanfareViewModel.h"

namespace Kvd::Features::PlayerLevel::Presentation {

DESCRIBE(PlayerLevelUpFanfareViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(currentLevel, claimedLevel,
                                            rewards) ACTIONS(Close) IMMUTABLE(currentLevel, claimedLevel, rewards))

PlayerLevelUpFanfareViewModel::PlayerLevelUpFanfareViewModel(
    std::shared_ptr<PlayerLevelModel> levels, std::shared_ptr<PlayerLevelViewModelFactory> makeLevel)
    : _levels(std::move(levels)) {
    const auto level = (*makeLevel)();
    currentLevel = level->level();
    claimedLevel = level->claimedLevel();
    rewards = level->unclaimedLevelsReward();
}

void PlayerLevelUpFanfareViewModel::SetClosed() {
    RootDialog::SetClosed();
    _levels->ClaimLevel();
}

} // namespace Kvd::Features::PlayerLevel::Presentation
