#include "Bots/Movement/AirborneExecutor.h"

#include "Bots/Mind/Mind.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Core/GameplayGeometry.h"

namespace Gameplay::AI {

void AirborneExecutor::TakeOff(Vector3 endPos) {
    _state = State::Start;
    _time = 0;
    _startPos = _mc.position();
    _endPos = endPos;
    _lookDirection = Normalize(Flattened(_endPos - _startPos));
    if (BoidsAgent* agent = _mc.agent()) agent->enabled(false);
    _mind.SetAnchorMode(true);
    _mc.botEntity.Set<StunOrSlowdownDelayRequiredComponent>(true);
}

void AirborneExecutor::PlaceAt(Vector3 position) {
    constexpr float turnSpeed = 10; // radians per second
    _mc.botEntity.Replace<BotCachedSetPositionParametersComponent>(position);
    _mc.botEntity.Replace<BotCachedMoveLookParametersComponent>(
        TurnTowards(_mc.forward(), _lookDirection, turnSpeed * _mc.deltaTime()));
}

void AirborneExecutor::OnStopped() {
    if (_state == State::Init) return;
    _mc.botEntity.Set<StunOrSlowdownDelayRequiredComponent>(false);
    // A bot that is killed in the air falls from where it is.
    BoidsAgent* agent = _mc.agent();
    if (!agent || _mc.Has<DeadComponent>()) return;
    RemoveIfPresent<BotCachedSetPositionParametersComponent>(_mc.botEntity);
    agent->enabled(true);
    agent->Warp(_endPos - agent->baseOffset());
    _mind.SetAnchorMode(false);
}

} // namespace Gameplay::AI
