#pragma once
#include "Heroes/HeroesModel.h"
#include "Records/Skills.h"
#include "Shell/Common/ViewModelFactory.h"
#include "Shell/Items/InventoryItemViewModels.h"
#include "Shell/Tooltips/ModifiersDescriptionData.h"

namespace Kvd::Heroes::Presentation {

class HeroViewModel;
using HeroViewModelFactory = ViewModelFactory<HeroViewModel, HeroId>;

// Opens the window that presents a hero who is offered as a reward.
struct ShowHeroInfoScreen : std::function<Async<>(HeroId heroId, CancellationToken token)> {
    using function::function;
};

inline constexpr const char* LID_HERO = "LID_HERO";

// The record of a hero, also as an item of a reward.
class HeroRefViewModel final : public IInventoryItemViewModel {
public:
    HeroRefViewModel(Ref<HeroRef> hero, std::shared_ptr<HeroesModel> heroes,
        std::shared_ptr<HeroViewModelFactory> makeHero, std::shared_ptr<InventoryRewardsViewModelFactory> makeRewards,
        std::shared_ptr<ShowHeroInfoScreen> showInfo);

    int32_t version() const override { return _heroes->version(); }
    Ref<InventoryRef> inventoryRef() const override { return heroRef; }
    LocalizedStringId name() const override { return LID_HERO; }
    LocalizedStringId description() const override { return visualRef()->lidName; }

    const Ref<HeroRef> heroRef;
    Ref<HeroVisualRef> visualRef() const { return heroRef->visualRef; }
    std::shared_ptr<HeroViewModel> heroByRef() const { return _hero.value(); }
    // What the player gets instead when he has the hero already.
    std::shared_ptr<InventoryRewardsViewModel> substitutionReward() const { return _substitution.value(); }
    void ShowHeroInfo() const { (*_showInfo)(_heroes->rules.GetHeroByRef(heroRef), {}).Detach(); }

private:
    const std::shared_ptr<HeroesModel> _heroes;
    const std::shared_ptr<ShowHeroInfoScreen> _showInfo;
    const CachedChild<HeroViewModel> _hero;
    const CachedChild<InventoryRewardsViewModel> _substitution;
};
DESCRIBED(HeroRefViewModel)
using HeroRefViewModelFactory = ViewModelFactory<HeroRefViewModel, Ref<HeroRef>>;

// The item that evolves a hero.
class HeroPartViewModel final : public IInventoryItemViewModel {
public:
    HeroPartViewModel(
        Ref<HeroPartRef> part, std::shared_ptr<HeroesModel> heroes, std::shared_ptr<HeroViewModelFactory> makeHero)
        : heroPartRef(part), _heroes(std::move(heroes)),
          _hero([this] { return _heroes->rules.GetHeroIdByPart(heroPartRef); }, *makeHero, _heroes) {}

    int32_t version() const override { return _heroes->version(); }
    Ref<InventoryRef> inventoryRef() const override { return heroPartRef; }

    const Ref<HeroPartRef> heroPartRef;
    std::shared_ptr<HeroViewModel> heroIdByPart() const { return _hero.value(); }
    int64_t partsAmount() const { return _heroes->rules.GetPartsAmount(heroPartRef); }

private:
    const std::shared_ptr<HeroesModel> _heroes;
    const CachedChild<HeroViewModel> _hero;
};
DESCRIBED(HeroPartViewModel)
using HeroPartViewModelFactory = ViewModelFactory<HeroPartViewModel, Ref<HeroPartRef>>;

class HeroSkinViewModel final : public IInventoryItemViewModel {
public:
    HeroSkinViewModel(Ref<HeroSkinRef> skin, std::shared_ptr<HeroesModel> heroes)
        : heroSkinRef(skin), _heroes(std::move(heroes)) {}

    int32_t version() const override { return _heroes->version(); }
    Ref<InventoryRef> inventoryRef() const override { return heroSkinRef; }

    const Ref<HeroSkinRef> heroSkinRef;
    bool isSkinEquipped() const { return _heroes->rules.IsSkinEquipped(heroSkinRef); }
    bool isSkinUnlocked() const { return _heroes->rules.IsSkinUnlocked(heroSkinRef); }
    bool canEquipSkin() const { return _heroes->rules.CanEquipSkin(heroSkinRef); }

private:
    const std::shared_ptr<HeroesModel> _heroes;
};
DESCRIBED(HeroSkinViewModel)
using HeroSkinViewModelFactory = ViewModelFactory<HeroSkinViewModel, Ref<HeroSkinRef>>;

struct SkillViewModel final {
    explicit SkillViewModel(Ref<SkillRef> skill) : skillRef(skill) {}

    LocalizedStringId name() const { return skillRef->lidName; }
    LocalizedStringId description() const { return skillRef->lidDescription; }

    const Ref<SkillRef> skillRef;
};
DESCRIBED(SkillViewModel)
using SkillViewModelFactory = ViewModelFactory<SkillViewModel, Ref<SkillRef>>;

struct HeroPerkViewModel final {
    explicit HeroPerkViewModel(Ref<HeroPerkRef> perk) : heroPerkRef(perk) {
        for (const String& text : perk->lidDescriptions) descriptions.Add({text, &perk->modifierRefs});
    }

    const Ref<HeroPerkRef> heroPerkRef;
    List<ModifiersDescriptionData> descriptions;
};
DESCRIBED(HeroPerkViewModel)
using HeroPerkViewModelFactory = ViewModelFactory<HeroPerkViewModel, Ref<HeroPerkRef>>;

} // namespace Kvd::Heroes::Presentation

using Kvd::Heroes::Presentation::HeroRefViewModel;
using Kvd::Heroes::Presentation::HeroViewModel;
using Kvd::Heroes::Presentation::HeroViewModelFactory;
