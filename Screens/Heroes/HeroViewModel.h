/*
 * Presents one hero to the UI by passing questions to the shared rules under his id, so the game
 * state stays in the models. Plain answers are computed at each call, while child view models,
 * such as the next level or a price, come from cached children that the getters unwrap. Readers
 * notice changes through version(), which is that of the heroes model. Windows are opened through
 * function types that are resolved from the scope at the moment of use.
 */
#pragma once
#include "Screens/Heroes/HeroLevelViewModels.h"
#include "Screens/Talents/HeroTalentViewModel.h"

namespace Kvd::Heroes::Rules {
DESCRIBED(HeroStats)
}

namespace Kvd::Heroes::Presentation {

// Each opens a window of a hero, and completes when that window is closed.
struct ShowHeroEvolution : std::function<Async<>(HeroId heroId, CancellationToken token)> {
    using function::function;
};
// Has the signature of ShowHeroEvolution but is a type of its own, since the scope tells such
// functions apart by type.
struct ShowHeroRankUpFanfare : std::function<Async<>(HeroId heroId, CancellationToken token)> {
    using function::function;
};

// One hero of the local player, wherever he is shown.
class HeroViewModel : public Mvvm::IVersioned {
protected:
    // These three come before the public members, so they are initialised first and the
    // initialisers of the lists below may use them.
    const OwnScope _scope;
    const std::shared_ptr<HeroesModel> _heroes;
    // Not owned: the rules must outlive this object.
    const HeroesRules& _rules;

public:
    HeroViewModel(HeroId id, OwnScope scope);

    int32_t version() const override { return _heroes->version(); }

    const HeroId heroId;
    // The same id for every hero; use description() to tell heroes apart.
    LocalizedStringId name() const { return LID_HERO; }
    // Returns the hero's own name.
    LocalizedStringId description() const { return _rules.GetHeroRef(heroId)->visualRef->lidName; }
    std::shared_ptr<HeroRefViewModel> heroRef() const { return _heroRef.value(); }
    std::shared_ptr<HeroPartViewModel> heroPart() const { return _heroPart.value(); }
    HeroStats heroStats() const { return _rules.GetHeroStats(heroId); }
    // The totals that he would have in the worn equipment.
    OutfitSummary outfitSummary() const { return _scope->Resolve<EquipmentModel>()->rules.GetOutfitSummary(heroId); }
    const ViewModels<SkillViewModel> skillRefs;
    std::shared_ptr<SkillViewModel> uniqueSkillRef() const { return _uniqueSkill.value(); }
    const ViewModels<HeroSkinViewModel> skins;
    std::shared_ptr<HeroSkinViewModel> equippedSkin() const { return _equippedSkin.value(); }

    bool isHeroUnavailable() const { return _rules.IsHeroUnavailable(heroId); }
    bool isHeroUnlocked() const { return _rules.IsHeroUnlocked(heroId); }
    bool isHeroEquipped() const { return _rules.IsHeroEquipped(heroId); }
    // Gives the reason against equipping; CantEquipHeroReason::None means that he can be equipped.
    CantEquipHeroReason canEquipHero() const { return _rules.CanEquipHero(heroId); }
    std::shared_ptr<InventoryPriceViewModel> unlockPrice() const { return _unlockPrice.value(); }

    const ViewModels<HeroTalentViewModel> allHeroTalents;
    bool isAnyTalentForHeroAvailable() const { return _talents->IsAnyTalentForHeroAvailable(heroId); }
    bool canBuyAnyTalent() const { return _talents->CanBuyAnyTalent(heroId); }

    const ViewModels<HeroLevelViewModel> allLevels, milestoneLevels;
    // Indices count from 0 and levels from 1: index 4 is level 5. Compare maxLevelIndex() with
    // levelIndex(), not with level().
    int32_t levelIndex() const { return _rules.GetLevelIndex(heroId); }
    int32_t level() const { return levelIndex() + 1; }
    int32_t maxLevelIndex() const { return _rules.GetMaxLevelIndex(heroId); }
    bool isMaxLevel() const { return _rules.IsMaxLevel(heroId); }
    // Takes no hero, as this lock holds for all of them at once.
    bool isLevelUpUnlocked() const { return _rules.IsLevelUpUnlocked(); }
    bool isPlayerLevelEnough() const { return _rules.IsPlayerLevelEnough(heroId); }
    bool canLevelUpHero() const { return _rules.CanLevelUpHero(heroId); }
    std::shared_ptr<HeroLevelViewModel> nextLevelRef() const { return _nextLevel.value(); }
    std::shared_ptr<InventoryPriceViewModel> levelUpPrice() const { return _levelUpPrice.value(); }

    const ViewModels<HeroEvolutionViewModel> evolutions;
    int32_t evolutionIndex() const { return _rules.GetEvolutionIndex(heroId); }
    int32_t evolution() const { return evolutionIndex() + 1; }
    int32_t maxEvolutionIndex() const { return _rules.GetMaxEvolutionIndex(heroId); }
    bool isMaxEvolution() const { return _rules.IsMaxEvolution(heroId); }
    bool canEvoluteHero() const { return _rules.CanEvoluteHero(heroId); }
    // Looser than enableShowEvoluteButton(): an unlocked hero below the maximum passes here even
    // while canEvoluteHero() is false.
    bool showEvolute() const { return isHeroUnlocked() && !isMaxEvolution(); }
    bool enableShowEvoluteButton() const { return isHeroUnlocked() && canEvoluteHero(); }
    std::shared_ptr<HeroEvolutionViewModel> currentEvolutionRef() const { return _currentEvolution.value(); }
    std::shared_ptr<HeroEvolutionViewModel> nextEvolutionRef() const { return _nextEvolution.value(); }
    // Price of the next promotion; for a locked hero, the unlock price.
    std::shared_ptr<InventoryPriceViewModel> evolutionPrice() const { return _evolutionPrice.value(); }
    // Detached, so the caller goes on at once and does not learn when the window closes.
    void ShowEvolutionScreen() const { (*_scope->Resolve<ShowHeroEvolution>())(heroId, {}).Detach(); }
    // Evolves the hero, or unlocks a locked one, and opens the fanfare.
    void CheckPriceAndEvoluteHero() const;

private:
    const std::shared_ptr<HeroTalentsModel> _talents;
    // The getters hand these out as shared pointers, so a child that a caller still holds stays
    // alive even after it is replaced here.
    const CachedChild<HeroRefViewModel> _heroRef;
    const CachedChild<HeroPartViewModel> _heroPart;
    const CachedChild<SkillViewModel> _uniqueSkill;
    const CachedChild<HeroSkinViewModel> _equippedSkin;
    const CachedChild<HeroLevelViewModel> _nextLevel;
    const CachedChild<HeroEvolutionViewModel> _currentEvolution, _nextEvolution;
    const CachedChild<InventoryPriceViewModel> _unlockPrice, _levelUpPrice, _evolutionPrice;
};
DESCRIBED(HeroViewModel)

} // namespace Kvd::Heroes::Presentation
