#pragma once
#include "Screens/Heroes/HeroesScreenHeroViewModel.h"
#include "Screens/PlayerLevel/PlayerLevelViewModel.h"
#include "Screens/Talents/PlayerTalentViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Features::TalentsCommon::Presentation {

using Heroes::Presentation::HeroesScreenHeroViewModel;
using Heroes::Presentation::HeroesScreenHeroViewModelFactory;

// The talents page: the common talents while no hero is selected, else those of that hero.
class TalentsScreenViewModel final : public Ibo::UI::RootDialog<>,
                                     public Mvvm::IVersioned,
                                     public Heroes::Presentation::ISelectableHeroContainer {
public:
    // Opens the talents of a hero; without one, where there is something to buy, preferring the common talents.
    TalentsScreenViewModel(std::optional<HeroId> heroId, std::shared_ptr<HeroesModel> heroesModel,
        std::shared_ptr<HeroTalentsModel> heroTalentsModel, std::shared_ptr<PlayerTalentsModel> playerTalentsModel,
        std::shared_ptr<EquipmentModel> equipment, std::shared_ptr<MetaNavigator> uiModel,
        std::shared_ptr<HeroesScreenHeroViewModelFactory> makeHero,
        std::shared_ptr<HeroTalentViewModelFactory> makeHeroTalent,
        std::shared_ptr<PlayerTalentViewModelFactory> makePlayerTalent,
        std::shared_ptr<PlayerLevelViewModelFactory> makePlayerLevel);

    int32_t version() const override { return _equipment->version() + _version; }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
    void SetClosed() override;

    const std::shared_ptr<PlayerLevelViewModel> playerLevel;
    OutfitSummary outfitSummary() const { return _equipment->rules.GetOutfitSummary(); }

    const ViewModels<HeroesScreenHeroViewModel> heroes;
    int32_t heroesScrollIndex() const { return _heroesScrollIndex; }
    std::shared_ptr<HeroesScreenHeroViewModel> selectedHero() const override { return _selectedHero; }
    void TrySelectHero(std::shared_ptr<HeroesScreenHeroViewModel> hero) override;
    const ViewModels<HeroTalentViewModel> heroTalents;
    // The last talent that was bought when the hero was selected; -1 without a hero.
    int32_t heroTalentsScrollIndex() const { return _heroTalentsScrollIndex; }
    bool isAnyHeroTalentHighlighted() const;

    bool isCommonTalents() const { return !_selectedHero; }
    void SelectCommonTalents() { Select(nullptr); }
    const ViewModels<PlayerTalentViewModel> playerTalents;
    // The last of the talents that were bought without a gap when the screen opened.
    int32_t playerTalentsScrollIndex() const { return _playerTalentsScrollIndex; }
    bool havePlayerTalentsBadge() const { return _playerTalents->CanBuyAnyTalent(); }
    bool isAnyPlayerTalentHighlighted() const;

private:
    void Select(std::shared_ptr<HeroesScreenHeroViewModel> hero);

    const std::shared_ptr<EquipmentModel> _equipment;
    const std::shared_ptr<PlayerTalentsModel> _playerTalents;
    std::shared_ptr<HeroesScreenHeroViewModel> _selectedHero;
    int32_t _heroesScrollIndex = 0, _heroTalentsScrollIndex = -1, _playerTalentsScrollIndex = 0, _version = 0;
    Disposable _visibleMark;
};
DESCRIBED(TalentsScreenViewModel)

} // namespace Kvd::Features::TalentsCommon::Presentation
