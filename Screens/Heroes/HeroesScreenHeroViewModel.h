#pragma once
#include "Screens/Heroes/HeroViewModel.h"

namespace Kvd::Heroes::Presentation {

class HeroesScreenHeroViewModel;

// A screen with a list of heroes, of which one can be selected.
struct ISelectableHeroContainer {
    virtual ~ISelectableHeroContainer() = default;

    virtual void TrySelectHero(std::shared_ptr<HeroesScreenHeroViewModel> hero) = 0;
    virtual std::shared_ptr<HeroesScreenHeroViewModel> selectedHero() const = 0;
};

// Tells the player that his own level is too low for the hero's next one.
struct ShowHeroLevelUpLowPlayerLevel : std::function<Async<>(HeroId heroId, CancellationToken token)> {
    using function::function;
};

// A hero in the list of the heroes screen or of the talents screen.
class HeroesScreenHeroViewModel final : public HeroViewModel,
                                        public std::enable_shared_from_this<HeroesScreenHeroViewModel> {
public:
    HeroesScreenHeroViewModel(
        HeroId id, ISelectableHeroContainer* container, std::shared_ptr<MetaNavigator> uiModel, OwnScope scope)
        : HeroViewModel(id, std::move(scope)), rootContext(*container), _uiModel(std::move(uiModel)) {}

    ISelectableHeroContainer& rootContext;
    bool isSelected() const { return rootContext.selectedHero().get() == this; }
    bool isNotSelectedAndLocked() const { return !isSelected() && !isHeroUnlocked(); }
    bool isNotSelectedAndUnlocked() const { return !isSelected() && isHeroUnlocked(); }
    bool isHighlighted() const { return _uiModel->IsElementHighlighted(UIElementIdFactory::HeroItem(heroId)); }
    void Select() { rootContext.TrySelectHero(shared_from_this()); }
    // Returns whether he is available; if not, it shows the hint that says so.
    bool CheckAvailable() const;

    bool canEquip() const { return canEquipHero() == CantEquipHeroReason::None; }
    bool showUnlock() const { return !isHeroUnavailable() && !isHeroUnlocked(); }
    bool showLevelUp() const { return isHeroEquipped() && !isMaxLevel(); }
    bool showIsMaxLevel() const { return isHeroEquipped() && isMaxLevel(); }
    void Equip() const;
    void CheckAndLevelUpHero() const;

    bool showLevelUpBadge() const { return _rules.GetConfigRef()->showBadgeOnLevelUpAvailable && canLevelUpHero(); }
    bool showEvolutionBadge() const { return _rules.GetConfigRef()->showBadgeOnEvolutionAvailable && canEvoluteHero(); }
    bool showBadge() const { return showLevelUpBadge() || showEvolutionBadge(); }
    bool hasTalentsBadge() const { return canBuyAnyTalent(); }

private:
    const std::shared_ptr<MetaNavigator> _uiModel;
};
DESCRIBED(HeroesScreenHeroViewModel)
using HeroesScreenHeroViewModelFactory = ViewModelFactory<HeroesScreenHeroViewModel, HeroId, ISelectableHeroContainer*>;

// Returns all heroes for a screen: the available ones first, each group in the order of their records.
ViewModels<HeroesScreenHeroViewModel> ListHeroes(ISelectableHeroContainer& container,
    const std::shared_ptr<HeroesModel>& heroes, std::shared_ptr<HeroesScreenHeroViewModelFactory> makeHero);
// Returns the position of a hero in such a list.
int32_t IndexOfHero(const ViewModels<HeroesScreenHeroViewModel>& heroes, HeroId id);

} // namespace Kvd::Heroes::Presentation
