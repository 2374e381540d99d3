#pragma once
#include "Shell/Navigation/PageEntries.h"

namespace Kvd::UI::Meta {

// The Home page: a way into each feature. Features add their buttons with ShowsOnLanding.
class LandingScreenContentViewModel final : public Ibo::UI::RootDialog<>, public Ibo::UI::ICustomBackButtonHandler {
public:
    using Buttons = List<std::shared_ptr<Mvvm::IVersioned>>;

    explicit LandingScreenContentViewModel(OwnScope scope);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::common; }
    // Handles nothing: there is nothing to go back to.
    bool OnBackButtonPressed() override { return false; }

    // Returns whether the 3D lobby is seen behind the page.
    bool use3DBackground() const;
    // Do the page's buttons work? Not during a run, and not while any dialog lies over the page.
    bool isButtonHandlersEnabled() const;
    // Does nothing unless the buttons are enabled.
    void ShowArmoryScreen() const;

    const Buttons leftButtons, rightButtons, playButtons, modeButtons;

private:
    const OwnScope _scope;
};
DESCRIBED(LandingScreenContentViewModel)

} // namespace Kvd::UI::Meta
