#include "Screens/TopBar/TopBarViewModel.h"

#include "Equipment/EquipmentRules.h"
#include "Heroes/HeroesRules.h"
#include "Partners/TarnlineSupport.h"
#include "PlayerLevel/PlayerLevelRules.h"
#include "PlayerNickname/PlayerNicknameRules.h"
#include "Rules/MetaScopeEntry.h"
#include "Screens/Settings/SettingsMenuModel.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Navigation/NavigationInteractor.h"

namespace Kvd::TopBar::View {

DESCRIBE(TopBarLevelInfoViewModel, BASE(Mvvm::IVersioned) PROPERTIES(name, heroIcon, gearScore, level, progress))
DESCRIBE(TopBarViewModel, BASE(Mvvm::IVersioned) PROPERTIES(levelInfo, inventoryBarViewModel, isBackVisible,
                              isBackHighlighted, isLevelInfoVisible, isSettingsVisible, isSettingsBadgeActive)
                              ACTIONS(OnBack, OnShowSettings, OnShowPlayerProfile) IMMUTABLE(
                                  levelInfo, inventoryBarViewModel) VOLATILE(isBackHighlighted, isSettingsBadgeActive))
DESCRIBE(TopBarWindowViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(topBarViewModel) IMMUTABLE(topBarViewModel))

static const MetaScopeEntry topBarRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<TopBarConfigurationService>();
    scope.BindFactory<Ibo::UI::Root::AdditionalInventoryBarItemsViewModelProvider,
        Ibo::UI::Root::AdditionalInventoryBarItemsViewModel>();
    scope.BindFactory<InventoryBarItemViewModelFactory, InventoryBarItemViewModel>();
    scope.BindFactory<TopBarViewModelFactory, TopBarViewModel>();
    BindWindow<ShowTopBarWindow, TopBarWindowViewModel>(scope);
});

String TopBarLevelInfoViewModel::name() const { return _meta->rules.Get<PlayerNicknameRules>().GetNickname(); }

String TopBarLevelInfoViewModel::heroIcon() const {
    const auto& heroes = _meta->rules.Get<HeroesRules>();
    return UIEntityUtils::GetIcon(heroes.GetHeroRef(heroes.GetEquippedHero()));
}

int32_t TopBarLevelInfoViewModel::gearScore() const {
    return _meta->rules.Get<EquipmentRules>().GetOutfitSummary().gearScore();
}

int32_t TopBarLevelInfoViewModel::level() const { return _meta->rules.Get<PlayerLevelRules>().GetLevelIndex() + 1; }

float TopBarLevelInfoViewModel::progress() const {
    const auto& levels = _meta->rules.Get<PlayerLevelRules>();
    return levels.GetLevelProgressByExp(levels.GetExp());
}

bool TopBarViewModel::IsConfigured(bool TopBarConfigurationRef::* flag) const {
    const Ref<TopBarConfigurationRef> record = _configurations->GetCurrentConfiguration(_stack).topBarConfigurationRef;
    return record && (*record).*flag;
}

bool TopBarViewModel::isBackVisible() const {
    return IsConfigured(&TopBarConfigurationRef::isVisibleBackButton) &&
           !_configurations->GetCurrentConfiguration(_stack).isBackForcedHidden;
}

bool TopBarViewModel::isBackHighlighted() const {
    return _scope->Resolve<MetaNavigator>()->IsElementHighlighted(UIElementIdFactory::TopBarBackButton());
}

bool TopBarViewModel::isSettingsBadgeActive() const {
    return isSettingsVisible() &&
           (_scope->Resolve<SettingsMenuModel>()->IsSocialNew() || _scope->Resolve<ITarnlineSupport>()->newTickets());
}

void TopBarViewModel::OnShowSettings() const { (*_scope->Resolve<ShowSettingsWindow>())({}).Detach(); }

void TopBarViewModel::OnShowPlayerProfile() const {
    const auto navigation = _scope->Resolve<INavigationInteractor>();
    if (navigation->HasPage(MainPages::Profile)) navigation->NavigateTo(MainPages::Profile);
}

} // namespace Kvd::TopBar::View
