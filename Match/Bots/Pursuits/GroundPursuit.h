#pragma once
#include "Bots/Mind/Executor.h"
#include "Bots/Movement/Standstill.h"

namespace Gameplay::AI {

// The base of pursuits on foot. Where others stand in the way, a bot that comes no further walks a few steps aside and
// tries again from there. If they don't let it, it walks on through them.
class GroundPursuit : public Executor {
public:
    using Executor::Executor;

protected:
    // For each frame in which the bot neither attacks nor waits for its next attack. Returns true when it has started
    // such a walk, after so many seconds about the same place.
    bool TryStepAside(float patience);
    void RestartPatience();

private:
    Standstill _standstill;   // since the last attempt
    bool _isEnclosed = false; // the last attempt has led nowhere
};

} // namespace Gameplay::AI
