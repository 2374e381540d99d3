#include "Bots/Strategies/WanderControls.h"

#include "Bots/Mind/Mind.h"
#include "Combat/Characters/BotTimers.h"
#include "Mathematics/RandomHelper.h"
#include "Records/Bots.h"
#include "Text/Format.h"

namespace Gameplay::AI {

void WanderSchedule::Reset(Ref<BotWanderRef> wanderRef) {
    _wanderRef = wanderRef;
    _mc.botEntity.Replace<WanderingStateComponent>(false, false, false);
}

bool WanderSchedule::isWandering() const {
    return _mc.Has<WanderingStateComponent>() && _mc.botEntity.Get<WanderingStateComponent>().isWandering;
}

void WanderSchedule::StartPeriod(bool isWandering) {
    _stateTimer = 0;
    _switchTimer =
        (isWandering ? _wanderRef->wanderDurationMin : _wanderRef->chaseDurationMin) + _wanderRef->switchCheckInterval;
    _mc.botEntity.Get<WanderingStateComponent>().isWandering = isWandering;
}

bool WanderSchedule::Update(bool isJumping) {
    auto& state = _mc.botEntity.Get<WanderingStateComponent>();
    _switchTimer -= _mc.deltaTime();
    _stateTimer += _mc.deltaTime();
    const bool isDue = state.isWandering ? UpdateWander(state) : UpdateChase(state);
    state.chaseAfterDamaged = false;
    if (!_mc.Has<BotShootDelayTimer>()) state.attackStarted = false;
    return isDue && !isJumping;
}

bool WanderSchedule::UpdateWander(const WanderingStateComponent& state) {
    return _stateTimer >= _wanderRef->wanderDurationMax || DrawSwitch(_wanderRef->chaseSwitchChance) ||
           (_wanderRef->chaseAfterDamaged && state.chaseAfterDamaged);
}

bool WanderSchedule::UpdateChase(const WanderingStateComponent& state) {
    if (_wanderRef->chaseAfterDamaged && state.chaseAfterDamaged) StartPeriod(false);
    if (_mc.Has<BotShootDelayTimer>()) return false;
    return _stateTimer >= _wanderRef->chaseDurationMax || DrawSwitch(_wanderRef->wanderSwitchChance) ||
           (_wanderRef->wanderAfterAttack && state.attackStarted);
}

bool WanderSchedule::DrawSwitch(float chance) {
    if (_switchTimer > 0) return false;
    _switchTimer = _wanderRef->switchCheckInterval;
    return _mc.random().Value() <= chance;
}

ModeStrategyWanderControl::ModeStrategyWanderControl(Mind& mind, IExecutor& mainStrategy)
    : Executor(mind), _mainStrategy(mainStrategy) {
    _subscriptions.Add(mind.OnStunStarted.Subscribe([this] { _wanderingWhenStunned = _schedule.isWandering(); }));
    _subscriptions.Add(mind.OnStunEnded.Subscribe([this] {
        _continueChaseOnNextExecute =
            _mc.hasBotTarget() && !_wanderingWhenStunned && _mc.pveBotType() == BotType::AcidSpitter;
    }));
}

void ModeStrategyWanderControl::Reset() {
    _schedule.Reset(_mc.config().botWanderRef());
    _initDone = _continueChaseOnNextExecute = false;
}

void ModeStrategyWanderControl::Execute() {
    if (!_initDone) {
        _initDone = !_mc.isEmerging();
        if (_initDone) StartPeriod(_mc.config().botWanderRef()->wanderInitial);
        return;
    }
    if (std::exchange(_continueChaseOnNextExecute, false)) ContinueChase();
    if (_schedule.Update(_mind.IsJumping())) StartPeriod(!_schedule.isWandering());
}

void ModeStrategyWanderControl::StartPeriod(bool isWandering) {
    if (isWandering)
        _mind.WanderOrFly(*this, _mc.config().botWanderRef());
    else
        _mind.StartExecutor(_mainStrategy, *this);
    _schedule.StartPeriod(isWandering);
}

void ModeStrategyWanderControl::ContinueChase() {
    RemoveBotTimer<BotShootDelayTimer>(_mc.contexts.game, _mc.botEntity);
    RemoveBotTimer<BotAttackTimer>(_mc.contexts.game, _mc.botEntity);
    RemoveBotTimer<BotCooldownTimer>(_mc.contexts.game, _mc.botEntity);
    _mc.botEntity.Get<WanderingStateComponent>().attackStarted = false;
    StartPeriod(false);
}

String ModeStrategyWanderControl::GetDbgStr() const {
    return Format("ModeStrategyWanderControl isWandering:[{0}]", _schedule.isWandering());
}

void ModeStrategyPreWanderControl::Execute() {
    if (!_initDone) {
        if (_mc.isEmerging()) return;
        _initDone = _isPreWandering = true;
        _mind.WanderOrFly(*this, _mc.config().botPreWanderRef());
    } else if (!_isPreWandering) {
        if ((_switchTimer -= _mc.deltaTime()) <= 0 && !_mind.IsJumping()) HandOver();
    } else if (!_mc.isPreWanderingState()) {
        _isPreWandering = false;
        _switchTimer = _mc.random().GetRange(0.0f, _mc.config().botPreWanderRef()->preWanderPostPeriod);
    }
}

void ModeStrategyPreWanderControl::OnChildCompleted(ExecutorResult) {
    if (!_mc.isPreWanderingState()) return HandOver();
    _initDone = false;
}

void ModeStrategyPreWanderControl::HandOver() {
    Finish(ExecutorResult::TaskComplete);
    _mind.StartExecutor(*_mainStrategy, *this);
}

String ModeStrategyPreWanderControl::GetDbgStr() const {
    return Format("ModeStrategyPreWander isPreWandering:[{0}]", _isPreWandering);
}

void ModeStrategyInvisControl::Init(Ref<BotWanderRef> ignoreRef) {
    _ignoreRef = ignoreRef;
    _switchTimer = _mc.random().GetRange(ignoreRef->wanderExitDelayMin, ignoreRef->wanderExitDelayMax);
}

void ModeStrategyInvisControl::Execute() {
    if (!_mc.Has<IgnoringTargetComponent>() && (_switchTimer -= _mc.deltaTime()) <= 0 && !_mind.IsJumping())
        return _mind.StartNormal(_mc.isPreWanderingState());
    if (_initDone || _mc.isEmerging()) return;
    _initDone = true;
    _mind.WanderOrFly(*this, _ignoreRef);
    _mc.botEntity.Replace<WanderingStateComponent>(true, false, false);
}

String ModeStrategyInvisControl::GetDbgStr() const {
    return Format("ModeStrategyInvisControl isWandering:[{0}]", _initDone);
}

} // namespace Gameplay::AI
