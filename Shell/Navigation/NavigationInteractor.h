#pragma once
#include "DI/OwnScope.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Ibo::UI::Meta {

enum class MainPages : int32_t { Store, Equipment, Home, Talents, Heroes, Trials, Profile, Armory };
DESCRIBED(MainPages)

// A page, and where on it to begin.
struct NavigationParameters {
    MainPages page = MainPages::Home;
    // Store: a product, or else the place of an item or a category.
    std::optional<StoreProductId> storeProductId;
    Ref<InventoryRef> rewardItemRef;
    StoreCategory category = StoreCategory::None;
    bool separateDialog = false;
    // Trials.
    std::optional<TrialsSectorId> sectorId;
    // Profile: absent for the player's own.
    String playerId;
};

// Switches between the main pages: closes the windows of the page that is left, and opens the screen of the next.
class NavigationInteractor final : public Mvvm::IVersioned, public IDisposable {
public:
    explicit NavigationInteractor(OwnScope scope);
    void Dispose() override { _screens.Cancel(); }

    int32_t version() const override { return _version; }
    // Emits at once to each new subscriber, and then on every change of page.
    const Observable<>& changed() const { return _changed; }
    // The open page. It is never Trials, which opens over the active page.
    MainPages activeCommonPage() const { return _activePage; }

    // Returns whether a feature has registered the screen of this page.
    bool HasPage(MainPages page) const;
    // Goes to a page; throws for a page without a screen.
    void NavigateTo(MainPages page) { NavigateTo(NavigationParameters{.page = page}); }
    void NavigateTo(const NavigationParameters& parameters);
    // Makes the page below a profile the active one again. It opens no screen.
    void Back();

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> OpenScreen(const NavigationParameters& parameters, MainPages previous);
    Async<> ShowProfile(String playerId);
    Async<> ShowTalents();
    void CloseOtherWindows(bool exceptCommon);
    void NotifyChanged();
    template<class Show, class... A> Async<> Open(A... arguments) const {
        return (*_scope->Resolve<Show>())(arguments..., _screens.Token());
    }

    const OwnScope _scope;
    const std::shared_ptr<Root::IRootViewModel> _root;
    const std::shared_ptr<MetaNavigator> _navigator;
    MainPages _activePage = MainPages::Home;
    MainPages _commonPage = MainPages::Home; // the last one whose screen opened in the common stack
    int32_t _talentsShowings = 0;
    std::vector<MainPages> _backStack;
    int32_t _version = 0;
    BehaviorSubject<> _changed{Unit()};
    CancellationSource _screens;
    mutable TaskScope _tasks;
};
using INavigationInteractor = NavigationInteractor;

} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::INavigationInteractor;
using Kvd::Ibo::UI::Meta::MainPages;
