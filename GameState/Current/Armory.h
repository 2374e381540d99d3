#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Combat.h"
#include "Records/Forward/Items.h"

namespace Kvd::Features::Armory::Rules {

struct WeaponSkinState {
    Ref<WeaponSkinRef> weaponSkinRef;
    std::shared_ptr<Task> stateTransitionTask;
    bool isUnlocked = false;
    bool equipped = false;
    Ref<WeaponRarityRef> rarityRef;
};

struct WeaponPerkState {
    int32_t index = 0; // among the perks of the weapon
    WeaponSkinId skinId;
};

} // namespace Kvd::Features::Armory::Rules

namespace Kvd::Features::ArmoryPresets::State {

struct ArmoryPresetState {
    std::optional<bool> autoPresetEnabled;
};

} // namespace Kvd::Features::ArmoryPresets::State
