/*
 * Lets the player browse heroes, skins and a biography on one page, and serves as the container
 * that the listed heroes ask about selection. A hero's Select() comes back here as
 * TrySelectHero(), and the skin list then follows him. The order of the members matters, because
 * the constructor fills some of them from earlier ones.
 */
#pragma once
#include "Screens/Heroes/HeroesScreenHeroViewModel.h"
#include "Screens/Lobby/LandingSceneModel.h"
#include "Settings/FeatureToggles.h"
#include "Shell/Dialogs/AdditionalInventoryBarItems.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Shell/Navigation/ShowScreens.h"
#include "Talents/PlayerTalentsModel.h"

namespace Kvd::Heroes::Presentation {

enum class HeroesScreenTab : int32_t { Heroes, Skins, Bio };
DESCRIBED(HeroesScreenTab)

// The heroes page. The selected hero stands in front in the lobby, and his parts are shown on the top bar.
class HeroesScreenViewModel final : public Ibo::UI::RootDialog<>,
                                    public Mvvm::IVersioned,
                                    public ISelectableHeroContainer,
                                    public Ibo::UI::Root::IAdditionalInventoryBarItemsSource,
                                    public Ibo::UI::ICustomBackButtonHandler,
                                    public IDisposable {
public:
    using BarItems = Ibo::UI::Root::IAdditionalInventoryBarItemsViewModel;

    HeroesScreenViewModel(std::shared_ptr<HeroesModel> heroesModel, std::shared_ptr<HeroTalentsModel> heroTalents,
        std::shared_ptr<PlayerTalentsModel> playerTalents, std::shared_ptr<HeroesScreenHeroViewModelFactory> makeHero,
        std::shared_ptr<HeroSkinViewModelFactory> makeSkin, std::shared_ptr<MetaNavigator> uiModel,
        std::shared_ptr<LandingScreenBackgroundModel> background, std::shared_ptr<FeatureToggles> toggles,
        std::shared_ptr<Ibo::UI::Meta::ShowTalentsScreen> showTalents,
        std::shared_ptr<Ibo::UI::Root::AdditionalInventoryBarItemsViewModelProvider> makeBarItems);

    // The sum moves when one of its parts grows: 7 + 3 + 0 is 10, and selecting a hero makes it
    // 11.
    int32_t version() const override { return _heroes->version() + _uiModel->version() + _version; }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::common; }
    std::shared_ptr<BarItems> additionalInventoryBarItems() const override { return _barItems; }
    // Leaves the biography; on other tabs the key is not handled.
    bool OnBackButtonPressed() override;
    void SetClosed() override;
    // Restores the lobby and the bottom bar, also when the screen was cancelled.
    void Dispose() override;

    // Read once from the toggles, so a later switch does not affect an open page.
    const bool use3DBackground;
    // Each hero refers back to this page, so he must not be asked about selection once the page is
    // gone.
    const ViewModels<HeroesScreenHeroViewModel> heroes;
    // The position of the hero who was equipped when the screen opened.
    const int32_t heroesScrollIndex;
    std::shared_ptr<HeroesScreenHeroViewModel> selectedHero() const override { return _selectedHero; }
    void TrySelectHero(std::shared_ptr<HeroesScreenHeroViewModel> hero) override;

    // Versioned by this page, since a change of hero does not show in the heroes model. The getter
    // reads fields declared further down, so it must not run before they are set.
    const ViewModels<HeroSkinViewModel> skins;
    // Can be null: SelectEquippedSkin() sets that when it finds no equipped skin.
    std::shared_ptr<HeroSkinViewModel> selectedSkin() const { return _selectedSkin; }
    void selectedSkin(std::shared_ptr<HeroSkinViewModel> skin);

    HeroesScreenTab currentTab() const { return _currentTab; }
    bool isHeroesTabActive() const { return _currentTab == HeroesScreenTab::Heroes; }
    bool isSkinsTabActive() const { return _currentTab == HeroesScreenTab::Skins; }
    bool isBioActive() const { return _currentTab == HeroesScreenTab::Bio; }
    void ShowHeroes() { SwitchTo(HeroesScreenTab::Heroes); }
    void ShowSkins() { SwitchTo(HeroesScreenTab::Skins); }
    void ShowBio() { SwitchTo(HeroesScreenTab::Bio); }

    // Returns whether the equipped hero or the player has a talent to buy.
    bool badgeVisible() const;
    void ShowTalentsScreen() const { (*_showTalents)(std::nullopt, {}).Detach(); }

    bool isHighlightedTalents() const { return Is(UIElementIdFactory::LandingScreenButtonTalents()); }
    bool isHighlightedEquipButton() const { return Is(UIElementIdFactory::HeroEquipButton()); }
    bool isHighlightedEvoluteButton() const { return Is(UIElementIdFactory::HeroEvoluteButton()); }

private:
    bool Is(const UIElementId& highlighted) const { return _uiModel->IsElementHighlighted(highlighted); }
    void SwitchTo(HeroesScreenTab tab);
    void SelectEquippedSkin();
    void RefreshBarItems() const;

    // The constructor moves its argument in here only after heroes and heroesScrollIndex have read
    // it, which rests on this order of declaration.
    const std::shared_ptr<HeroesModel> _heroes;
    const std::shared_ptr<HeroTalentsModel> _heroTalents;
    const std::shared_ptr<PlayerTalentsModel> _playerTalents;
    const std::shared_ptr<MetaNavigator> _uiModel;
    const std::shared_ptr<LandingScreenBackgroundModel> _background;
    const std::shared_ptr<Ibo::UI::Meta::ShowTalentsScreen> _showTalents;
    const std::shared_ptr<BarItems> _barItems;
    // Initialised from heroes at heroesScrollIndex, so it must be declared after both, and the
    // equipped hero has to be in that list.
    std::shared_ptr<HeroesScreenHeroViewModel> _selectedHero;
    std::shared_ptr<HeroSkinViewModel> _selectedSkin;
    HeroesScreenTab _currentTab = HeroesScreenTab::Heroes;
    // Held while the biography is open. For the other tabs SwitchTo() overwrites it with an empty
    // one, which is its only step to bring the bottom bar back.
    Disposable _bottomBarHidden;
    bool _isDisposed = false;
    // Raised when the page changes its hero, skin or tab; without that, readers that compare
    // versions could keep old values.
    int32_t _version = 0;
};
DESCRIBED(HeroesScreenViewModel)

} // namespace Kvd::Heroes::Presentation
