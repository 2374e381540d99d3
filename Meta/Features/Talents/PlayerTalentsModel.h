#pragma once
#include "Rules/Command.h"
#include "Talents/PlayerTalentsRules.h"

namespace Kvd::Features::PlayerTalents::Model {

class PlayerTalentsModel final : public FeatureModel<PlayerTalentsRules, "playerTalents"> {
public:
    using FeatureModel::FeatureModel;

    // Returns whether at most the price stands in the way.
    bool IsTalentAvailable(PlayerTalentId talent) const {
        return CanBuy(talent) || rules.CanPurchaseTalent(talent) == CanPurchasePlayerTalentErrorCode::InsufficientFunds;
    }
    bool IsAnyTalentAvailable() const { return HasTalent(&PlayerTalentsModel::IsTalentAvailable); }
    bool CanBuyAnyTalent() const { return HasTalent(&PlayerTalentsModel::CanBuy); }

    COMMAND(PurchaseTalent, talentId);

private:
    bool CanBuy(PlayerTalentId talent) const {
        return rules.CanPurchaseTalent(talent) == CanPurchasePlayerTalentErrorCode::None;
    }
    bool HasTalent(bool (PlayerTalentsModel::*test)(PlayerTalentId) const) const {
        return rules.IsFeatureAvailable() &&
               std::ranges::any_of(rules.GetAllPlayerTalents(), std::bind_front(test, this));
    }
};

} // namespace Kvd::Features::PlayerTalents::Model

using Kvd::Features::PlayerTalents::Model::PlayerTalentsModel;
