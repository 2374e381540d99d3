#pragma once
#include "Records/GameplayConfig.h"

namespace Gameplay {

// What the hero's equipment adds up to.
struct OutfitSummary {
    float attackTotal = 0, healthTotal = 0, speedForwardTotal = 0, denominatorByDamage = 0;

    // On all damage that the player does.
    float damageMultiplier() const { return denominatorByDamage > 0 ? attackTotal / denominatorByDamage : 0; }
};

struct EquipmentData {
    OutfitSummary outfitSummary;
};

// What a run was started with.
struct GameplayOptions {
    GameplayType gameplayType{};
    EquipmentData equipmentData;
};

} // namespace Gameplay
