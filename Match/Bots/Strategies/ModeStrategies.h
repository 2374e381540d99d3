#pragma once
#include "Bots/Mind/Executor.h"

namespace Gameplay::AI {

// Returns the strategy of the bot's type, or nullptr for a type that needs a behaviour tree.
std::unique_ptr<IExecutor> CreateModeStrategy(Mind& mind);

// Keeps one pursuit going while the bot has a target, and pauses briefly after losing it.
class ModeStrategyPursuit : public Executor {
public:
    using Executor::Executor;

    void Reset() override { StartIdle(); }
    void Execute() override;
    void OnChildCompleted(ExecutorResult result) override;

protected:
    EXECUTOR_STATES(None, Idle, Pursuit, Wait, Dodge)

    virtual void StartPursuit() = 0;
    void Decide();

private:
    void StartIdle();

    float _delayTimer = 0;
};

} // namespace Gameplay::AI
