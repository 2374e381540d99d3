#pragma once
#include "Shell/Common/Hints.h"
#include "Shell/Navigation/NavigationInteractor.h"

namespace Kvd::BottomBar::Presentation {

// The way to a main page.
class BottomBarButtonViewModel final : public Mvvm::IVersioned {
public:
    BottomBarButtonViewModel(MainPages page, UIElementId element, OwnScope scope);

    int32_t version() const override { return _meta->version() + _navigator->version() + _navigation->version(); }

    bool isLocked() const { return !GetLockedHint().IsEmpty(); }
    bool isSelected() const { return _navigation->activeCommonPage() == _page; }
    bool isHighlighted() const { return _navigator->IsElementHighlighted(_element); }
    // Whether any PageBadge of its page says so.
    bool badgeVisible() const;
    // A locked one says why.
    void OnSelect();

private:
    // Returns why the page is locked; empty when it is open.
    LocalizedStringId GetLockedHint() const;

    const MainPages _page;
    const UIElementId _element;
    const OwnScope _scope;
    const std::shared_ptr<MetaModel> _meta;
    const std::shared_ptr<MetaNavigator> _navigator;
    const std::shared_ptr<INavigationInteractor> _navigation;
};
DESCRIBED(BottomBarButtonViewModel)

struct BottomBarViewModel final {
    explicit BottomBarViewModel(OwnScope scope);

    const std::shared_ptr<BottomBarButtonViewModel> store, equipment, home, talents, heroes, armory;
};
DESCRIBED(BottomBarViewModel)

// The row of pages below all screens between matches. A screen hides it by its element id.
class BottomBarWindowViewModel final : public Ibo::UI::RootDialog<>,
                                       public Ibo::UI::ICustomBackButtonHandler,
                                       public Mvvm::IVersioned {
public:
    explicit BottomBarWindowViewModel(OwnScope scope)
        : bottomBarViewModel(std::make_shared<BottomBarViewModel>(scope)), _navigator(scope->Resolve<MetaNavigator>()) {
    }

    int32_t version() const override { return _navigator->version(); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::bottomBar; }
    bool OnBackButtonPressed() override { return false; }

    bool isVisible() const { return !_navigator->IsElementHidden(UIElementIdFactory::BottomBar()); }

    const std::shared_ptr<BottomBarViewModel> bottomBarViewModel;

private:
    const std::shared_ptr<MetaNavigator> _navigator;
};
DESCRIBED(BottomBarWindowViewModel)

struct ShowBottomBarWindow : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::BottomBar::Presentation
