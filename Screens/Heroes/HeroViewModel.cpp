#include "Screens/Heroes/HeroViewModel.h"

#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Heroes::Rules {
DESCRIBE(HeroStats, FIELDS(attack, hp, speedForward))
}

namespace Kvd::Heroes::Presentation {

DESCRIBE(HeroViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(name, description, heroRef, heroPart, heroStats, outfitSummary, skillRefs,
        uniqueSkillRef, skins, equippedSkin, isHeroUnavailable, isHeroUnlocked, isHeroEquipped, canEquipHero,
        unlockPrice, allHeroTalents, isAnyTalentForHeroAvailable, canBuyAnyTalent) PROPERTIES(allLevels,
        milestoneLevels, levelIndex, level, maxLevelIndex, isMaxLevel, isLevelUpUnlocked, isPlayerLevelEnough,
        canLevelUpHero, nextLevelRef, levelUpPrice) PROPERTIES(evolutions, evolutionIndex, evolution, maxEvolutionIndex,
        isMaxEvolution, canEvoluteHero, showEvolute, enableShowEvoluteButton, currentEvolutionRef, nextEvolutionRef,
        evolutionPrice) ACTIONS(ShowEvolutionScreen, CheckPriceAndEvoluteHero))

HeroViewModel::HeroViewModel(HeroId id, OwnScope scope)
    : _scope(std::move(scope)), _heroes(_scope->Resolve<HeroesModel>()), _rules(_heroes->rules), heroId(id),
      skillRefs(MakeViewModels<SkillViewModel>([this]() -> auto& { return _rules.GetSkillRefs(heroId); },
          *_scope->Resolve<SkillViewModelFactory>(), _heroes)),
      skins(MakeViewModels<HeroSkinViewModel>([this]() -> auto& { return _rules.GetSkins(heroId); },
          *_scope->Resolve<HeroSkinViewModelFactory>(), _heroes)),
      allHeroTalents(MakeViewModels<HeroTalentViewModel>([this] { return _talents->rules.GetAllHeroTalents(heroId); },
          *_scope->Resolve<HeroTalentViewModelFactory>(), _heroes)),
      allLevels(MakeViewModels<HeroLevelViewModel>([this]() -> auto& { return _rules.GetAllLevels(heroId); },
          *_scope->Resolve<HeroLevelViewModelFactory>(), _heroes)),
      milestoneLevels(MakeViewModels<HeroLevelViewModel>([this] { return _rules.GetMilestoneLevels(heroId); },
          *_scope->Resolve<HeroLevelViewModelFactory>(), _heroes)),
      evolutions(MakeViewModels<HeroEvolutionViewModel>([this]() -> auto& { return _rules.GetEvolutions(heroId); },
          *_scope->Resolve<HeroEvolutionViewModelFactory>(), _heroes)),
      _talents(_scope->Resolve<HeroTalentsModel>()),
      _heroRef([this] { return _rules.GetHeroRef(heroId); }, *_scope->Resolve<HeroRefViewModelFactory>(), _heroes),
      _heroPart([this] { return _rules.GetHeroPart(heroId); }, *_scope->Resolve<HeroPartViewModelFactory>(), _heroes),
      _uniqueSkill(
          [this] { return _rules.GetUniqueSkillRef(heroId); }, *_scope->Resolve<SkillViewModelFactory>(), _heroes),
      _equippedSkin(
          [this] { return _rules.GetEquippedSkin(heroId); }, *_scope->Resolve<HeroSkinViewModelFactory>(), _heroes),
      _nextLevel(
          [this] { return _rules.GetNextLevelRef(heroId); }, *_scope->Resolve<HeroLevelViewModelFactory>(), _heroes),
      _currentEvolution([this] { return _rules.GetCurrentEvolutionRef(heroId); },
          *_scope->Resolve<HeroEvolutionViewModelFactory>(), _heroes),
      _nextEvolution([this] { return _rules.GetNextEvolutionRef(heroId); },
          *_scope->Resolve<HeroEvolutionViewModelFactory>(), _heroes),
      _unlockPrice([this] { return &_rules.GetUnlockPrice(heroId); },
          ByIdentity(_scope->Resolve<InventoryPriceViewModelFactory>()), _heroes),
      _levelUpPrice([this] { return &_rules.GetLevelUpPrice(heroId); },
          ByIdentity(_scope->Resolve<InventoryPriceViewModelFactory>()), _heroes),
      _evolutionPrice([this] { return &_rules.GetEvolutionPrice(heroId); },
          ByIdentity(_scope->Resolve<InventoryPriceViewModelFactory>()), _heroes) {}

void HeroViewModel::CheckPriceAndEvoluteHero() const {
    if (_scope->Resolve<IFundsRegulator>()->TryShowInsufficientFunds(_rules.GetEvolutionPrice(heroId))) return;
    const bool wasUnlocked = isHeroUnlocked();
    _heroes->EvoluteHero(heroId);
    if (wasUnlocked)
        (*_scope->Resolve<ShowHeroRankUpFanfare>())(heroId, {}).Detach();
    else
        (*_scope->Resolve<Ibo::UI::Meta::ShowNewHeroFanfare>())(heroId, {}).Detach();
}

} // namespace Kvd::Heroes::Presentation
