#pragma once
#include "Rules/Runs/Loadout.h"

namespace Kvd::Features::DPSChecking {

struct EquipmentItemInfo {
    Ref<EquipmentItemRef> item; // none for an empty slot
    int32_t fusionLevel = 0, upgradeLevel = 0;
};
DESCRIBED(EquipmentItemInfo)

// A hero's build and the target that it is tried on. A preset file holds one.
struct DPSCheckingConfig {
    static constexpr int32_t EquipmentSlotCount = 6, AbilitySlotCount = 10;

    // Throws InvalidDataException when a required record is missing, or an array has the wrong length.
    void Validate() const;
    // Returns the slots that are not empty.
    List<EquipmentItemInfo> GetEquipmentItemInfos() const;

    Ref<HeroRef> hero;
    Ref<WeaponRef> weapon;
    bool overrideAttackTotal = false;
    float attackTotal = 0;
    Ref<HeroLevelRef> heroLevel;
    Ref<BotAssemblyRef> bot;
    Ref<ElementalShieldRef> elementalShield;
    Ref<HeroTalentRef> heroTalent; // the last one taken: its parents count too
    Ref<PlayerTalentRef> playerTalent;
    Ref<HeroEvolutionRef> heroEvolution;
    List<EquipmentItemInfo> equipmentItems;
    Ref<ElementalDamageTagRef> elementalDamageTag;
    float regionPower = 100;
    int32_t giveAbilitiesAtStartNumber = 0;
    List<Ref<AbilityLevelRef>> abilityLevels; // none for an empty slot
    GameplayCoeffs gameplayCoeffs;
};
DESCRIBED(DPSCheckingConfig)

} // namespace Kvd::Features::DPSChecking

namespace Kvd::Features::Gameplay {
DESCRIBED(GameplayCoeffs)
} // namespace Kvd::Features::Gameplay
