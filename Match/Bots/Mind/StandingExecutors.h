#pragma once
#include "Bots/Mind/Executor.h"

// Executors that move the bot nowhere.
namespace Gameplay::AI {

// Holds the bot's look direction, for a time or until it is stopped.
class WaitExecutor final : public Executor {
public:
    using Executor::Executor;

    void SetParams(std::optional<float> duration) { _duration = duration; }
    void Execute() override;
    String GetDbgStr() const override { return "Waiting"; }

private:
    std::optional<float> _duration;
};

// Keeps the direction and the angle to the target up to date.
class DirectionExecutor final : public Executor {
public:
    using Executor::Executor;

    void Execute() override;
    String GetDbgStr() const override { return "Visibility"; }
};

// Shows the idle animation of a bot that cannot see the player.
class IgnoreIdleExecutor final : public Executor {
public:
    using Executor::Executor;

    void OnStarted() override { Show(true); }
    void OnStopped() override { Show(false); }
    String GetDbgStr() const override { return "IgnoreIdle"; }

private:
    void Show(bool isIdle);
};

} // namespace Gameplay::AI
