#include "Bots/Movement/WanderStrategy.h"

#include "Bots/Mind/Mind.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Mathematics/RandomHelper.h"
#include "Navigation/Navigation.h"
#include "Records/Bots.h"
#include "Text/Format.h"

namespace Gameplay::AI {

void WanderCycle::OnStarted() {
    if (!_wanderRef)
        throw InvalidOperationException(
            Format("The bot {0} has no record to wander by.", _mc.config().botAssemblyRef->id));
    if (!_mc.Has<EnragedComponent>()) _mind.SetSpeedCoef(_wanderRef->wanderSpeedCoef);
    _standstill.Restart(_mc.position());
}

void WanderCycle::OnStopped() {
    if (!_mc.Has<EnragedComponent>()) _mind.SetSpeedCoef(1);
}

void WanderCycle::Execute() {
    constexpr float patience = 5; // longer than a pause and the start of the next walk
    _standstill.Update(_mc.position(), _mc.deltaTime());
    if (_state == State::Move && _standstill.seconds > patience && _mc.agent()) _mc.agent()->PassOthers();
    if (_state == State::Wait && (_timer -= _mc.deltaTime()) <= 0) _state = State::Select;
    if (_state != State::Select) return;
    _state = State::Move;
    for (int32_t i = 0; i < _wanderRef->wanderMovesLimit; i++)
        if (TryMove(_mc.random().GetRange(_wanderRef->wanderSphereRadiusMin, _wanderRef->wanderSphereRadiusMax)))
            return;
    Finish(ExecutorResult::NoValidPaths);
}

void WanderCycle::OnChildCompleted(ExecutorResult) {
    if (_state != State::Move) return;
    _state = State::Wait;
    _timer = _mc.random().GetRange(_wanderRef->wanderStopDurationMin, _wanderRef->wanderStopDurationMax);
}

bool WanderCycle::TryWalk(Vector3 offset, float radius) {
    const BoidsAgent* agent = _mc.agent();
    if (!agent) return false;
    const Vector3 origin = _mc.position();
    const std::optional<Vector3> point = Navigation::Sample(origin + offset, radius, agent->areaMask);
    if (!point || Distance(*point, origin) < _wanderRef->wanderSphereRadiusMin ||
        !Navigation::FindPath(origin, *point, agent->areaMask).IsComplete())
        return false;
    _mind.SetAnchorMode(false);
    _mind.NavMeshMove(*this, *point);
    return true;
}

bool WanderStrategy::TryMove(float radius) {
    IRandomHelper& random = _mc.random();
    if (!_mc.hasBotTarget() || (_wanderRef->wanderAngle <= 0 && _wanderRef->wanderAngleBackward <= 0))
        return TryWalk(random.GetOnSphere(radius), radius);
    const float side = random.GetRange(0, 2) == 1 ? 1 : -1;
    const float yaw = side * random.GetRange(_wanderRef->wanderAngle, 180 - _wanderRef->wanderAngleBackward);
    const float pitch = random.GetRange(-90.0f, 90.0f);
    const Quaternion towardsTarget =
        Quaternion::LookRotation(Flattened(_mc.target().moveSensorPosition - _mc.position()));
    return TryWalk(towardsTarget * Quaternion::Euler({pitch, yaw, 0}) * Vector3{0, 0, radius}, radius);
}

} // namespace Gameplay::AI
