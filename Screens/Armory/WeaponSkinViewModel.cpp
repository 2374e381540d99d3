/*
 * Joins a weapon skin's rules, perks, rarities and stats into what the armory shows of it. The
 * view model asks the rules by skin id at each call, and its collections take the armory model as
 * their version source. Stats come from a factory, which finds the weapon variant for a skin and
 * rarity and combines its base stats with the outfit's damage multiplier. That factory also serves
 * the preview and the upgrade fanfare.
 */
#include "Screens/Armory/WeaponSkinViewModel.h"

namespace Kvd::Features::Armory::Presentation {

DESCRIBE(WeaponSkinViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(skinRef, isSideArm, canEquip, isEquipped, isUnlocked, isPurchasable,
        isUnlockTaskActive, unlockTaskProgress, unlockTaskRatio, skinRarity, correspondingWeaponVariant,
        canUpgradeRarity, rarities, highlightedRarityIndex, isAnyHighlighted, weaponPerks, weaponStats)
        VOLATILE(highlightedRarityIndex, isAnyHighlighted))
DESCRIBE(WeaponGroupViewModel, BASE(Mvvm::IVersioned) PROPERTIES(weaponGroupRef, weaponSkins) IMMUTABLE(weaponGroupRef))

std::shared_ptr<const WeaponStatData> ArmoryWeaponStatsFactory::CreateStatData(
    Ref<WeaponSkinRef> skin, Ref<WeaponRarityRef> rarity) const {
    const WeaponRef& variant = *ArmoryRules::GetWeaponRefBySkinAndRarity(skin, rarity);
    // The multiplier is read at each call, so stats made earlier do not follow a change of outfit
    // until they are made again.
    return std::make_shared<WeaponStatData>(*variant.rarityRef, variant.baseStatsRef,
        _equipment->rules.GetOutfitSummary().damageMultiplier(), *_config, WeaponStatRangeMode::Total);
}

std::shared_ptr<WeaponStatViewModel> ArmoryWeaponStatsFactory::CreatePowerStat(
    Ref<WeaponSkinRef> skin, Ref<WeaponRarityRef> rarity) const {
    const auto weapon = CreateStatData(skin, rarity);
    for (const Ref<VisualStatRef> stat : skin->visualStats)
        if (stat->stat == WeaponStats::power) return std::make_shared<WeaponStatViewModel>(stat, weapon, weapon);
    // Reached only when no visual stat of the skin is its power. Callers therefore never get
    // nullptr.
    throw InvalidOperationException("The weapon skin " + skin->id.id + " has no visual stat of its power.");
}

ViewModels<WeaponStatViewModel> ArmoryWeaponStatsFactory::Create(Ref<WeaponSkinRef> skin,
    std::function<Ref<WeaponRarityRef>()> rarityRefGetter, Mvvm::VersionSource versioned) const {
    // The closure holds a copy of the factory, because the collection can call it after this
    // factory is gone. Capturing this would leave a dangling pointer.
    const auto makeBars = [factory = *this, skin, getRarity = std::move(rarityRefGetter)] {
        // Asks for the rarity each time the bars are made, so that they move to the new variant
        // after an upgrade. All bars of one pass share this data.
        const auto weapon = factory.CreateStatData(skin, getRarity());
        List<std::shared_ptr<WeaponStatViewModel>> bars;
        for (const Ref<VisualStatRef> stat : skin->visualStats)
            bars.Add(std::make_shared<WeaponStatViewModel>(stat, weapon, weapon));
        return bars;
    };
    return Mvvm::ViewModelCollection<std::shared_ptr<WeaponStatViewModel>>::Create(makeBars, std::move(versioned));
}

// _scope, _armory and _rules are declared before the other members and so are ready when the
// collections are made. Moving them below would have the initialisers use them too early. The
// lambdas capture this, so the object must stay where it is.
WeaponSkinViewModel::WeaponSkinViewModel(WeaponSkinId id, OwnScope scope)
    : _scope(std::move(scope)), _armory(_scope->Resolve<ArmoryModel>()), _rules(_armory->rules), weaponSkinId(id),
      rarities(MakeViewModels<WeaponSkinRarityViewModel>([this] { return _rules.GetRarities(weaponSkinId); },
          *_scope->Resolve<WeaponSkinRarityViewModelFactory>(), _armory)),
      weaponPerks(MakeViewModels<WeaponPerkRefViewModel>([this] { return _rules.GetWeaponPerks(weaponSkinId); },
          *_scope->Resolve<WeaponPerkRefViewModelFactory>(), _armory)),
      weaponStats(_scope->Resolve<ArmoryWeaponStatsFactory>()->Create(
          _rules.GetSkinRef(id), [this] { return skinRarity(); }, _armory)),
      _skinRef([this] { return _rules.GetSkinRef(weaponSkinId); }, *_scope->Resolve<WeaponSkinRefViewModelFactory>(),
          _armory) {
    // Hides perks from the view only; the rules still return them.
    weaponPerks->filter([](const auto& perk) { return !perk->weaponPerkRef()->hideInUI; });
}

std::shared_ptr<TaskViewModel> WeaponSkinViewModel::unlockTaskProgress() const {
    const std::optional<TaskProgress> progress = _rules.GetUnlockTaskProgress(weaponSkinId);
    // Progress can exist for a task that is not active, so both are checked.
    return progress && isUnlockTaskActive() ? (*_scope->Resolve<TaskViewModelFactory>())(*progress) : nullptr;
}

float WeaponSkinViewModel::unlockTaskRatio() const {
    const std::optional<TaskProgress> progress = _rules.GetUnlockTaskProgress(weaponSkinId);
    // A target of 0 gives 0 and avoids a division by zero. Progress 3 of 4 gives 0.75, and 5 of 4
    // is clamped to 1. Whether the task is active plays no part here.
    return progress && progress->targetValue > 0 ? Clamp01(float(progress->currentValue) / progress->targetValue) : 0;
}

int32_t WeaponSkinViewModel::highlightedRarityIndex() const {
    // If several rarities are highlighted, the first in the collection's order wins.
    return IndexOfFirst(rarities, &WeaponSkinRarityViewModel::isHighlighted);
}

} // namespace Kvd::Features::Armory::Presentation
