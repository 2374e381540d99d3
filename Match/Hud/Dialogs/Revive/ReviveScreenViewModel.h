#pragma once
#include "Hud/Dialogs/Revive/ReviveCommonViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Gameplay {

// Closes when the player has revived or given up, or when his time is over. The back key pauses the match, as in a
// fight.
class ReviveScreenViewModel : public Kvd::Ibo::UI::RootDialog<>,
                              public Kvd::Ibo::UI::ICustomBackButtonHandler,
                              public Kvd::Ibo::UI::Root::IAdditionalInventoryBarItemsSource {
    const std::shared_ptr<ReviveCommonViewModel::BarItems> _barItems;

public:
    explicit ReviveScreenViewModel(Contexts& contexts);

    Kvd::Ibo::UI::DialogsStack dialogsStack() const override { return Kvd::Ibo::UI::DialogsStack::dialogsWithTopBar; }
    bool closeRequested() const override {
        return RootDialog::closeRequested() || reviveCommon->isReviveUsed() || reviveCommon->isExpired();
    }
    bool OnBackButtonPressed() override;
    // Gives up at once, so that a press during the closing animation buys nothing.
    void Close() override;
    // Returns none in a run without the meta game.
    std::shared_ptr<ReviveCommonViewModel::BarItems> additionalInventoryBarItems() const override { return _barItems; }

    const std::shared_ptr<ReviveCommonViewModel> reviveCommon;

private:
    Contexts& _contexts;
};
DESCRIBED(ReviveScreenViewModel)

// Makes the screen of the horde event. Without one, that mode gets the ordinary screen.
struct HordeEventReviveScreenViewModelFactoryDelegate
    : std::function<std::shared_ptr<ReviveScreenViewModel>(Contexts& contexts)> {
    using function::function;
};

} // namespace Gameplay
