/*
 * Ties the heroes screens into the app through two static objects: one fills the scope with
 * factories and windows, the other decides whether the heroes page carries a badge. View models
 * then open these windows by resolving the matching Show type.
 */
#include "Screens/Heroes/HeroDialogs.h"
#include "Screens/Heroes/HeroesScreenViewModel.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Navigation/PageEntries.h"

namespace Kvd::Heroes::Presentation {

static const MetaScopeEntry heroesRegistration([](Jub::DI::IScopeConfiguration& scope) {
    using enum Ibo::UI::Root::Background;
    BindFactories<HeroViewModelFactory, HeroesScreenHeroViewModelFactory, HeroRefViewModelFactory,
        HeroPartViewModelFactory, HeroSkinViewModelFactory, SkillViewModelFactory, HeroPerkViewModelFactory,
        HeroLevelViewModelFactory, HeroEvolutionViewModelFactory>(scope);
    BindWindow<Ibo::UI::Meta::ShowHeroesScreen, HeroesScreenViewModel>(scope);
    BindWindow<ShowHeroEvolution, HeroEvolutionScreenViewModel>(scope);
    BindWindow<ShowHeroLevelUpLowPlayerLevel, HeroLevelUpLowPlayerLevelScreenViewModel>(scope);
    BindWindow<ShowHeroInfoScreen, BattlePassHeroInfoWindowViewModel>(scope);
    // Unlike the other windows here, this one passes a Finish value instead of taking the default.
    BindWindow<Ibo::UI::Meta::ShowNewHeroFanfare, NewHeroFanfareViewModel>(
        scope, Blurred, Ibo::UI::Root::Finish::WhenClosing);
    BindWindow<ShowHeroRankUpFanfare, HeroRankUpFanfareViewModel>(scope, Blurred);
});

static const PageBadge heroesPageBadge(MainPages::Heroes, [](Jub::DI::IScope& scope) {
    const HeroesRules& heroes = scope.Resolve<HeroesModel>()->rules;
    const HeroId equipped = heroes.GetEquippedHero();
    // Only the equipped hero counts, and each flag gates its own test: with the level-up flag off
    // and the evolution flag on, a hero who can only level up gives no badge.
    return (heroes.GetConfigRef()->showBadgeOnLevelUpAvailable && heroes.CanLevelUpHero(equipped)) ||
           (heroes.GetConfigRef()->showBadgeOnEvolutionAvailable && heroes.CanEvoluteHero(equipped));
});

} // namespace Kvd::Heroes::Presentation
