#include "Screens/LandingScreen/LandingScreenContentViewModel.h"

#include "Rules/MetaScopeEntry.h"
#include "Settings/FeatureToggles.h"
#include "Shell/Dialogs/BindWindow.h"

namespace Kvd::UI::Meta {

using Ibo::UI::Meta::LandingEntry;

DESCRIBE(LandingScreenContentViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel)
        PROPERTIES(leftButtons, rightButtons, playButtons, modeButtons, use3DBackground) ACTIONS(ShowArmoryScreen)
            IMMUTABLE(use3DBackground, leftButtons, rightButtons, playButtons, modeButtons))

static const MetaScopeEntry landingScreenContentRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindWindow<Ibo::UI::Meta::ShowLandingScreenContent, LandingScreenContentViewModel>(scope);
});

static LandingScreenContentViewModel::Buttons MakeLandingButtons(LandingPlace place, OwnScope scope) {
    std::vector<const LandingEntry*> entries;
    for (const LandingEntry* entry : LandingEntry::All())
        if (entry->place == place) entries.push_back(entry);
    std::ranges::stable_sort(entries, {}, &LandingEntry::order);
    LandingScreenContentViewModel::Buttons buttons;
    for (const LandingEntry* entry : entries) buttons.Add(std::shared_ptr<Mvvm::IVersioned>(entry->make(*scope)));
    return buttons;
}

LandingScreenContentViewModel::LandingScreenContentViewModel(OwnScope scope)
    : leftButtons(MakeLandingButtons(LandingPlace::Left, scope)),
      rightButtons(MakeLandingButtons(LandingPlace::Right, scope)),
      playButtons(MakeLandingButtons(LandingPlace::Play, scope)),
      modeButtons(MakeLandingButtons(LandingPlace::Modes, scope)), _scope(scope) {}

bool LandingScreenContentViewModel::use3DBackground() const {
    return _scope->Resolve<FeatureToggles>()->use3DBackground();
}

bool LandingScreenContentViewModel::isButtonHandlersEnabled() const {
    using Ibo::UI::DialogsStack;
    namespace Root = Ibo::UI::Root;
    return !_scope->Resolve<MetaNavigator>()->isGameplayStarted() &&
           !Root::RootViewModelExtensions::IsAnyDialogExistsExcept(*_scope->Resolve<Root::IRootViewModel>(),
               Root::RootViewModelExtensions::Stacks{
                   DialogsStack::common, DialogsStack::bottomBar, DialogsStack::topbar, DialogsStack::screenLocker});
}

void LandingScreenContentViewModel::ShowArmoryScreen() const {
    const auto show = _scope->TryResolve<Ibo::UI::Meta::ShowArmoryScreen>();
    if (show && isButtonHandlersEnabled()) (*show)({}).Detach();
}

} // namespace Kvd::UI::Meta
