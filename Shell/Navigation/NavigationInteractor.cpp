#include "Shell/Navigation/NavigationInteractor.h"

#include "Rules/MetaScopeEntry.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(MainPages, VALUES(Store, Equipment, Home, Talents, Heroes, Trials, Profile, Armory))

static const MetaScopeEntry navigationInteractorRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<INavigationInteractor>(); });

NavigationInteractor::NavigationInteractor(OwnScope scope)
    : _scope(scope), _root(scope->Resolve<Root::IRootViewModel>()), _navigator(scope->Resolve<MetaNavigator>()) {}

bool NavigationInteractor::HasPage(MainPages page) const {
    switch (page) {
    case MainPages::Store: return _scope->TryResolve<ShowStore>() != nullptr;
    case MainPages::Equipment: return _scope->TryResolve<ShowEquipmentScreen>() != nullptr;
    case MainPages::Home: return _scope->TryResolve<ShowLandingScreenContent>() != nullptr;
    case MainPages::Talents: return _scope->TryResolve<ShowTalentsScreen>() != nullptr;
    case MainPages::Heroes: return _scope->TryResolve<ShowHeroesScreen>() != nullptr;
    case MainPages::Trials: return _scope->TryResolve<ShowTrialsWindow>() != nullptr;
    case MainPages::Profile: return _scope->TryResolve<ShowLocalPlayerProfileWindow>() != nullptr;
    case MainPages::Armory: return _scope->TryResolve<ShowArmoryScreen>() != nullptr;
    }
    return false;
}

void NavigationInteractor::NavigateTo(const NavigationParameters& parameters) {
    if (!HasPage(parameters.page)) throw ArgumentOutOfRangeException("page");
    const MainPages previous = _activePage;
    if (parameters.page != MainPages::Trials) _backStack.push_back(std::exchange(_activePage, parameters.page));
    OpenScreen(parameters, previous).Detach();
    NotifyChanged();
}

Async<> NavigationInteractor::OpenScreen(const NavigationParameters& to, MainPages previous) {
    using enum MainPages;
    if (to.page == Profile) return ShowProfile(to.playerId);
    CloseOtherWindows(to.page == Talents || to.page == Trials || (to.page == Store && previous == Store));
    if (to.page != Talents && to.page != Trials) _commonPage = to.page;
    switch (to.page) {
    case Store:
        if (to.storeProductId) return Open<ShowStoreProduct>(*to.storeProductId, false);
        return Open<ShowStore>(to.rewardItemRef, to.category, to.separateDialog);
    case Equipment: return Open<ShowEquipmentScreen>();
    case Talents: return ShowTalents();
    case Heroes: return Open<ShowHeroesScreen>();
    case Trials: return Open<ShowTrialsWindow>(to.sectorId);
    case Armory: return Open<ShowArmoryScreen>();
    default: return Open<ShowLandingScreenContent>();
    }
}

// The talents lie over another page, which is the active one again when they close.
Async<> NavigationInteractor::ShowTalents() {
    const int32_t showing = ++_talentsShowings;
    co_await Open<ShowTalentsScreen>(std::nullopt);
    if (showing != _talentsShowings || _activePage != MainPages::Talents) co_return;
    _activePage = _commonPage;
    NotifyChanged();
}

Async<> NavigationInteractor::ShowProfile(String playerId) {
    {
        const Disposable hidden = _navigator->HideElement(UIElementIdFactory::BottomBar());
        if (playerId.IsNull())
            co_await Open<ShowLocalPlayerProfileWindow>();
        else
            co_await Open<ShowPlayerProfileWindow>(playerId);
    }
    Back();
}

void NavigationInteractor::Back() {
    if (_backStack.empty()) return;
    _activePage = _backStack.back();
    _backStack.pop_back();
    NotifyChanged();
}

void NavigationInteractor::CloseOtherWindows(bool exceptCommon) {
    _backStack.clear();
    std::vector kept{DialogsStack::topbar, DialogsStack::bottomBar, DialogsStack::tutorialLowPriority,
        DialogsStack::tutorialHightPriority, DialogsStack::screenLocker, DialogsStack::pendingPurchase,
        DialogsStack::loadingScreen};
    if (exceptCommon) kept.push_back(DialogsStack::common);
    std::vector<std::shared_ptr<const Root::IRootDialogData>> closing;
    for (int32_t i = _root->GetDialogsCount(); i-- > 0;) {
        const auto dialog = _root->GetDialogAt(i);
        if (std::ranges::none_of(kept, [&](const DialogsStack& stack) { return stack.CompareTo(dialog->stack) == 0; }))
            closing.push_back(dialog);
    }
    for (const auto& dialog : closing) _root->CloseDialog(*dialog);
}

void NavigationInteractor::NotifyChanged() {
    _version++;
    _changed.OnNext();
}

} // namespace Kvd::Ibo::UI::Meta
