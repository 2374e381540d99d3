#include "Bots/Movement/JumpExecutor.h"

#include "Bots/Mind/AIConsts.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Bots/Movement/NavMeshLinkInfo.h"
#include "Core/ServiceLocator.h"
#include "Mathematics/MathUtil.h"
#include "Records/Bots.h"
#include "Text/Format.h"

namespace Gameplay::AI {

void JumpExecutor::Init(std::shared_ptr<NavMeshLinkInfo> linkInfo) {
    _linkInfo = std::move(linkInfo);
    _linkInfo->characterJumper(_mc.id());
}

String JumpExecutor::GetDbgStr() const { return "Jump to " + MathUtil::ToString(_endPos); }

// The entry of the type None stands for all types that have none of their own.
const JumpData& JumpExecutor::FindJumpData() const {
    const bool isEnraged = _mc.Has<EnragedComponent>();
    for (const auto& [type, enraged] :
        {std::pair(_mc.pveBotType(), isEnraged), {_mc.pveBotType(), false}, {BotType::None, false}})
        for (const JumpConfig::JumpType& entry : _mc.contexts.singleton.services().config.jumpConfig.jumpTypes)
            if (entry.botType == type && entry.enragedMode == enraged) return entry.jumpData;
    throw InvalidOperationException(Format("There is no jump for the bot {0}.", _mc.config().botAssemblyRef->id));
}

void JumpExecutor::Begin() {
    _jumpData = &FindJumpData();
    const BoidsAgent& agent = *_mc.agent();
    const Vector3 wanted = _linkInfo->endPointWorld + _mc.random().GetOnUnitCircle(0.1f);
    TakeOff(Navigation::Sample(wanted, AIConsts::SAMPLE_DIST, agent.areaMask).value_or(wanted) + agent.baseOffset());
    _jumpPos = TakeOffPosition(std::numeric_limits<float>::max());
    const float height = _jumpPos.y - _endPos.y;
    _fallDuration = height > 0 && _jumpData->g > 0 ? std::sqrt(2 * height / _jumpData->g) : 0.1f;
    SetJumpMode(2);
}

Vector3 JumpExecutor::TakeOffPosition(float progress) const {
    return _startPos + _lookDirection * _jumpData->startMovementCurveXZ.Evaluate(progress) +
           Vector3{0, _jumpData->startMovementCurveY.Evaluate(progress), 0};
}

void JumpExecutor::Execute() {
    switch (_state) {
    case State::Init: Begin(); break;
    case State::Start:
        if (_time >= _jumpData->startDuration) _state = State::Jump;
        PlaceAt(TakeOffPosition(_state == State::Jump ? 1 : _time / _jumpData->startDuration));
        break;
    case State::Jump: UpdateFall(); break;
    case State::Landing:
        PlaceAt(_endPos);
        if (_time - _jumpData->startDuration - _fallDuration >= _jumpData->landingDuration ||
            _mc.Has<StunnedComponent>())
            return Finish(ExecutorResult::MovementCompleted);
    }
    _time += _mc.deltaTime();
}

void JumpExecutor::UpdateFall() {
    const float falling = std::min(_time - _jumpData->startDuration, _fallDuration);
    if (falling == _fallDuration) {
        _state = State::Landing;
        SetJumpMode(1);
    }
    Vector3 position = _jumpPos + (_endPos - _jumpPos) * (falling / _fallDuration);
    position.y = _jumpPos.y - _jumpData->g * falling * falling / 2;
    PlaceAt(position);
}

void JumpExecutor::OnStopped() {
    AirborneExecutor::OnStopped();
    SetJumpMode(0);
    if (const auto link = std::exchange(_linkInfo, nullptr)) link->characterJumper({});
}

void JumpExecutor::SetJumpMode(int32_t mode) {
    if (auto* animation = _mc.Find(&MoveAnimationComponent::moveAnimation)) animation->jumpMode(mode);
}

} // namespace Gameplay::AI
