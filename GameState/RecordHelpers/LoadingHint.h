#pragma once
#include "Records/GameConfig.h"
#include "Records/GameplayConfig.h"

// What the loading screen and the pause window of a match say of an interruption: whether the player can go on later.
// Empty for the tutorial, which begins again.
LocalizedStringId GetLoadingHint(
    const Portable::Reference::GameConfigRef& config, Kvd::Challenge::Reference::GameplayType type);
