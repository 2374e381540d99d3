#pragma once
#include "Partners/TarnlineSupport.h"
#include "Screens/Settings/DevicePages.h"
#include "Screens/Settings/SettingsMenuModel.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Settings::Presentation {

enum class SettingsWindowTab : int32_t { Gameplay, Graphics, Sound, Social, Account, Legal };
DESCRIBED(SettingsWindowTab)

// Each visit of a tab makes its page anew. In a run without the meta game it has only the pages that it shows in any
// run.
class SettingsWindowViewModel final : public Ibo::UI::RootDialog<>, public Mvvm::IVersioned {
public:
    explicit SettingsWindowViewModel(OwnScope scope);

    int32_t version() const override { return _version; }
    // During a run it opens over the pause menu.
    Ibo::UI::DialogsStack dialogsStack() const override {
        return isGameplayStarted ? Ibo::UI::DialogsStack::pauseDialogs : Ibo::UI::DialogsStack::dialogsWithTopBar;
    }
    // Asks first when the new quality needs a restart. A refusal restores the old quality.
    void Close() override { AskAndClose().Detach(); }

    std::shared_ptr<ISettingsWindowPageViewModel> page() const { return _page; }
    SettingsWindowTab currentTab() const { return _currentTab; }
    void ShowTabGameplay() { ShowTab(SettingsWindowTab::Gameplay); }
    void ShowTabGraphics() { ShowTab(SettingsWindowTab::Graphics); }
    void ShowTabSound() { ShowTab(SettingsWindowTab::Sound); }
    void ShowTabSocial() { ShowTab(SettingsWindowTab::Social); }
    void ShowTabAccount() { ShowTab(SettingsWindowTab::Account); }
    void ShowTabLegal() { ShowTab(SettingsWindowTab::Legal); }
    bool showBadgeSocial() const { return _menu && _menu->IsSocialNew(); }
    bool showBadgeAccount() const { return _support->newTickets(); }

    TaskScope& GetTaskScope() const { return _tasks; }

    const bool isGameplayStarted;

private:
    void ShowTab(SettingsWindowTab tab);
    ISettingsWindowPageViewModel* MakePage() const;
    Async<> AskAndClose();

    const OwnScope _scope;
    const std::shared_ptr<SettingsMenuModel> _menu; // none in a run without the meta game
    const std::shared_ptr<ITarnlineSupport> _support;
    const std::shared_ptr<QualitySettingsViewModel> _qualitySettings;
    SettingsWindowTab _currentTab = SettingsWindowTab::Gameplay;
    std::shared_ptr<ISettingsWindowPageViewModel> _page;
    int32_t _version = 0;
    bool _wasRestartAsked = false;
    mutable TaskScope _tasks;
};
DESCRIBED(SettingsWindowViewModel)

} // namespace Kvd::Settings::Presentation
