#include "Screens/Heroes/HeroLevelViewModels.h"

#include "Screens/Heroes/HeroViewModel.h"

namespace Kvd::Heroes::Presentation {

DESCRIBE(HeroLevelModifiersSummaryViewModel,
    PROPERTIES(hasGearScore, gearScoreAmount, hasHealth, healthAmount, hasAttack, attackAmount)
        IMMUTABLE(hasGearScore, gearScoreAmount, hasHealth, healthAmount, hasAttack, attackAmount))
DESCRIBE(HeroLevelViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(heroLevelRef, modifiersSummary, otherPerkDescriptions, heroByLevel, levelIndex,
        isLevelUnlocked, levelPrice) IMMUTABLE(heroLevelRef, modifiersSummary, otherPerkDescriptions))
DESCRIBE(IHeroEvolutionViewModel, PROPERTIES(isEvolutionUnlocked))
DESCRIBE(HeroEvolutionViewModel,
    INTERFACES(IHeroEvolutionViewModel, Mvvm::IVersioned) PROPERTIES(heroEvolutionRef, modifiersSummary, allPerks,
        allPerkDescriptions, heroByEvolution, evolutionIndex, evolution, isUnlocked, isCurrent, isNext, showEvolute)
        IMMUTABLE(heroEvolutionRef, modifiersSummary, allPerkDescriptions))

HeroLevelModifiersSummaryViewModel::HeroLevelModifiersSummaryViewModel(
    const BaseHeroLevelRef& step, const EquipmentRules& equipment) {
    List<Ref<ModifierRef>> modifiers;
    if (step.sharedPerkRef) modifiers.AddRange(step.sharedPerkRef->modifierRefs);
    for (const Ref<HeroPerkRef> perk : step.perkRefs) modifiers.AddRange(perk->modifierRefs);
    _summary = equipment.GetModifiersSummary(modifiers);
}

HeroLevelViewModel::HeroLevelViewModel(Ref<HeroLevelRef> level, std::shared_ptr<HeroesModel> heroes,
    std::shared_ptr<EquipmentModel> equipment, std::shared_ptr<HeroViewModelFactory> makeHero,
    std::shared_ptr<InventoryPriceViewModelFactory> makePrice)
    : heroLevelRef(level),
      modifiersSummary(std::make_shared<HeroLevelModifiersSummaryViewModel>(*level, equipment->rules)),
      _heroes(std::move(heroes)),
      _hero([this] { return _heroes->rules.GetHeroByLevel(heroLevelRef); }, *makeHero, _heroes),
      _price([level] { return &HeroesRules::GetLevelPrice(level); }, ByIdentity(std::move(makePrice)), _heroes) {
    const auto describe = [&](Ref<HeroPerkRef> perk) {
        const ModifiersSummary gains = equipment->rules.GetModifiersSummary(perk->modifierRefs);
        if (gains.bonusHP <= 0 && gains.bonudAttack <= 0)
            otherPerkDescriptions.AddRange(HeroPerkViewModel(perk).descriptions);
    };
    std::ranges::for_each(level->perkRefs, describe);
    if (level->sharedPerkRef) describe(level->sharedPerkRef);
}

HeroEvolutionViewModel::HeroEvolutionViewModel(Ref<HeroEvolutionRef> evolution, std::shared_ptr<HeroesModel> heroes,
    std::shared_ptr<EquipmentModel> equipment, std::shared_ptr<HeroViewModelFactory> makeHero,
    std::shared_ptr<HeroPerkViewModelFactory> makePerk)
    : heroEvolutionRef(evolution),
      modifiersSummary(std::make_shared<HeroLevelModifiersSummaryViewModel>(*evolution, equipment->rules)),
      allPerks(MakeViewModels<HeroPerkViewModel>(
          [evolution] { return HeroesModel::GetAllPerks(evolution); }, *makePerk, heroes)),
      _heroes(std::move(heroes)),
      _hero([this] { return _heroes->rules.GetHeroByEvolution(heroEvolutionRef); }, *makeHero, _heroes) {
    for (const auto& perk : *allPerks) allPerkDescriptions.AddRange(perk->descriptions);
}

int32_t HeroEvolutionViewModel::GetStepsAhead() const { return evolutionIndex() - heroByEvolution()->evolutionIndex(); }

bool HeroEvolutionViewModel::showEvolute() const { return isNext() && heroByEvolution()->showEvolute(); }

} // namespace Kvd::Heroes::Presentation
