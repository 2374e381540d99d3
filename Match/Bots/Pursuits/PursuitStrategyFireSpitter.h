#pragma once
#include "Bots/Mind/Executor.h"

namespace Gameplay::AI {

// Chases the target, and stands still while the FireSpitterSpitExecutor below it fires.
class PursuitStrategyFireSpitter final : public Executor {
public:
    using Executor::Executor;

    void Reset() override { _state = State::None; }
    void Execute() override;
    void OnStopped() override;
    void OnChildCompleted(ExecutorResult result) override;
    String GetDbgStr() const override { return "Pursuit(Melee) [" + StateName() + "]"; }

private:
    EXECUTOR_STATES(None, Move, HoldFire, WaitingForAttackPlace)

    void Stand(State state);

    float _delayTime = 0;
};

} // namespace Gameplay::AI
