#include "Screens/Talents/TalentsScreenViewModel.h"

#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Features::TalentsCommon::Presentation {

DESCRIBE(TalentsScreenViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(playerLevel, outfitSummary, heroes,
        heroesScrollIndex, selectedHero, heroTalents, heroTalentsScrollIndex, isAnyHeroTalentHighlighted,
        isCommonTalents, playerTalents, playerTalentsScrollIndex, havePlayerTalentsBadge, isAnyPlayerTalentHighlighted)
        ACTIONS(SelectCommonTalents, Close) VOLATILE(isAnyHeroTalentHighlighted, isAnyPlayerTalentHighlighted))

static const MetaScopeEntry talentsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindFactories<HeroTalentViewModelFactory, PlayerTalentViewModelFactory>(scope);
    BindWindow<Ibo::UI::Meta::ShowTalentsScreen, TalentsScreenViewModel>(scope);
});

template<class T> static ViewModels<T> InSortingOrder(ViewModels<T> talents) {
    talents->sortingComparison(Mvvm::ComparisonBuilder<std::shared_ptr<T>>()
            .Ascending([](const auto& talent) {
        return talent->talentRef->sortingOrder;
    }).Build());
    return talents;
}

TalentsScreenViewModel::TalentsScreenViewModel(std::optional<HeroId> heroId, std::shared_ptr<HeroesModel> heroesModel,
    std::shared_ptr<HeroTalentsModel> heroTalentsModel, std::shared_ptr<PlayerTalentsModel> playerTalentsModel,
    std::shared_ptr<EquipmentModel> equipment, std::shared_ptr<MetaNavigator> uiModel,
    std::shared_ptr<HeroesScreenHeroViewModelFactory> makeHero,
    std::shared_ptr<HeroTalentViewModelFactory> makeHeroTalent,
    std::shared_ptr<PlayerTalentViewModelFactory> makePlayerTalent,
    std::shared_ptr<PlayerLevelViewModelFactory> makePlayerLevel)
    : playerLevel((*makePlayerLevel)()), heroes(ListHeroes(*this, heroesModel, std::move(makeHero))),
      heroTalents(InSortingOrder(MakeViewModels<HeroTalentViewModel>(
          [this, heroTalentsModel] {
              return _selectedHero ? heroTalentsModel->rules.GetAllHeroTalents(_selectedHero->heroId)
                                   : List<HeroTalentId>();
          }, *makeHeroTalent, Mvvm::Versioned::By(*this)))),
      playerTalents(InSortingOrder(
          MakeViewModels<PlayerTalentViewModel>([this] { return _playerTalents->rules.GetAllPlayerTalents(); },
              *makePlayerTalent, Mvvm::Versioned::immutable))),
      _equipment(std::move(equipment)), _playerTalents(std::move(playerTalentsModel)),
      _visibleMark(uiModel->OnElementVisible(UIElementIdFactory::TalentsScreen())) {
    const HeroId equipped = heroesModel->rules.GetEquippedHero();
    if (!heroId && !havePlayerTalentsBadge() && heroTalentsModel->CanBuyAnyTalent(equipped)) heroId = equipped;
    _heroesScrollIndex = IndexOfHero(heroes, heroId.value_or(equipped));
    if (heroId) Select((*heroes)[_heroesScrollIndex]);

    const auto firstOpen = std::ranges::find_if_not(*playerTalents, &TalentViewModel::isTalentPurchased);
    _playerTalentsScrollIndex = std::max<int32_t>(firstOpen - playerTalents->begin() - 1, 0);
}

void TalentsScreenViewModel::SetClosed() {
    _visibleMark.Dispose();
    RootDialog::SetClosed();
}

void TalentsScreenViewModel::TrySelectHero(std::shared_ptr<HeroesScreenHeroViewModel> hero) {
    if (hero->CheckAvailable()) Select(std::move(hero));
}

void TalentsScreenViewModel::Select(std::shared_ptr<HeroesScreenHeroViewModel> hero) {
    if (hero == _selectedHero) return;
    _selectedHero = std::move(hero);
    _version++;
    _heroTalentsScrollIndex = _selectedHero ? 0 : -1;
    for (int32_t i = 0; i < heroTalents->Count(); i++)
        if ((*heroTalents)[i]->isTalentPurchased()) _heroTalentsScrollIndex = i;
}

bool TalentsScreenViewModel::isAnyHeroTalentHighlighted() const {
    return std::ranges::any_of(*heroTalents, &TalentViewModel::isItemOrTooltipHighlighted);
}

bool TalentsScreenViewModel::isAnyPlayerTalentHighlighted() const {
    return std::ranges::any_of(*playerTalents, &TalentViewModel::isItemOrTooltipHighlighted);
}

} // namespace Kvd::Features::TalentsCommon::Presentation
