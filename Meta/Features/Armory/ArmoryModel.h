#pragma once
#include "Armory/ArmoryRules.h"
#include "Rules/Command.h"

namespace Kvd::Features::Armory::Model {

class ArmoryModel final : public FeatureModel<ArmoryRules, "armory"> {
public:
    using FeatureModel::FeatureModel;

    // The equipped side arm; throws when none is equipped.
    Ref<WeaponSkinRef> equippedSidearm() const { return rules.GetSkinRef(GetEquippedSidearmId()); }
    Ref<WeaponRarityRef> equippedSidearmRarity() const { return rules.GetSkinRarity(GetEquippedSidearmId()); }
    Ref<WeaponRef> equippedSidearmVariant() const {
        return rules.GetCorrespondingWeaponVariant(GetEquippedSidearmId());
    }

    List<WeaponSkinId> GetWeaponSkins(Ref<WeaponGroupRef> group) const {
        List<WeaponSkinId> skins = rules.GetAllWeapons();
        skins.RemoveIf([&](WeaponSkinId id) { return rules.GetSkinRef(id)->groupRef != group; });
        return skins;
    }

    COMMAND(Equip, weaponSkinId);

private:
    WeaponSkinId GetEquippedSidearmId() const {
        for (const WeaponSkinId id : rules.GetAllWeapons())
            if (rules.IsSideArm(id) && rules.IsEquipped(id)) return id;
        throw InvalidOperationException("Can't find suitable sidearm weapon");
    }
};

} // namespace Kvd::Features::Armory::Model

using Kvd::Features::Armory::Model::ArmoryModel;
