#include "Bots/Pursuits/PursuitStrategyFireSpitter.h"

#include "Bots/Mind/AIConsts.h"
#include "Bots/Mind/Mind.h"

namespace Gameplay::AI {

void PursuitStrategyFireSpitter::Execute() {
    if (_mind.IsJumping() || FinishIfTargetIsLost()) return;
    if (_mc.isFiring()) {
        if (_state != State::HoldFire) Stand(State::HoldFire);
        if (_mc.shouldRotatePostAttack) _mc.RotateTowardsTarget();
    } else if (_state == State::WaitingForAttackPlace) {
        if (!_mc.firing().visibilityAngleCheckPassed) _mc.RotateTowardsTarget();
        if ((_delayTime -= _mc.deltaTime()) <= 0) _state = State::None;
    } else if (_state != State::Move) {
        _state = State::Move;
        _mind.SetAnchorMode(false);
        _mind.NavMeshChase(*this);
    }
    _mind.isWaitingForAttack(_state == State::WaitingForAttackPlace);
}

void PursuitStrategyFireSpitter::OnStopped() { _mind.SetAnchorMode(false); }

// However the chase ends, the bot stands for a moment and then chases again.
void PursuitStrategyFireSpitter::OnChildCompleted(ExecutorResult) {
    Stand(State::WaitingForAttackPlace);
    _delayTime = AIConsts::WAIT_TIME_SEC;
}

void PursuitStrategyFireSpitter::Stand(State state) {
    _state = state;
    StopChildren();
    _mind.SetAnchorMode(true);
}

} // namespace Gameplay::AI
