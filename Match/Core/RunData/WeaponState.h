#pragma once
#include "Records/Forward/Combat.h"

namespace Gameplay::Weapon {

// A weapon as the run keeps it between rooms.
struct WeaponState {
    Ref<WeaponRef> weaponRef; // none for an empty slot
    int32_t ammoCount = -1;   // in the clip; -1 for a full one
    int32_t clipSize = 0;     // 0 for that of the record
};
DESCRIBED(WeaponState)

// The stock of one type of ammunition.
struct AmmoState {
    Ref<AmmoRef> ammoRef;
    std::optional<int32_t> amount; // none for unlimited
    int32_t maxAmount = 0;
};
DESCRIBED(AmmoState)

} // namespace Gameplay::Weapon

using Gameplay::Weapon::AmmoState;
using Gameplay::Weapon::WeaponState;
