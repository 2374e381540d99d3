#pragma once
#include "Rules/Command.h"
#include "Talents/HeroTalentsRules.h"

namespace Kvd::Features::HeroTalents::Model {

class HeroTalentsModel final : public FeatureModel<HeroTalentsRules, "heroTalents"> {
public:
    using FeatureModel::FeatureModel;

    // Returns whether at most the price stands in the way.
    bool IsTalentAvailable(HeroTalentId talent) const {
        return CanBuy(talent) || rules.CanPurchaseTalent(talent) == CanPurchaseHeroTalentErrorCode::InsufficientFunds;
    }
    bool IsAnyTalentForHeroAvailable(HeroId hero) const {
        return HasTalent(hero, &HeroTalentsModel::IsTalentAvailable);
    }
    bool CanBuyAnyTalent(HeroId hero) const { return HasTalent(hero, &HeroTalentsModel::CanBuy); }

    COMMAND(PurchaseTalent, talentId);

private:
    bool CanBuy(HeroTalentId talent) const {
        return rules.CanPurchaseTalent(talent) == CanPurchaseHeroTalentErrorCode::None;
    }
    bool HasTalent(HeroId hero, bool (HeroTalentsModel::*test)(HeroTalentId) const) const {
        return rules.IsFeatureAvailable() &&
               std::ranges::any_of(rules.GetAllHeroTalents(hero), std::bind_front(test, this));
    }
};

} // namespace Kvd::Features::HeroTalents::Model

using Kvd::Features::HeroTalents::Model::HeroTalentsModel;
