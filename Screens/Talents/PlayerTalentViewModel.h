#pragma once
#include "Screens/Talents/TalentViewModel.h"
#include "Talents/PlayerTalentsModel.h"

namespace Kvd::Features::PlayerTalents::Presentation {

// A talent that acts for every hero.
class PlayerTalentViewModel final : public TalentViewModel {
public:
    PlayerTalentViewModel(PlayerTalentId id, std::shared_ptr<PlayerTalentsModel> talents, OwnScope scope)
        : TalentViewModel(talents->rules.GetTalentRef(id), *scope), playerTalentId(id), _talents(std::move(talents)) {}

    const PlayerTalentId playerTalentId;
    std::optional<PlayerTalentId> talentParent() const { return _talents->rules.GetTalentParent(playerTalentId); }
    std::optional<PlayerTalentId> talentChild() const { return _talents->rules.GetTalentChild(playerTalentId); }
    bool haveParentTalent() const override { return talentParent().has_value(); }
    bool haveChildTalent() const override { return talentChild().has_value(); }

    int32_t requiredLevelIndex() const { return _talents->rules.GetRequiredLevelIndex(playerTalentId); }
    int32_t requiredLevel() const { return requiredLevelIndex() + 1; }
    // Is the talent the first or last in a row of talents that require the same level?
    bool isFirstInLevel() const { return !IsOfSameLevel(talentParent()); }
    bool isLastInLevel() const { return !IsOfSameLevel(talentChild()); }
    bool isNotFirstAndLastInLevel() const { return !isFirstInLevel() && !isLastInLevel(); }

    CanPurchasePlayerTalentErrorCode canPurchaseTalent() const {
        return _talents->rules.CanPurchaseTalent(playerTalentId);
    }
    bool isTalentPurchased() const override { return _talents->rules.IsTalentPurchased(playerTalentId); }
    bool isTalentAvailable() const override { return _talents->IsTalentAvailable(playerTalentId); }
    bool canPurchase() const override { return canPurchaseTalent() == Error::None; }
    bool isLockedByPrev() const override { return canPurchaseTalent() == Error::LockedByParent; }
    bool isLockedByLevel() const { return _talents->rules.IsLockedByLevel(playerTalentId); }
    bool isLockedByLevelAndNotByPrev() const { return isLockedByLevel() && !isLockedByPrev(); }
    bool isLockedByPrevAndNotByLevel() const { return isLockedByPrev() && !isLockedByLevel(); }
    // Returns whether the level barrier of the chain begins here.
    bool isFirstLockedByLevel() const {
        return isLockedByLevel() && haveParentTalent() && !_talents->rules.IsLockedByLevel(*talentParent());
    }

private:
    using Error = CanPurchasePlayerTalentErrorCode;

    void PurchaseTalent() const override { _talents->PurchaseTalent(playerTalentId); }
    bool IsOfSameLevel(std::optional<PlayerTalentId> other) const {
        return other && _talents->rules.GetRequiredLevelIndex(*other) == requiredLevelIndex();
    }

    const std::shared_ptr<PlayerTalentsModel> _talents;
};
DESCRIBED(PlayerTalentViewModel)
using PlayerTalentViewModelFactory = ViewModelFactory<PlayerTalentViewModel, PlayerTalentId>;

} // namespace Kvd::Features::PlayerTalents::Presentation

using Kvd::Features::PlayerTalents::Presentation::PlayerTalentViewModel;
using Kvd::Features::PlayerTalents::Presentation::PlayerTalentViewModelFactory;
