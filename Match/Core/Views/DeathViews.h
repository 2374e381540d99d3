#pragma once
#include "Types/String.h"

// Effects on the view of a bot that the match starts at its death. Init is called at each spawn, and makes a pooled
// view whole again.
namespace Gameplay {

struct IDeathDissolveEffect {
    virtual ~IDeathDissolveEffect() = default;
    // Prepares the effect; delay and duration are in seconds.
    virtual void Init(float /*delay*/, float /*duration*/) {}
    virtual void Play() = 0;
};

struct IDecapitationEffect {
    virtual ~IDecapitationEffect() = default;
    // Returns false when the view has no head to lose.
    virtual bool Init(const String& /*effectPrefabPath*/) { return true; }
    virtual void Play() = 0;
};

} // namespace Gameplay
