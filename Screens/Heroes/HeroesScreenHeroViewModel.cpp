/*
 * Carries out the actions of a hero in a selectable list, and builds that list for a screen.
 * Equipping and levelling reach the shared heroes model only after the checks made here. The
 * heroes keep a reference to their container, so it must outlive the list.
 */
#include "Screens/Heroes/HeroesScreenHeroViewModel.h"

#include "Shell/Common/Hints.h"

namespace Kvd::Heroes::Presentation {

// The VOLATILE four depend on the container's selection or the navigator's highlight, and
// version(), which follows the heroes model alone, does not cover either.
DESCRIBE(HeroesScreenHeroViewModel,
    BASE(HeroViewModel) PROPERTIES(isSelected, isNotSelectedAndLocked, isNotSelectedAndUnlocked, isHighlighted,
        canEquip, showUnlock, showLevelUp, showIsMaxLevel, showLevelUpBadge, showEvolutionBadge, showBadge,
        hasTalentsBadge) ACTIONS(Select, Equip, CheckAndLevelUpHero)
        VOLATILE(isSelected, isNotSelectedAndLocked, isNotSelectedAndUnlocked, isHighlighted))

bool HeroesScreenHeroViewModel::CheckAvailable() const {
    if (isHeroUnavailable()) (*_scope->Resolve<ShowLocalizedTextHint>())(_rules.GetConfigRef()->lidHeroUnavailable);
    return !isHeroUnavailable();
}

void HeroesScreenHeroViewModel::Equip() const {
    if (canEquip()) _heroes->EquipHero(heroId);
}

void HeroesScreenHeroViewModel::CheckAndLevelUpHero() const {
    // The first failed check ends the attempt: the general lock, then the player's level, then the
    // price. When TryShowInsufficientFunds returns true, no level-up follows.
    if (!isLevelUpUnlocked())
        (*_scope->Resolve<ShowLocalizedTextHint>())(_rules.GetConfigRef()->lidLevelUpLocked);
    else if (!isPlayerLevelEnough())
        (*_scope->Resolve<ShowHeroLevelUpLowPlayerLevel>())(heroId, {}).Detach();
    else if (!_scope->Resolve<IFundsRegulator>()->TryShowInsufficientFunds(_rules.GetLevelUpPrice(heroId)))
        _heroes->LevelUpHero(heroId);
}

ViewModels<HeroesScreenHeroViewModel> ListHeroes(ISelectableHeroContainer& container,
    const std::shared_ptr<HeroesModel>& heroes, std::shared_ptr<HeroesScreenHeroViewModelFactory> makeHero) {
    auto list = MakeViewModels<HeroesScreenHeroViewModel>([heroes] { return heroes->rules.GetAllHeroes(); },
        [&container, makeHero = std::move(makeHero)](HeroId id) { return (*makeHero)(id, &container); }, heroes);
    // False sorts before true, so available heroes lead: with orders 5 and 2 available and 1
    // unavailable, the list is 2, 5, 1.
    list->sortingComparison(Mvvm::ComparisonBuilder<std::shared_ptr<HeroesScreenHeroViewModel>>()
            .Ascending(&HeroViewModel::isHeroUnavailable)
            .Ascending([](const auto& hero) {
        return hero->heroRef()->visualRef()->order;
    }).Build());
    return list;
}

int32_t IndexOfHero(const ViewModels<HeroesScreenHeroViewModel>& heroes, HeroId id) {
    // An id that is not in the list gives the list's size, not -1.
    return std::ranges::find(*heroes, id, &HeroViewModel::heroId) - heroes->begin();
}

} // namespace Kvd::Heroes::Presentation
