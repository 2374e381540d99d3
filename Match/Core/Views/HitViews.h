#pragma once
#include "Types/String.h"

// What bots show and say when they are hit.
namespace Gameplay {

// Sounds of its own; empty for the usual ones.
struct IBotCharacterFX {
    virtual ~IBotCharacterFX() = default;

    virtual String HitSFX() const = 0;
    virtual String DealingDamageSFX() const = 0; // when it hurts somebody
    // Empty for no sound.
    virtual String DeathSFX() const { return ""; }
    virtual String DeathExplodeSFX() const { return ""; }
    virtual void StopRandomSFXs() {}
};

struct ICharacterBodyHitAnimation {
    virtual ~ICharacterBodyHitAnimation() = default;

    virtual void PlayBodyHit() = 0;
};

} // namespace Gameplay
