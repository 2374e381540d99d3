#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Items.h"

namespace Kvd::Heroes::Rules {

struct HeroState {
    Ref<HeroRef> heroRef;
    bool isUnlocked = false;
    HeroSkinId equippedSkinId;
    int32_t levelIndex = 0;
    int32_t evolutionIndex = 0;
    int64_t partsAmount = 0;
};

struct HeroSkinState {
    Ref<HeroSkinRef> skinRef;
    HeroId heroId;
};

struct HeroesState {
    HeroId equippedHeroId;
};

} // namespace Kvd::Heroes::Rules
