#pragma once
#include "Bots/Mind/Executor.h"

namespace Gameplay::AI {

// Gives another bot the modifiers of the current attack, after its wind-up.
class ApplyBuffExecutor final : public Executor {
public:
    using Executor::Executor;

    void Init(EntityId targetCharacterId) { _targetCharacterId = targetCharacterId; }
    void OnStarted() override;
    void Execute() override;
    void OnStopped() override;
    String GetDbgStr() const override { return "ApplyBuffExecutor: " + StateName() + "; "; }

private:
    EXECUTOR_STATES(Before, After)

    // Returns none when it is dead or gone.
    GameEntity FindTarget() const;

    EntityId _targetCharacterId;
};

} // namespace Gameplay::AI
