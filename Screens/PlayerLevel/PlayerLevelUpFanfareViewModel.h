#pragma once
#include "Screens/PlayerLevel/PlayerLevelViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Features::PlayerLevel::Presentation {

// Shows all levels reached since the last claim, with their rewards, and claims them when it has closed.
class PlayerLevelUpFanfareViewModel final : public Ibo::UI::RootDialog<> {
public:
    PlayerLevelUpFanfareViewModel(
        std::shared_ptr<PlayerLevelModel> levels, std::shared_ptr<PlayerLevelViewModelFactory> makeLevel);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::levelUpFanfare; }
    void SetClosed() override;

    int32_t currentLevel = 0, claimedLevel = 0;
    std::shared_ptr<InventoryRewardsViewModel> rewards;

private:
    const std::shared_ptr<PlayerLevelModel> _levels;
};
DESCRIBED(PlayerLevelUpFanfareViewModel)

struct ShowPlayerLevelUpFanfare : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::Features::PlayerLevel::Presentation
