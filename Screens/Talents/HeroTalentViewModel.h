#pragma once
#include "Screens/Heroes/HeroItemViewModels.h"
#include "Screens/Talents/TalentViewModel.h"
#include "Talents/HeroTalentsModel.h"

namespace Kvd::Features::HeroTalents::Presentation {

// A talent of one hero.
class HeroTalentViewModel final : public TalentViewModel {
public:
    HeroTalentViewModel(HeroTalentId id, std::shared_ptr<HeroTalentsModel> talents,
        std::shared_ptr<HeroViewModelFactory> makeHero, OwnScope scope)
        : TalentViewModel(talents->rules.GetTalentRef(id), *scope), heroTalentId(id), _talents(std::move(talents)),
          _hero([this] { return _talents->rules.GetHeroId(heroTalentId); }, *makeHero, _talents) {}

    const HeroTalentId heroTalentId;
    std::shared_ptr<HeroViewModel> heroId() const { return _hero.value(); }
    std::optional<HeroTalentId> talentParent() const { return _talents->rules.GetTalentParent(heroTalentId); }
    std::optional<HeroTalentId> talentChild() const { return _talents->rules.GetTalentChild(heroTalentId); }
    bool haveParentTalent() const override { return talentParent().has_value(); }
    bool haveChildTalent() const override { return talentChild().has_value(); }
    bool haveChildAndParentTalents() const { return haveChildTalent() && haveParentTalent(); }

    CanPurchaseHeroTalentErrorCode canPurchaseTalent() const { return _talents->rules.CanPurchaseTalent(heroTalentId); }
    bool isTalentPurchased() const override { return _talents->rules.IsTalentPurchased(heroTalentId); }
    bool isTalentAvailable() const override { return _talents->IsTalentAvailable(heroTalentId); }
    bool canPurchase() const override { return canPurchaseTalent() == Error::None; }
    bool isLockedByPrev() const override { return canPurchaseTalent() == Error::LockedByParent; }
    bool isLockedByHero() const { return canPurchaseTalent() == Error::HeroLocked; }
    // Returns whether it follows the talent that is next to be bought.
    bool isFirstLocked() const { return isLockedByPrev() && _talents->IsTalentAvailable(*talentParent()); }

private:
    using Error = CanPurchaseHeroTalentErrorCode;

    void PurchaseTalent() const override { _talents->PurchaseTalent(heroTalentId); }

    const std::shared_ptr<HeroTalentsModel> _talents;
    const CachedChild<HeroViewModel> _hero;
};
DESCRIBED(HeroTalentViewModel)
using HeroTalentViewModelFactory = ViewModelFactory<HeroTalentViewModel, HeroTalentId>;

} // namespace Kvd::Features::HeroTalents::Presentation

using Kvd::Features::HeroTalents::Presentation::HeroTalentViewModel;
using Kvd::Features::HeroTalents::Presentation::HeroTalentViewModelFactory;
