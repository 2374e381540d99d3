#pragma once
#include "Bots/Mind/Executor.h"
#include "Streams/CompositeDisposable.h"

// Mode executors that decide between wandering and the bot's own strategy. Timers are in seconds.
namespace Gameplay::AI {

// Times the periods of wandering and chasing by a record, and keeps the bot's WanderingState.
class WanderSchedule {
public:
    explicit WanderSchedule(MindContext& mc) : _mc(mc) {}

    void Reset(Ref<BotWanderRef> wanderRef);
    void StartPeriod(bool isWandering);
    // Advances by one frame. Returns true when the bot should change to the other activity.
    bool Update(bool isJumping);
    bool isWandering() const;

private:
    bool UpdateWander(const WanderingStateComponent& state);
    bool UpdateChase(const WanderingStateComponent& state);
    bool DrawSwitch(float chance);

    MindContext& _mc;
    Ref<BotWanderRef> _wanderRef;
    float _switchTimer = 0, _stateTimer = 0;
};

// Alternates wandering and the main strategy.
class ModeStrategyWanderControl final : public Executor {
public:
    ModeStrategyWanderControl(Mind& mind, IExecutor& mainStrategy);

    void Reset() override;
    void Execute() override;
    void OnChildCompleted(ExecutorResult) override { StartPeriod(!_schedule.isWandering()); }
    String GetDbgStr() const override;

private:
    void StartPeriod(bool isWandering);
    void ContinueChase();

    IExecutor& _mainStrategy;
    WanderSchedule _schedule{_mc};
    bool _initDone = false, _wanderingWhenStunned = false, _continueChaseOnNextExecute = false;
    CompositeDisposable _subscriptions;
};

// Wanders until the player has provoked the bots, and a random time longer; then the main strategy takes its place.
class ModeStrategyPreWanderControl final : public Executor {
public:
    using Executor::Executor;

    void Init(IExecutor& mainStrategy) { _mainStrategy = &mainStrategy; }
    void Reset() override { _initDone = false; }
    void Execute() override;
    void OnChildCompleted(ExecutorResult result) override;
    String GetDbgStr() const override;

private:
    void HandOver();

    IExecutor* _mainStrategy = nullptr;
    float _switchTimer = 0;
    bool _isPreWandering = false, _initDone = false;
};

// Wanders while the player is invisible, and a random time longer.
class ModeStrategyInvisControl final : public Executor {
public:
    using Executor::Executor;

    void Init(Ref<BotWanderRef> ignoreRef);
    void Reset() override { _initDone = false; }
    void Execute() override;
    void OnChildCompleted(ExecutorResult) override { _initDone = false; }
    String GetDbgStr() const override;

private:
    Ref<BotWanderRef> _ignoreRef;
    float _switchTimer = 0;
    bool _initDone = false;
};

} // namespace Gameplay::AI
