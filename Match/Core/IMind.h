#pragma once
#include "Types/String.h"

namespace Gameplay::AI {

// A bot's mind, as the systems outside the bots' own see it. Bots/Mind/Mind.h has the rest.
struct IMind {
    virtual ~IMind() = default;

    // The bot holds its place, and other bots steer around it.
    virtual bool IsAnchorModeEnabled() const = 0;
    // The bot stands because it cannot get at its target.
    virtual bool isWaitingForAttack() const = 0;
    // The bot is crossing a navigation mesh link.
    virtual bool IsJumping() const = 0;

    // Multiplies the move speed of the bot's record.
    virtual void SetSpeedCoef(float coef) = 0;
    // Stops whatever the bot does.
    virtual void OnDead() = 0;

    // Returns a line for each running executor.
    virtual String GetDbgStr() const = 0;
};

} // namespace Gameplay::AI
