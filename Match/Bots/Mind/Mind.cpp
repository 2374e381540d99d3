#include "Bots/Mind/Mind.h"

#include "Bots/Flying/FlyingBots.h"
#include "Bots/Flying/PathAgent.h"
#include "Bots/Mind/AIConsts.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Bots/Movement/PveBotNavigation.h"
#include "Bots/Strategies/ModeStrategies.h"
#include "Bots/Strategies/WanderControls.h"
#include "Bots/Trees/BotMindAgent.h"
#include "Combat/Characters/BotTimers.h"
#include "Physics/CharacterController.h"
#include "Records/Bots.h"
#include "Text/Format.h"

namespace Gameplay::AI {

Mind* Mind::Of(GameEntity bot) {
    return bot.Has<BotMindComponent>() ? dynamic_cast<Mind*>(bot.Get<BotMindComponent>().mind.get()) : nullptr;
}

void Mind::Init() {
    if (std::unique_ptr<IExecutor> tree = BotMindAgent::CreateBtExecutor(*this)) {
        _mainModeExecutor = _instances.emplace_back(std::move(tree)).get();
        return;
    }
    std::unique_ptr<IExecutor> strategy = mc.flyAgent() ? CreateFlyingStrategy(*this) : CreateModeStrategy(*this);
    if (!strategy)
        throw InvalidOperationException(
            Format("The bot {0} has neither a strategy nor a behaviour tree.", mc.config().botAssemblyRef->id));
    _mainModeExecutor = _instances.emplace_back(std::move(strategy)).get();
    if (mc.config().botWanderRef())
        _mainModeExecutor =
            _instances.emplace_back(std::make_unique<ModeStrategyWanderControl>(*this, *_mainModeExecutor)).get();
}

void Mind::StartNormal(bool usePreWander) {
    if (!mc.Has<EnragedComponent>()) SetSpeedCoef(1);
    // A behaviour tree has a task of its own for wandering before the fight.
    if (!usePreWander || !mc.config().botPreWanderRef() || mc.Has<BotMindAgentComponent>())
        return StartMode(*_mainModeExecutor);
    auto& preWander = Instance<ModeStrategyPreWanderControl>();
    preWander.Init(*_mainModeExecutor);
    StartMode(preWander);
}

void Mind::StartIgnore() {
    if (!mc.config().botIgnoreRef()) return;
    auto& ignore = Instance<ModeStrategyInvisControl>();
    ignore.Init(mc.config().botIgnoreRef());
    StartMode(ignore);
}

void Mind::StartMode(IExecutor& executor) {
    StopFrom(0);
    _currentModeExecutor = &executor;
    Push(executor);
    ResetBotLogic();
}

void Mind::Execute() {
    if (_isStunnedModeEnabled && !IsJumping()) return;
    // Executors push and remove others meanwhile.
    for (size_t i = 0; i < _executors.size(); i++) _executors[i]->Execute();
}

void Mind::OnDead() {
    if (BoidsAgent* agent = mc.agent()) agent->enabled(false);
    // What a bot does as it dies belongs to its usual mode.
    if (HasExecutor<ModeStrategyInvisControl>()) StartMode(*_mainModeExecutor);
    StopFrom(0);
    SetAnchorMode(false);
    OnDeath.OnNext();
}

String Mind::GetDbgStr() const {
    String text = ":";
    for (const IExecutor* executor : _executors) text = text + "\n - " + executor->GetDbgStr();
    return text;
}

void Mind::Push(IExecutor& executor) {
    _executors.push_back(&executor);
    executor.Reset();
    executor.OnStarted();
}

// They leave the stack first, so that nothing which they call from OnStopped can stop them again.
void Mind::StopFrom(size_t index) {
    if (index >= _executors.size()) return;
    const std::vector<IExecutor*> stopped(_executors.begin() + index, _executors.end());
    _executors.resize(index);
    // A flag that outlived the pursuit that set it would keep the bot from walking.
    _isWaitingForAttack = false;
    for (IExecutor* executor : stopped) executor->OnStopped();
}

void Mind::StopAllChildren(const IExecutor& parent) {
    StopFrom(std::ranges::find(_executors, &parent) - _executors.begin() + 1);
}

void Mind::FinishExecutor(IExecutor& executor, ExecutorResult result) {
    if (!HasExecutor(executor)) return;
    StopAllChildren(executor);
    StopFrom(_executors.size() - 1);
    if (!_executors.empty()) _executors.back()->OnChildCompleted(result);
}

void Mind::StartExecutor(IExecutor& executor, const IExecutor& parent) {
    StopAllChildren(parent);
    if (_executors.empty()) _currentModeExecutor = &executor;
    Push(executor);
    executor.Reset();
}

bool Mind::HasExecutor(const IExecutor& executor) const {
    return std::ranges::find(_executors, &executor) != _executors.end();
}

bool Mind::IsJumping() const { return _executorJump && HasExecutor(*_executorJump); }

bool Mind::IsMoving() const {
    if (mc.Has<DodgingComponent>()) return true;
    if (const PathAgent* agent = mc.flyAgent()) return !agent->IsStopped();
    const Vector3 move = mc.botEntity.Get<CommandInputComponent>().move;
    return !_isAnchorModeEnabled && !_isWaitingForAttack && Dot(move, move) > 1e-4f;
}

void Mind::ResetBotLogic() {
    if (!_currentModeExecutor) return;
    StopAllChildren(*_currentModeExecutor);
    _currentModeExecutor->Reset();
}

void Mind::SetStunnedMode(bool isEnabled) {
    if (std::exchange(_isStunnedModeEnabled, isEnabled) == isEnabled) return;
    SetAnchorMode(isEnabled);
    if (isEnabled) {
        if (mc.pveBotType() == BotType::TheThing) RemoveIfPresent<SpawnerComponent>(mc.botEntity);
        if (auto* puker = mc.Find(&PukerAnimationComponent::pukerAnimation)) puker->StopConeAttack();
        SetLaser(LaserMode::None);
        OnStunStarted.OnNext();
    } else {
        ResetBotLogic();
        OnStunEnded.OnNext();
        AddBotCooldownTimer(mc.contexts.game, mc.botEntity, AIConsts::POST_STUN_DELAY);
        AddBotShootDelayTimer(mc.contexts.game, mc.botEntity, AIConsts::POST_STUN_DELAY);
    }
}

void Mind::SetAnchorMode(bool isEnabled) {
    BoidsAgent* agent = mc.agent();
    if (!agent || std::exchange(_isAnchorModeEnabled, isEnabled) == isEnabled) return;
    if (auto* navigation = mc.Find(&BoidsAgentComponent::pveBotNavigation)) navigation->ObstacleZoneActive(isEnabled);
    if (isEnabled) return agent->Stop();
    if (mc.Has<DeadComponent>()) return;
    agent->Warp(mc.position());
    agent->Resume();
}

void Mind::SetSpeedCoef(float coef) {
    if (!mc.botEntity || mc.config().moveSpeed <= 0) return;
    if (auto* speed = FindComponent<CharacterMoveSpeedComponent>(mc.botEntity))
        speed->baseSpeed = mc.config().moveSpeed * coef;
    if (PathAgent* agent = mc.flyAgent()) agent->rotationSpeed = mc.config().turnSpeed();
}

bool Mind::TryFinishEmergence() {
    const auto* body = FindComponent<CharacterControllerComponent>(mc.botEntity);
    if (mc.isEmerging() || !body || !body->isReadyToMove || !body->controller->isGrounded()) return false;
    if (BoidsAgent* agent = mc.agent()) agent->Warp(mc.position() - agent->baseOffset());
    return true;
}

void Mind::SetLaser(LaserMode mode) {
    if (mode != LaserMode::None && !mc.Has<LaserLineComponent>())
        mc.botEntity.Add<LaserLineComponent>().isVisible = true;
    if (auto* laser = FindComponent<LaserLineComponent>(mc.botEntity)) laser->mode = mode;
}

} // namespace Gameplay::AI
