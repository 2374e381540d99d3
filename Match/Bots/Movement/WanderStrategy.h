#pragma once
#include "Bots/Mind/Executor.h"
#include "Bots/Movement/Standstill.h"

namespace Gameplay::AI {

// The cycle of all wandering: choose a point, go there, pause. It finishes with NoValidPaths when it finds no point.
class WanderCycle : public Executor {
public:
    using Executor::Executor;

    void Init(Ref<BotWanderRef> wanderRef) { _wanderRef = wanderRef; }

    void Reset() override { _state = State::Select; }
    void Execute() override;
    void OnStarted() override;
    void OnStopped() override;
    void OnChildCompleted(ExecutorResult result) override;

protected:
    EXECUTOR_STATES(Select, Move, Wait, ApplyBuff)

    // Tries one point about this far away. Returns whether the bot has set off for it.
    virtual bool TryMove(float radius) = 0;
    // Sends a walker off when the navigation mesh has a point near the offset that is far enough away and can be
    // reached.
    bool TryWalk(Vector3 offset, float radius);

    Ref<BotWanderRef> _wanderRef;

private:
    float _timer = 0;
    Standstill _standstill;
};

// Roams the navigation mesh. With a target and angles in its record, it keeps to the sides of the line to the target.
class WanderStrategy final : public WanderCycle {
public:
    using WanderCycle::WanderCycle;

    String GetDbgStr() const override { return "WanderStrategy [" + StateName() + "]"; }

private:
    bool TryMove(float radius) override;
};

} // namespace Gameplay::AI
