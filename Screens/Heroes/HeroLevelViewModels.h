#pragma once
#include "Equipment/EquipmentModel.h"
#include "Screens/Heroes/HeroItemViewModels.h"
#include "Shell/Items/InventoryPriceViewModel.h"

namespace Kvd::Heroes::Presentation {

// The flat health and attack that one level or evolution of a hero adds.
struct HeroLevelModifiersSummaryViewModel final {
    HeroLevelModifiersSummaryViewModel(const BaseHeroLevelRef& step, const EquipmentRules& equipment);

    bool hasGearScore() const { return hasHealth() || hasAttack(); }
    int32_t gearScoreAmount() const { return healthAmount() + attackAmount(); }
    bool hasHealth() const { return healthAmount() > 0; }
    int32_t healthAmount() const { return _summary.bonusHP; }
    bool hasAttack() const { return attackAmount() > 0; }
    int32_t attackAmount() const { return _summary.bonudAttack; }

private:
    ModifiersSummary _summary;
};
DESCRIBED(HeroLevelModifiersSummaryViewModel)

class HeroLevelViewModel final : public Mvvm::IVersioned {
public:
    HeroLevelViewModel(Ref<HeroLevelRef> level, std::shared_ptr<HeroesModel> heroes,
        std::shared_ptr<EquipmentModel> equipment, std::shared_ptr<HeroViewModelFactory> makeHero,
        std::shared_ptr<InventoryPriceViewModelFactory> makePrice);

    int32_t version() const override { return _heroes->version(); }

    const Ref<HeroLevelRef> heroLevelRef;
    const std::shared_ptr<HeroLevelModifiersSummaryViewModel> modifiersSummary;
    // Describes the perks that add no flat health or attack, and so are missing from `modifiersSummary`.
    List<ModifiersDescriptionData> otherPerkDescriptions;
    std::shared_ptr<HeroViewModel> heroByLevel() const { return _hero.value(); }
    int32_t levelIndex() const { return HeroesRules::GetLevelIndex(heroLevelRef); }
    bool isLevelUnlocked() const { return _heroes->rules.IsLevelUnlocked(heroLevelRef); }
    std::shared_ptr<InventoryPriceViewModel> levelPrice() const { return _price.value(); }

private:
    const std::shared_ptr<HeroesModel> _heroes;
    const CachedChild<HeroViewModel> _hero;
    const CachedChild<InventoryPriceViewModel> _price;
};
DESCRIBED(HeroLevelViewModel)
using HeroLevelViewModelFactory = ViewModelFactory<HeroLevelViewModel, Ref<HeroLevelRef>>;

// A star of a hero's rank, of the local player or of a profile.
struct IHeroEvolutionViewModel {
    virtual ~IHeroEvolutionViewModel() = default;

    // Returns whether the hero has reached it.
    virtual bool isEvolutionUnlocked() const = 0;
};
DESCRIBED(IHeroEvolutionViewModel)

class HeroEvolutionViewModel final : public IHeroEvolutionViewModel, public Mvvm::IVersioned {
public:
    HeroEvolutionViewModel(Ref<HeroEvolutionRef> evolution, std::shared_ptr<HeroesModel> heroes,
        std::shared_ptr<EquipmentModel> equipment, std::shared_ptr<HeroViewModelFactory> makeHero,
        std::shared_ptr<HeroPerkViewModelFactory> makePerk);

    int32_t version() const override { return _heroes->version(); }

    const Ref<HeroEvolutionRef> heroEvolutionRef;
    const std::shared_ptr<HeroLevelModifiersSummaryViewModel> modifiersSummary;
    // The shared perk comes first.
    const ViewModels<HeroPerkViewModel> allPerks;
    List<ModifiersDescriptionData> allPerkDescriptions;
    std::shared_ptr<HeroViewModel> heroByEvolution() const { return _hero.value(); }

    int32_t evolutionIndex() const { return HeroesRules::GetEvolutionIndex(heroEvolutionRef); }
    int32_t evolution() const { return evolutionIndex() + 1; }
    bool isEvolutionUnlocked() const override { return _heroes->rules.IsEvolutionUnlocked(heroEvolutionRef); }
    // Is the evolution still ahead, or the current one?
    bool isUnlocked() const { return GetStepsAhead() >= 0; }
    bool isCurrent() const { return GetStepsAhead() == 0; }
    bool isNext() const { return GetStepsAhead() == 1; }
    bool showEvolute() const;

private:
    int32_t GetStepsAhead() const;

    const std::shared_ptr<HeroesModel> _heroes;
    const CachedChild<HeroViewModel> _hero;
};
DESCRIBED(HeroEvolutionViewModel)
using HeroEvolutionViewModelFactory = ViewModelFactory<HeroEvolutionViewModel, Ref<HeroEvolutionRef>>;

} // namespace Kvd::Heroes::Presentation
