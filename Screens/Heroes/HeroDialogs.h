#pragma once
#include "Screens/Heroes/HeroViewModel.h"
#include "Screens/PlayerLevel/PlayerLevelViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Heroes::Presentation {

// A dialog about one hero.
struct HeroDialog : Ibo::UI::RootDialog<> {
    HeroDialog(HeroId id, std::shared_ptr<HeroViewModelFactory> makeHero) : hero((*makeHero)(id)) {}

    const std::shared_ptr<HeroViewModel> hero;
};
DESCRIBED(HeroDialog)

// Celebrates a newly unlocked hero.
class NewHeroFanfareViewModel final : public HeroDialog {
public:
    NewHeroFanfareViewModel(
        HeroId id, std::shared_ptr<HeroViewModelFactory> makeHero, std::shared_ptr<MetaNavigator> uiModel)
        : HeroDialog(id, std::move(makeHero)), _uiModel(std::move(uiModel)) {}

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::levelUpFanfare; }
    bool isHighlightedCloseButton() const {
        return _uiModel->IsElementHighlighted(UIElementIdFactory::NewHeroFanfareCloseButton());
    }

private:
    const std::shared_ptr<MetaNavigator> _uiModel;
};
DESCRIBED(NewHeroFanfareViewModel)

// Celebrates an evolution.
struct HeroRankUpFanfareViewModel final : HeroDialog {
    using HeroDialog::HeroDialog;

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::levelUpFanfare; }
};
DESCRIBED(HeroRankUpFanfareViewModel)

// Presents a hero who is offered as a reward.
struct BattlePassHeroInfoWindowViewModel final : HeroDialog {
    using HeroDialog::HeroDialog;

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::windowsWithTopBar; }
    std::shared_ptr<HeroViewModel> selectedHero() const { return hero; }
};
DESCRIBED(BattlePassHeroInfoWindowViewModel)

// The evolutions of a hero, scrolled to the next one.
struct HeroEvolutionScreenViewModel final : HeroDialog, Mvvm::IVersioned {
    using HeroDialog::HeroDialog;

    int32_t version() const override { return hero->version(); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
    int32_t scrollIndex() const { return std::min(hero->evolutionIndex() + 1, hero->maxEvolutionIndex()); }
};
DESCRIBED(HeroEvolutionScreenViewModel)

// Says that the player's own level is too low for the hero's next one, and offers the ways to gain experience.
class HeroLevelUpLowPlayerLevelScreenViewModel final : public HeroDialog, public Mvvm::IVersioned {
public:
    HeroLevelUpLowPlayerLevelScreenViewModel(HeroId id, std::shared_ptr<HeroViewModelFactory> makeHero,
        std::shared_ptr<PlayerLevelViewModelFactory> makePlayer, std::shared_ptr<MetaModel> meta, OwnScope scope)
        : HeroDialog(id, std::move(makeHero)), player((*makePlayer)()), _meta(std::move(meta)),
          _scope(std::move(scope)) {}

    int32_t version() const override { return _meta->version(); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }

    const std::shared_ptr<PlayerLevelViewModel> player;
    bool canShowTrials() const;
    bool canShowChallenges() const;
    bool canShowCampaigns() const { return true; }
    // Each closes this window, unless its way is not open.
    void ShowTrials();
    void ShowChallenges();
    void ShowCampaigns();
    void CloseByBackground() { Close(); }
    void CloseByButton() { Close(); }

private:
    const std::shared_ptr<MetaModel> _meta;
    const OwnScope _scope;
};
DESCRIBED(HeroLevelUpLowPlayerLevelScreenViewModel)

} // namespace Kvd::Heroes::Presentation
