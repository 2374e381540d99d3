#pragma once
#include "Files/Preferences.h"
#include "Screens/Dlc/DlcGateViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Ibo::UI::Root {

// The screen behind which the meta game loads. While start-up content is downloaded it shows the figures of that, which
// are refreshed once a second.
class RootLoadingViewModel final : public RootDialog<>, public ICustomBackButtonHandler {
public:
    RootLoadingViewModel(std::shared_ptr<const Features::DLC::DlcLoadingRootGateNotify> gate,
        std::shared_ptr<ILocalization> localization, std::shared_ptr<Preferences> preferences);

    DialogsStack dialogsStack() const override { return DialogsStack::loadingScreen; }
    bool OnBackButtonPressed() override { return true; }
    // Sets the picture of the next loading screen.
    void SetSplashScreenUrl(const String& url);

    const String splashUrl;
    String speed, downloaded, download, timeLeft;
    bool hasSpeed = false;                      // bytes are arriving
    float progress = 0, progressNormalized = 0; // in percent, and from 0 to 1
    bool downloading = false;

private:
    void Refresh();

    std::shared_ptr<const Features::DLC::DlcLoadingRootGateNotify> _gate;
    std::shared_ptr<ILocalization> _localization;
    std::shared_ptr<Preferences> _preferences;
    Disposable _seconds;
};
DESCRIBED(RootLoadingViewModel)

} // namespace Kvd::Ibo::UI::Root
