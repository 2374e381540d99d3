#pragma once
#include "Equipment/EquipmentModel.h"
#include "Screens/Armory/WeaponUpgradeViewModels.h"
#include "Shell/Items/TaskViewModel.h"
#include "Shell/WeaponStats/WeaponStatViewModel.h"

namespace Kvd::Features::Armory::Presentation {

// Makes the stats of weapons as the next run would have them, with the player's present damage multiplier.
class ArmoryWeaponStatsFactory final {
public:
    explicit ArmoryWeaponStatsFactory(std::shared_ptr<EquipmentModel> equipment, std::shared_ptr<ArmoryModel> armory)
        : _equipment(std::move(equipment)), _config(armory->rules.weaponsConfigRef()) {}

    std::shared_ptr<const WeaponStatData> CreateStatData(Ref<WeaponSkinRef> skin, Ref<WeaponRarityRef> rarity) const;
    // Throws for a skin that does not show its power.
    std::shared_ptr<WeaponStatViewModel> CreatePowerStat(Ref<WeaponSkinRef> skin, Ref<WeaponRarityRef> rarity) const;
    // Returns a bar for each visual stat of the skin. They are made again when the version changes.
    ViewModels<WeaponStatViewModel> Create(Ref<WeaponSkinRef> skin,
        std::function<Ref<WeaponRarityRef>()> rarityRefGetter, Mvvm::VersionSource versioned) const;

private:
    std::shared_ptr<EquipmentModel> _equipment;
    Ref<WeaponsConfigRef> _config;
};

// A weapon skin as the player has it.
class WeaponSkinViewModel : public Mvvm::IVersioned {
protected:
    const OwnScope _scope;
    const std::shared_ptr<ArmoryModel> _armory;
    const ArmoryRules& _rules;

public:
    WeaponSkinViewModel(WeaponSkinId id, OwnScope scope);

    int32_t version() const override { return _armory->version(); }

    const WeaponSkinId weaponSkinId;
    std::shared_ptr<WeaponSkinRefViewModel> skinRef() const { return _skinRef.value(); }
    bool isSideArm() const { return _rules.IsSideArm(weaponSkinId); }
    bool canEquip() const { return _rules.CanEquip(weaponSkinId); }
    bool isEquipped() const { return _rules.IsEquipped(weaponSkinId); }

    bool isUnlocked() const { return _rules.IsUnlocked(weaponSkinId); }
    bool isPurchasable() const { return _rules.IsPurchasable(weaponSkinId); }
    bool isUnlockTaskActive() const { return _rules.IsUnlockTaskActive(weaponSkinId); }
    // Returns nullptr unless the task is active.
    std::shared_ptr<TaskViewModel> unlockTaskProgress() const;
    // Progress of the task that unlocks the skin, from 0 to 1.
    float unlockTaskRatio() const;

    Ref<WeaponRarityRef> skinRarity() const { return _rules.GetSkinRarity(weaponSkinId); }
    const List<Ref<WeaponRef>>& weaponVariants() const { return _rules.GetWeaponVariants(weaponSkinId); }
    Ref<WeaponRef> correspondingWeaponVariant() const { return _rules.GetCorrespondingWeaponVariant(weaponSkinId); }
    bool canUpgradeRarity() const { return _rules.CanUpgradeRarity(weaponSkinId); }
    const ViewModels<WeaponSkinRarityViewModel> rarities;
    // Returns -1 when the tutorial points at none.
    int32_t highlightedRarityIndex() const;
    bool isAnyHighlighted() const { return highlightedRarityIndex() >= 0; }

    const ViewModels<WeaponPerkRefViewModel> weaponPerks;
    const ViewModels<WeaponStatViewModel> weaponStats;
    std::shared_ptr<WeaponStatViewModel> PowerStatAt(Ref<WeaponRarityRef> rarity) const {
        return _scope->Resolve<ArmoryWeaponStatsFactory>()->CreatePowerStat(_rules.GetSkinRef(weaponSkinId), rarity);
    }

private:
    const CachedChild<WeaponSkinRefViewModel> _skinRef;
};
DESCRIBED(WeaponSkinViewModel)

// A weapon with all its skins.
class WeaponGroupViewModel : public Mvvm::IVersioned {
public:
    WeaponGroupViewModel(Ref<WeaponGroupRef> group, std::shared_ptr<ArmoryModel> armory,
        std::shared_ptr<WeaponSkinViewModelFactory> makeSkin)
        : weaponGroupRef(group), weaponSkins(MakeViewModels<WeaponSkinViewModel>(
                                     [=] { return armory->GetWeaponSkins(group); }, *makeSkin, armory)),
          _armory(std::move(armory)) {}

    int32_t version() const override { return _armory->version(); }

    const Ref<WeaponGroupRef> weaponGroupRef;
    const ViewModels<WeaponSkinViewModel> weaponSkins;

protected:
    const std::shared_ptr<ArmoryModel> _armory;
};
DESCRIBED(WeaponGroupViewModel)

} // namespace Kvd::Features::Armory::Presentation
