#pragma once
#include "Bots/Strategies/ModeStrategies.h"

namespace Gameplay::AI {

// Pursues in melee, and jumps aside when a weapon hits the bot.
class ModeStrategyDodger final : public ModeStrategyPursuit {
public:
    using ModeStrategyPursuit::ModeStrategyPursuit;

    void Execute() override;
    String GetDbgStr() const override { return "PvE(Melee) [" + StateName() + "]"; }

private:
    void StartPursuit() override;
    bool WasJustShot() const;
    bool TryDodge();
    bool IsPathFree(Vector3 offset, float distance) const;
};

} // namespace Gameplay::AI
