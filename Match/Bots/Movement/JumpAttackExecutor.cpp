#include "Bots/Movement/JumpAttackExecutor.h"

#include "Combat/Characters/BotTimers.h"
#include "Core/ServiceLocator.h"
#include "Mathematics/MathUtil.h"

namespace Gameplay::AI {

void JumpAttackExecutor::Init(const BallisticLaunchData& jumpLaunchData) {
    _jumpLaunchData = jumpLaunchData;
    _jumpAttackParamsRef = _mc.attacks().GetAdditionalRef<JumpAttackParamsRef>();
    _attackStarted = _hasStruck = false;
}

String JumpAttackExecutor::GetDbgStr() const { return "JumpAttack to " + MathUtil::ToString(_endPos); }

void JumpAttackExecutor::Execute() {
    const JumpAttackParamsRef& leap = *_jumpAttackParamsRef;
    if (_state == State::Init) {
        TakeOff(_jumpLaunchData->landingPos);
        _jumpLaunchData->launchPos = _startPos;
        SetDesiredBotRotation(_mc.contexts.game, _mc.botEntity, _startPos + _lookDirection);
    } else if (_state == State::Start) {
        SetDesiredBotRotation(_mc.contexts.game, _mc.botEntity, _startPos + _lookDirection);
        if (_mc.isRotating()) return;
        _state = State::Jump;
        _time = 0;
        SetPlungeMode(2);
    } else if (_state == State::Jump) {
        UpdateFlight();
    } else {
        PlaceAt(_endPos);
        if (_time - leap.startDuration - _jumpLaunchData->arrivalTime >= leap.landingDuration ||
            _mc.Has<StunnedComponent>())
            return Finish(ExecutorResult::MovementCompleted);
    }
    _time += _mc.deltaTime();
    if (_attackStarted && !_mc.Has<BotAttackTimer>()) {
        _attackStarted = false;
        _hasStruck = true;
        _mc.TryHitTargetMelee(_mc.position());
    }
}

void JumpAttackExecutor::UpdateFlight() {
    const float duration = _jumpLaunchData->arrivalTime, flown = _time - _jumpAttackParamsRef->startDuration;
    if (flown >= duration) _state = State::Landing;
    PlaceAt(flown >= duration ? _endPos
                              : _jumpLaunchData->PositionAt(flown > 0 ? flown * TimeScaleAt(flown / duration) : 0));
    // A leap strikes once, however short its attack timer is.
    if (duration - flown <= _jumpAttackParamsRef->landingOffset && !_mc.Has<BotAttackTimer>() && !_attackStarted &&
        !_hasStruck)
        StartStrike();
}

void JumpAttackExecutor::StartStrike() {
    SetPlungeMode(1);
    if (_mc.Has<StunDelayComponent>()) return;
    const JumpAttackParamsRef& leap = *_jumpAttackParamsRef;
    GameContext& game = _mc.contexts.game;
    AddBotShootDelayTimer(game, _mc.botEntity, leap.landingOffset + leap.landingDuration);
    AddBotAttackTimer(game, _mc.botEntity, leap.attackOffset);
    AddBotJumpCooldownTimer(game, _mc.botEntity, leap.landingOffset + leap.landingDuration + leap.jumpCooldown);
    _attackStarted = true;
}

float JumpAttackExecutor::TimeScaleAt(float progress) const {
    for (const JumpConfig::JumpAttackType& entry : _mc.contexts.singleton.services().config.jumpConfig.jumpAttackTypes)
        if (entry.botType == _mc.pveBotType()) return entry.jumpAttackData.moveForward.Evaluate(progress);
    return 1;
}

void JumpAttackExecutor::OnStopped() {
    AirborneExecutor::OnStopped();
    SetPlungeMode(0);
}

void JumpAttackExecutor::SetPlungeMode(int32_t mode) {
    if (auto* animation = _mc.Find(&PouncerAnimationComponent::pouncerAnimation)) animation->plungeMode(mode);
}

} // namespace Gameplay::AI
