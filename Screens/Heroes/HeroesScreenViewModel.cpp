/*
 * Keeps the selected hero, skin and tab in step with the lobby scene, the top bar and the bottom
 * bar. The constructor starts from the equipped hero and his equipped skin. Later changes go
 * through TrySelectHero, selectedSkin and SwitchTo, which raise the page's own version so that
 * readers notice them. Closing leads to Dispose, which undoes the effects on the scene and the
 * bottom bar.
 */
#include "Screens/Heroes/HeroesScreenViewModel.h"

namespace Kvd::Heroes::Presentation {

DESCRIBE(HeroesScreenTab, VALUES(Heroes, Skins, Bio))
DESCRIBE(HeroesScreenViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(use3DBackground, heroes,
        heroesScrollIndex, selectedHero, skins, selectedSkin, currentTab, isHeroesTabActive, isSkinsTabActive,
        isBioActive, badgeVisible, isHighlightedTalents, isHighlightedEquipButton, isHighlightedEvoluteButton)
        ACTIONS(ShowHeroes, ShowSkins, ShowBio, ShowTalentsScreen) IMMUTABLE(use3DBackground, heroesScrollIndex))

HeroesScreenViewModel::HeroesScreenViewModel(std::shared_ptr<HeroesModel> heroesModel,
    std::shared_ptr<HeroTalentsModel> heroTalents, std::shared_ptr<PlayerTalentsModel> playerTalents,
    std::shared_ptr<HeroesScreenHeroViewModelFactory> makeHero, std::shared_ptr<HeroSkinViewModelFactory> makeSkin,
    std::shared_ptr<MetaNavigator> uiModel, std::shared_ptr<LandingScreenBackgroundModel> background,
    std::shared_ptr<FeatureToggles> toggles, std::shared_ptr<Ibo::UI::Meta::ShowTalentsScreen> showTalents,
    std::shared_ptr<Ibo::UI::Root::AdditionalInventoryBarItemsViewModelProvider> makeBarItems)
    : use3DBackground(toggles->use3DBackground()), heroes(ListHeroes(*this, heroesModel, std::move(makeHero))),
      heroesScrollIndex(IndexOfHero(heroes, heroesModel->rules.GetEquippedHero())),
      skins(MakeViewModels<HeroSkinViewModel>(
          [this]() -> auto& { return _heroes->rules.GetSkins(_selectedHero->heroId); }, *makeSkin,
          Mvvm::Versioned::By(*this))),
      _heroes(std::move(heroesModel)), _heroTalents(std::move(heroTalents)), _playerTalents(std::move(playerTalents)),
      _uiModel(std::move(uiModel)), _background(std::move(background)), _showTalents(std::move(showTalents)),
      _barItems((*makeBarItems)()), _selectedHero((*heroes)[heroesScrollIndex]) {
    // Both calls read _selectedHero, so they have to wait until the initialisers have set it.
    SelectEquippedSkin();
    RefreshBarItems();
}

bool HeroesScreenViewModel::OnBackButtonPressed() {
    // The biography leads back to the heroes tab even when it was opened from the skins tab.
    if (!isBioActive()) return false;
    ShowHeroes();
    return true;
}

void HeroesScreenViewModel::SetClosed() {
    RootDialog::SetClosed();
    Dispose();
}

void HeroesScreenViewModel::Dispose() {
    // SetClosed() calls this too, so a second call must do nothing.
    if (std::exchange(_isDisposed, true)) return;
    _background->scene().ResetHeroes();
    _bottomBarHidden.Dispose();
}

void HeroesScreenViewModel::TrySelectHero(std::shared_ptr<HeroesScreenHeroViewModel> hero) {
    // An unavailable hero leaves the selection as it is; CheckAvailable() has already shown the
    // hint.
    if (!hero->CheckAvailable()) return;
    _selectedHero = std::move(hero);
    _background->scene().ShowInFront(_selectedHero->heroId);
    RefreshBarItems();
    _version++;
}

void HeroesScreenViewModel::selectedSkin(std::shared_ptr<HeroSkinViewModel> skin) {
    // exchange gets a copy, so skin still holds the new value for the comparison. Choosing the
    // same skin again leaves the version alone.
    if (std::exchange(_selectedSkin, skin) != skin) _version++;
}

bool HeroesScreenViewModel::badgeVisible() const {
    // Asks about the equipped hero, who may differ from the selected one.
    return _heroTalents->CanBuyAnyTalent(_heroes->rules.GetEquippedHero()) || _playerTalents->CanBuyAnyTalent();
}

void HeroesScreenViewModel::SwitchTo(HeroesScreenTab tab) {
    if (tab == _currentTab) return;
    _bottomBarHidden =
        tab == HeroesScreenTab::Bio ? _uiModel->HideElement(UIElementIdFactory::BottomBar()) : Disposable();
    // _currentTab is still the old tab here, so this runs on leaving the skins and drops a choice
    // that was not equipped. Setting the tab first would run it on entering instead.
    if (isSkinsTabActive()) SelectEquippedSkin();
    _currentTab = tab;
    _version++;
}

void HeroesScreenViewModel::SelectEquippedSkin() {
    const auto equipped = std::ranges::find_if(*skins, &HeroSkinViewModel::isSkinEquipped);
    selectedSkin(equipped != skins->end() ? *equipped : nullptr);
}

void HeroesScreenViewModel::RefreshBarItems() const {
    // The bar object is reused, so without Clear() the parts of heroes selected before would pile
    // up.
    _barItems->Clear();
    _barItems->Add(_selectedHero->heroPart()->heroPartRef);
}

} // namespace Kvd::Heroes::Presentation
