#include "Screens/Settings/SettingsWindowViewModel.h"

#include "Rules/MetaScopeEntry.h"
#include "Screens/Settings/PublisherPages.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Dialogs/SoftRestart.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Settings::Presentation {

DESCRIBE(SettingsWindowTab, VALUES(Gameplay, Graphics, Sound, Social, Account, Legal))
DESCRIBE(SettingsWindowViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel) BASE(Mvvm::IVersioned)
                                      PROPERTIES(page, currentTab, showBadgeSocial, showBadgeAccount, isGameplayStarted)
                                          ACTIONS(ShowTabGameplay, ShowTabGraphics, ShowTabSound, ShowTabSocial,
                                              ShowTabAccount, ShowTabLegal) VOLATILE(showBadgeSocial, showBadgeAccount))

static const MetaScopeEntry settingsWindowRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<SettingsMenuModel>();
    BindWindow<ShowSettingsWindow, SettingsWindowViewModel>(scope, Ibo::UI::Root::Background::Blurred);
});

// Without the meta game there is only a run.
static bool IsGameplayStarted(Jub::DI::IScope& scope) {
    const auto navigator = scope.TryResolve<MetaNavigator>();
    return !navigator || navigator->isGameplayStarted();
}

SettingsWindowViewModel::SettingsWindowViewModel(OwnScope scope)
    : isGameplayStarted(IsGameplayStarted(*scope)), _scope(scope), _menu(scope->TryResolve<SettingsMenuModel>()),
      _support(scope->Resolve<ITarnlineSupport>()),
      _qualitySettings(Jub::DI::Construct<QualitySettingsViewModel>(*scope)), _page(MakePage()) {}

void SettingsWindowViewModel::ShowTab(SettingsWindowTab tab) {
    if (tab == _currentTab) return;
    if (_currentTab == SettingsWindowTab::Social) _menu->MarkSocialAsShown();
    _currentTab = tab;
    _page.reset(MakePage());
    _version++;
}

ISettingsWindowPageViewModel* SettingsWindowViewModel::MakePage() const {
    using Jub::DI::Construct;
    switch (_currentTab) {
    case SettingsWindowTab::Gameplay: return Construct<SettingsWindowGameplayPageViewModel>(*_scope);
    case SettingsWindowTab::Graphics: return Construct<SettingsWindowGraphicsPageViewModel>(*_scope, _qualitySettings);
    case SettingsWindowTab::Sound: return Construct<SettingsWindowSoundPageViewModel>(*_scope);
    case SettingsWindowTab::Social: return Construct<SettingsWindowSocialPageViewModel>(*_scope);
    case SettingsWindowTab::Account: return Construct<SettingsWindowAccountPageViewModel>(*_scope);
    case SettingsWindowTab::Legal: return Construct<SettingsWindowLegalPageViewModel>(*_scope);
    }
    throw ArgumentOutOfRangeException("tab");
}

Async<> SettingsWindowViewModel::AskAndClose() {
    if (_currentTab == SettingsWindowTab::Social) _menu->MarkSocialAsShown();
    // A restart would end a run.
    if (!isGameplayStarted && _qualitySettings->isSoftRestartNeeded() && !std::exchange(_wasRestartAsked, true)) {
        const Ref<GameConfigRef> config = *_scope->Resolve<Ref<GameConfigRef>>();
        const auto answer = co_await (*_scope->Resolve<ShowGenericWindow>())(
            config->softRestartNeededWindowRef, Ibo::UI::DialogsStack::dialogs, {}, {});
        if (closeRequested()) co_return; // all dialogs are being closed
        if (answer == config->refuseSoftRestartResult)
            _qualitySettings->ResetToInitial();
        else
            (*_scope->Resolve<DoSoftRestart>())();
    }
    RootDialog::Close();
}

} // namespace Kvd::Settings::Presentation
