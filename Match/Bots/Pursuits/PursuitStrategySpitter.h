#pragma once
#include "Bots/Pursuits/GroundPursuit.h"

namespace Gameplay::AI {

// Returns the index-th direction in which a ranged bot tries to retreat: straight away first, then to either side.
Vector3 GetMoveAwayDirection(Vector3 awayFromTarget, int32_t index);

// Keeps a ranged bot within its attack's ranges and in sight of the target. The executor below it does the firing, and
// reports through the bot's firing control.
class PursuitStrategySpitter final : public GroundPursuit {
public:
    using GroundPursuit::GroundPursuit;

    // Sets how the bot behaves while it spits. With dontInterruptAttack a bot that holds its place keeps it, wherever
    // the target goes.
    void SetParams(bool canRotateDuringAttack, bool dontInterruptAttack);

    void Reset() override { _state = State::None; }
    void Execute() override;
    void OnStopped() override;
    void OnChildCompleted(ExecutorResult result) override;
    String GetDbgStr() const override { return "Pursuit(Melee) [" + StateName() + "]"; }

private:
    EXECUTOR_STATES(None, Move, GetAway, MoveAway, Hold, HoldFire, WaitingForAttackPlace)

    void Stand(State state);
    void StartMove(float minSeconds);
    bool HasShot() const;
    void UpdateMove();
    void UpdateHold();
    void UpdateGetAway();
    void UpdateMoveAway();

    float _delayTime = 0;
    Vector3 _retreatPoint;
    bool _canRotateDuringAttack = false, _dontInterruptAttack = false;
};

} // namespace Gameplay::AI
