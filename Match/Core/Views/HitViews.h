#pragma once
#include "Types/String.h"

// Interfaces for the effects and sounds of a bot that is hit.
namespace Gameplay {

// Sound ids that override the defaults; empty for the default.
struct IBotCharacterFX {
    virtual ~IBotCharacterFX() = default;

    virtual String HitSFX() const = 0;
    virtual String DealingDamageSFX() const = 0; // played when the bot deals damage
    // Id of the sound of a death; empty for no sound.
    virtual String DeathSFX() const { return ""; }
    virtual String DeathExplodeSFX() const { return ""; }
    virtual void StopRandomSFXs() {}
};

struct ICharacterBodyHitAnimation {
    virtual ~ICharacterBodyHitAnimation() = default;

    virtual void PlayBodyHit() = 0;
};

} // namespace Gameplay
