#include "Screens/Heroes/HeroItemViewModels.h"

#include "Screens/Heroes/HeroViewModel.h"

namespace Kvd::Heroes::Presentation {

using Inventory::Presentation::ShowsItems;

DESCRIBE(HeroRefViewModel, BASE(IInventoryItemViewModel) PROPERTIES(heroRef, visualRef, heroByRef, substitutionReward)
                               ACTIONS(ShowHeroInfo) IMMUTABLE(heroRef, visualRef))
DESCRIBE(HeroPartViewModel,
    BASE(IInventoryItemViewModel) PROPERTIES(heroPartRef, heroIdByPart, partsAmount) IMMUTABLE(heroPartRef))
DESCRIBE(HeroSkinViewModel, BASE(IInventoryItemViewModel) PROPERTIES(
                                heroSkinRef, isSkinEquipped, isSkinUnlocked, canEquipSkin) IMMUTABLE(heroSkinRef))
DESCRIBE(SkillViewModel, PROPERTIES(skillRef, name, description) IMMUTABLE(skillRef, name, description))
DESCRIBE(HeroPerkViewModel, PROPERTIES(heroPerkRef, descriptions) IMMUTABLE(heroPerkRef, descriptions))

static const ShowsItems<HeroRef, HeroRefViewModel> heroRefItems;
static const ShowsItems<HeroPartRef, HeroPartViewModel> heroPartItems;
static const ShowsItems<HeroSkinRef, HeroSkinViewModel> heroSkinItems;

HeroRefViewModel::HeroRefViewModel(Ref<HeroRef> hero, std::shared_ptr<HeroesModel> heroes,
    std::shared_ptr<HeroViewModelFactory> makeHero, std::shared_ptr<InventoryRewardsViewModelFactory> makeRewards,
    std::shared_ptr<ShowHeroInfoScreen> showInfo)
    : heroRef(hero), _heroes(std::move(heroes)), _showInfo(std::move(showInfo)),
      _hero([this] { return _heroes->rules.GetHeroByRef(heroRef); }, *makeHero, _heroes), _substitution([hero] {
          return &HeroesRules::GetSubstitutionReward(hero);
      }, ByIdentity(std::move(makeRewards)), _heroes) {}

} // namespace Kvd::Heroes::Presentation
