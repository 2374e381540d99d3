#pragma once
#include "Heroes/HeroesRules.h"
#include "Rules/Command.h"

namespace Kvd::Heroes::Model {

class HeroesModel final : public FeatureModel<HeroesRules, "heroes"> {
public:
    using FeatureModel::FeatureModel;

    // Returns the shared perk, if any, followed by the hero's own.
    static List<Ref<HeroPerkRef>> GetAllPerks(Ref<HeroEvolutionRef> evolution) {
        List<Ref<HeroPerkRef>> perks;
        if (evolution->sharedPerkRef) perks.Add(evolution->sharedPerkRef);
        perks.AddRange(evolution->perkRefs);
        return perks;
    }
    bool CanLevelUpAnyHero() const {
        return std::ranges::any_of(rules.GetAllHeroes(), [this](HeroId hero) { return rules.CanLevelUpHero(hero); });
    }
    bool CanEvoluteAnyHero() const {
        return std::ranges::any_of(rules.GetAllHeroes(), [this](HeroId hero) { return rules.CanEvoluteHero(hero); });
    }

    COMMAND(EquipHero, heroId);
    COMMAND(EquipSkin, skinRef);
    COMMAND(LevelUpHero, heroId);
    COMMAND(EvoluteHero, heroId);
};

} // namespace Kvd::Heroes::Model

using Kvd::Heroes::Model::HeroesModel;
