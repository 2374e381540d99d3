#include "Screens/BottomBar/BottomBarViewModel.h"

#include "Equipment/EquipmentRules.h"
#include "Rules/MetaScopeEntry.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Navigation/PageEntries.h"

namespace Kvd::BottomBar::Presentation {

DESCRIBE(BottomBarButtonViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(isLocked, isSelected, isHighlighted, badgeVisible) ACTIONS(OnSelect))
DESCRIBE(BottomBarViewModel,
    PROPERTIES(store, equipment, home, heroes, armory) IMMUTABLE(store, equipment, home, heroes, armory))
DESCRIBE(BottomBarWindowViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel) BASE(Mvvm::IVersioned)
                                       PROPERTIES(isVisible, bottomBarViewModel) IMMUTABLE(bottomBarViewModel))

static const MetaScopeEntry bottomBarRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { BindWindow<ShowBottomBarWindow, BottomBarWindowViewModel>(scope); });

BottomBarButtonViewModel::BottomBarButtonViewModel(MainPages page, UIElementId element, OwnScope scope)
    : _page(page), _element(element), _scope(scope), _meta(scope->Resolve<MetaModel>()),
      _navigator(scope->Resolve<MetaNavigator>()), _navigation(scope->Resolve<INavigationInteractor>()) {}

bool BottomBarButtonViewModel::badgeVisible() const {
    return !isLocked() && std::ranges::any_of(PageBadge::All(), [this](const PageBadge* badge) {
        return badge->page == _page && badge->isVisible(*_scope);
    });
}

LocalizedStringId BottomBarButtonViewModel::GetLockedHint() const {
    if (_page == MainPages::Equipment && !_meta->rules.Get<EquipmentRules>().IsFeatureAvailable())
        return "LID_INVENTORY_LOCKED";
    return _navigation->HasPage(_page) ? LocalizedStringId() : LocalizedStringId("LID_PAGE_CLOSED");
}

void BottomBarButtonViewModel::OnSelect() {
    if (isSelected()) return;
    if (isLocked())
        (*_scope->Resolve<ShowLocalizedTextHint>())(GetLockedHint());
    else
        _navigation->NavigateTo(_page);
}

static auto MakePageButton(MainPages page, UIElementId element, OwnScope scope) {
    return std::make_shared<BottomBarButtonViewModel>(page, element, scope);
}

BottomBarViewModel::BottomBarViewModel(OwnScope scope)
    : store(MakePageButton(MainPages::Store, UIElementIdFactory::LandingScreenButtonStore(), scope)),
      equipment(MakePageButton(MainPages::Equipment, UIElementIdFactory::LandingScreenButtonEquipment(), scope)),
      home(MakePageButton(MainPages::Home, UIElementIdFactory::LandingScreenButtonHome(), scope)),
      talents(MakePageButton(MainPages::Talents, UIElementIdFactory::LandingScreenButtonTalents(), scope)),
      heroes(MakePageButton(MainPages::Heroes, UIElementIdFactory::LandingScreenButtonHeroes(), scope)),
      armory(MakePageButton(MainPages::Armory, UIElementIdFactory::LandingScreenButtonArmory(), scope)) {}

} // namespace Kvd::BottomBar::Presentation
