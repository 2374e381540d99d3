#pragma once

// Effects on the view of a bot that the match starts at its death.
namespace Gameplay {

struct IDeathDissolveEffect {
    virtual ~IDeathDissolveEffect() = default;
    virtual void Play() = 0;
};

struct IDecapitationEffect {
    virtual ~IDecapitationEffect() = default;
    virtual void Play() = 0;
};

} // namespace Gameplay
